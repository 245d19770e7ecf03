#include "game/Match3Core/levels/tutorial/Guide.h"

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/core/Layout.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/levels/GameConfig.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/levels/tutorial/GuideConfig.h"
#include "game/Match3Core/levels/tutorial/TaughtCells.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/LevelView.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/Match3Core/ui/UIMainGamePanel.h"

namespace Match3Core {

REGISTER(Guide)

using engine::Rect;
using engine::Ref;
using engine::Single;
using engine::Tween;
using engine::Vec2;
using engine::Vec3;

namespace {
constexpr float noteFor = 6;      // seconds that a note stays by itself
constexpr float drawnCell = 108;  // the size of a cell in the pictures
constexpr IntVector2 neighbours[] = {{0, -1}, {-1, 0}, {0, 1}, {1, 0}};

bool IsNote(const GuideStep& step) { return step.lesson == Lesson::Goals || step.lesson == Lesson::Moves; }
bool IsSpecial(const Cell* cell) { return cell && cell->element && cell->element->IsBomb(); }

/// Where a booster stands in the bar, or -1.
int SlotOf(DropType type) {
    switch (type) {
        case DropType::Spoon: return 0;
        case DropType::Hammer:
        case DropType::RowRocket: return 1;
        case DropType::Glove:
        case DropType::ColRocket: return 2;
        case DropType::Shuffle: return 3;
        default: return -1;
    }
}

Ref<UIBoosterCell> CellOf(DropType type) {
    const auto display = UIMainGamePanel::Instance();
    return display && size_t(SlotOf(type)) < display->boosterCells.size() ? display->boosterCells[SlotOf(type)]
                                                                          : nullptr;
}
}  // namespace

// --- from step to step ---

void Guide::Begin() {
    if (!Single<GameConfig>()->isActiveGuide || Single<TestConfig>()->isAutoMatch) return;
    UserData& player = UserDataManager::Instance()->GetService();
    player.preLevel = player.level;
    level = UserDataManager::Instance()->GetProgress();
    if (!ScriptOf(level) && !GuideConfig::Instance().GetLevelGuide(level)) return;
    if (const auto display = UIMainGamePanel::Instance()) DebugUtils::Log(DebugType::Other, display->matchRate);

    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::PauseGuide, this, &Guide::PauseGuide);
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::GameStart, this, &Guide::ActiveGuideListener);
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::DoubleClickSuccess, this,
                                              [this](Board&) { PauseGuide(); });
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::SwitchElement, this,
                                              [this](Board&) { PauseGuide(); });
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::SelectedDrop, this, &Guide::BoosterSelected);
}

void Guide::ActiveGuideListener() {
    MessageDispatcher::UnRegisterMessageHandler(MessageDispatcherType::PlayerCanPlay, {this, &Guide::StartGuide});
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::PlayerCanPlay, this,
                                              &Guide::StartGuide);  // after the board and its display
}

void Guide::StartGuide(bool playerCanPlay) {
    const Match3Logic& logic = *Match3Logic::Instance();
    if (!playerCanPlay || logic.isFinish || logic.isGuiding || logic.currentBoard->movingCount.Count()) return;
    if (const Script script = ScriptOf(level))
        (this->*script)(*logic.currentBoard);
    else
        HandleConfigGuide();
}

void Guide::ShowNext(Board& board, std::initializer_list<GuideStep> script) {
    while (Step < int(script.size()))
        if (Show(script.begin()[Step++], board)) return;
    StopGuide();
}

void Guide::HandleConfigGuide() {
    const LevelGuide* entry = GuideConfig::Instance().GetLevelGuide(level);
    if (!entry || Step++) return StopGuide();
    Match3Logic::Instance()->isGuiding = true;
    Single<TaughtCells>()->open.clear();
    ShowGuidMask({});
    skillTip->SetActive(true);
    skillTipText->SetKeyString(entry->localizationKey);
    if (const auto copy = engine::MakeFromLayout(entry->layout, SkillRoot.Get()))
        if (const auto panel = copy->Get<GuidePanelBase>()) panel->SetPictures(entry->pictures);
}

void Guide::PauseGuide() {
    if (Match3Logic* logic = Match3Logic::Instance()) {
        logic->isGuiding = false;
        logic->isCanDoubleActiveBomb = true;
    }
    seq.Kill();
    if (barLocked_) GuideDropSetting(-1, false);
    if (shown_) (this->*shown_->picture)->SetActive(false);
    shown_.reset();
    for (const auto copies = SkillRoot->Children(); const auto& copy : copies) engine::Destroy(copy);
    for (const auto& part : {TipArea, skillTip, skillBtn}) part->SetActive(false);
    collider->SetActive(false);
    hand->SetActive(false);
}

void Guide::Pause() { MessageDispatcher::SendMessage(MessageDispatcherType::PauseGuide); }

void Guide::StopGuide() {
    MessageDispatcher::UnRegisterMessageHandler(MessageDispatcherType::PauseGuide, this);
    MessageDispatcher::UnRegisterMessageHandler(MessageDispatcherType::GameStart, this);
    MessageDispatcher::UnRegisterMessageHandler(MessageDispatcherType::DoubleClickSuccess, this);
    MessageDispatcher::UnRegisterMessageHandler(MessageDispatcherType::SwitchElement, this);
    MessageDispatcher::UnRegisterMessageHandler(MessageDispatcherType::SelectedDrop, this);
    MessageDispatcher::UnRegisterMessageHandler(MessageDispatcherType::PlayerCanPlay, this);
}

void Guide::OnDestroy() {
    seq.Kill();
    if (Match3Logic* logic = Match3Logic::Instance(); logic && Step) logic->isGuiding = false;
}

/// Notes go by themselves or at a press.
void Guide::Update() {
    if (!shown_ || !IsNote(*shown_) || UpdateManager::Instance().isPause()) return;
    if (noteTime_ <= noteFor && !engine::Input::IsPressed()) {
        noteTime_ += engine::Time::Delta();
        return;
    }
    PauseGuide();
    StartGuide(true);
}

// --- boosters ---

Vec3 Guide::GetBoosterPosition(DropType dropType) {
    const Ref<UIBoosterCell> cell = CellOf(dropType);
    return cell ? cell->Position() : Vec3(0);
}

void Guide::GuideDropSetting(int index, bool isActive) {
    barLocked_ = isActive;
    MessageDispatcher::SendMessage(MessageDispatcherType::DropGuide, isActive ? index : -1);
}

/// The taught booster is chosen: now the cell to use it on.
void Guide::BoosterSelected(DropType type) {
    if (!shown_ || shown_->lesson != Lesson::Choose || shown_->booster != type) return;
    boosterChosen_ = true;
    PauseGuide();
    StartGuide(true);
}

// --- a step ---

/// The cells that answer the player in a step. None when the board does not allow it (any more).
std::vector<IntVector2> Guide::OpeningOf(const GuideStep& step, Board& board) {
    const Cell* from = board.GetCell(step.from);
    if (!from || from->empty) return {};
    std::vector<IntVector2> parts{step.from};
    if (step.lesson == Lesson::Use) return parts;
    if (!from->element) return {};
    const auto add = [&](IntVector2 cell) {
        if (std::ranges::find(parts, cell) == parts.end()) parts.push_back(cell);
    };
    switch (step.lesson) {
        case Lesson::Tap: return IsSpecial(from) ? parts : std::vector<IntVector2>{};
        case Lesson::Cross:
            if (!IsSpecial(from)) return {};
            for (IntVector2 way : neighbours)
                if (const Cell* cell = board.GetCell(step.from + way); cell && cell->element) add(step.from + way);
            return parts;
        default: break;
    }
    const Cell* to = board.GetCell(step.to);
    if (!to || !to->element) return {};
    add(step.to);
    if (step.lesson == Lesson::Launch) return IsSpecial(from) ? parts : std::vector<IntVector2>{};
    matches_.FindPotentialMatches(board);
    const bool matches = std::ranges::any_of(matches_.matchesList, [&](const CompoundSlotsSet& match) {
        const IntVector2 gap = match.positionOfSlotMissingForMatch;
        return (match.swipeSlot == step.from && gap == step.to) || (match.swipeSlot == step.to && gap == step.from);
    });
    return matches ? parts : std::vector<IntVector2>{};
}

/// False when there is nothing to show: the player goes on alone.
bool Guide::Show(const GuideStep& step, Board& board) {
    std::vector<IntVector2>& open = Single<TaughtCells>()->open;
    open.clear();
    std::vector<Rect> windows;
    scaleFactor = 1;
    if (IsNote(step)) {
        const auto display = UIMainGamePanel::Instance();
        if (!display) return false;
        windows = {
            WindowOf(step.lesson == Lesson::Goals ? *display->targetRoot : *display->moveText->GetObject().Parent())};
    } else if (step.lesson == Lesson::Choose) {
        const Ref<UIBoosterCell> cell = CellOf(step.booster);
        if (!cell || !cell->toggle->interactable) return false;
        GuideDropSetting(SlotOf(step.booster), true);
        skillBtn->SetActive(true);
        skillBtn->SetPosition(GetBoosterPosition(step.booster));
        const Rect window = WindowOf(cell->GetObject());  // with the tag on its edge
        windows = {{window.position - Vec2(0, 22), window.size + Vec2(0, 22)}};
    } else {
        if (step.lesson == Lesson::Use && !boosterChosen_) return false;  // its first half was closed
        open = OpeningOf(step, board);
        if (open.empty()) return false;
        for (IntVector2 cell : open) windows.push_back(WindowOf(board, cell));
        scaleFactor = windows[0].size.x / drawnCell;
    }

    Match3Logic& logic = *Match3Logic::Instance();
    logic.isGuiding = true;
    logic.isCanDoubleActiveBomb = step.lesson != Lesson::Cross && step.lesson != Lesson::Launch;
    shown_ = step;
    noteTime_ = 0;
    GeneralTip(step, std::move(windows));
    return true;
}

void Guide::ShowGuidMask(std::vector<Rect> windows) {
    collider->Open(std::move(windows));
    collider->SetActive(true);
    collider->color.a = 0;
    Tween::Fade(collider, 1).Over(0.25f);
}

void Guide::GeneralTip(const GuideStep& step, std::vector<Rect> windows) {
    const Vec2 start = windows[0].Center();
    std::vector<Vec2> ends;
    for (size_t i = 1; i < windows.size(); ++i) ends.push_back(windows[i].Center());
    ShowGuidMask(std::move(windows));

    engine::Object& picture = *(this->*step.picture);
    picture.SetActive(true);
    picture.SetLocalPosition({start, 0});
    picture.SetLocalScale(scaleFactor);
    picture.SetLocalAngles({0, 0, step.angle});

    TipArea->SetActive(true);
    TipArea->SetPosition(TextAreaPos[step.anchor]->Position());
    Role->SetParent((step.isLeft ? RoleLeftPos : RoleRightPos).Get());
    Role->SetLocalScale({step.isLeft ? 1 : -1, 1, 1});
    TipText->GetObject().SetParent((step.isLeft ? TextLeftPos : TextRightPos).Get());
    TipText->SetKeyString(fmt::format("guide_{}_{}", level, Step));
    CloseControl->SetActive(!IsNote(step));
    TipArea->SetLocalScale(0.6f);
    Tween::Scale(TipArea, 1).Over(0.3f).Ease(engine::Ease::OutBack);

    hand->SetActive(!IsNote(step));
    if (!IsNote(step)) MoveHand(start, std::move(ends));
}

/// Strokes from the start to each end in turn, or taps twice where there is none.
void Guide::MoveHand(Vec2 start, std::vector<Vec2> ends) {
    constexpr float comes = 0.3f, moves = 1, goes = 0.6f, stroke = comes + moves + goes;
    const Ref<engine::Object> object = &hand->GetObject();
    const auto pose = [hand = hand, object, start, ends](float time) {
        const size_t part = std::min(size_t(time / stroke), std::max<size_t>(ends.size(), 1) - 1);
        time -= float(part) * stroke;
        const float in = std::clamp(time / comes, 0.f, 1.f), way = std::clamp((time - comes) / moves, 0.f, 1.f),
                    out = std::clamp((time - comes - moves) / goes, 0.f, 1.f);
        float scale = 1 - 0.2f * in + 0.4f * out;
        if (ends.empty()) scale += 0.15f * (1 - std::cos(way * 4 * glm::pi<float>())) * 0.5f;
        const Vec2 place =
            ends.empty() ? start : glm::mix(start, ends[part], engine::Evaluate(engine::Ease::InOutSine, way));
        object->SetLocalPosition({place, 0});
        object->SetLocalScale(scale);
        hand->SetAlpha(in * (1 - std::min(1.f, out * 2)));
    };
    pose(0);
    const float length = stroke * float(std::max<size_t>(ends.size(), 1));
    seq = Tween::Value(0, length, pose)
              .Over(length)
              .Ease(engine::Ease::Linear)
              .Loops(-1)
              .With(hand)
              .In(UpdateManager::Instance().tweens);
}

// --- places, in the space of the mask ---

Rect Guide::WindowOf(const engine::Object& object) const {
    const Rect rect = object.LocalRect();
    const engine::Object& mask = collider->GetObject();
    const Vec2 low(mask.ToLocal(object.ToWorld({rect.Min(), 0}))), high(mask.ToLocal(object.ToWorld({rect.Max(), 0})));
    return {low, high - low};
}

Rect Guide::WindowOf(const Board& board, IntVector2 cell) const {
    const Ref<LevelView> view = engine::FindFirst<LevelView>();
    if (!view || !view->Logic()) return {};
    const engine::Object &space = view->CurrentBoard()->GetObject(), &mask = collider->GetObject();
    const Vec3 centre = ProcessTool::GetPosition(board, cell.y, cell.x),
               half(Board::CellSize / 2, Board::CellSize / 2, 0);
    const Vec2 low(mask.ToLocal(space.ToWorld(centre - half))), high(mask.ToLocal(space.ToWorld(centre + half)));
    return {low, high - low};
}

}  // namespace Match3Core
