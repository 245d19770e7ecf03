#include "game/Match3Core/levels/tutorial/Guide.h"

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "game/Match3Core/levels/GameConfig.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/levels/tutorial/TaughtCells.h"
#include "game/Match3Core/runtime/LevelView.h"
#include "game/Match3Core/ui/record/UserDataManager.h"

namespace Match3Core {

REGISTER(Guide)

using engine::Rect;
using engine::Ref;
using engine::Single;
using engine::Tween;
using engine::Vec2;
using engine::Vec3;

namespace {
constexpr float noteFor = 6;  // seconds that a note stays by itself
constexpr float tipAbove = 335, tipBelow = -335;
constexpr IntVector2 neighbours[] = {{0, -1}, {-1, 0}, {0, 1}, {1, 0}};

bool IsNote(const GuideStep& step) { return step.lesson == Lesson::Goals || step.lesson == Lesson::Moves; }
bool IsSpecial(const Cell* cell) { return cell && cell->element && cell->element->IsBomb(); }
}  // namespace

// --- from step to step ---

void Guide::Begin() {
    if (!Single<GameConfig>()->isActiveGuide || Single<TestConfig>()->isAutoMatch) return;
    UserData& player = UserDataManager::Instance()->GetService();
    player.preLevel = player.level;
    level_ = UserDataManager::Instance()->GetProgress();
    script_ = ScriptOf(level_);
    if (script_.empty()) return;
    auto& messages = *Single<MessageDispatcher>();
    messages.PauseGuide.Add(this, &Guide::PauseGuide);
    messages.GameStart.Add(this, &Guide::ActiveGuideListener);
    messages.DoubleClickSuccess.Add(this, [this](Board&) { PauseGuide(); });
    messages.SwitchElement.Add(this, [this](Board&) { PauseGuide(); });
    messages.SelectedDrop.Add(this, &Guide::BoosterSelected);
}

void Guide::ActiveGuideListener() {
    auto& messages = *Single<MessageDispatcher>();
    messages.PlayerCanPlay.Remove(this, &Guide::StartGuide);
    messages.PlayerCanPlay.Add(this, &Guide::StartGuide);  // after the board and its display
}

void Guide::StartGuide(bool playerCanPlay) {
    const Match3Logic& logic = *Match3Logic::Instance();
    if (playerCanPlay && !logic.isFinish && !logic.isGuiding && !logic.currentBoard->movingCount.Count()) ShowNext();
}

void Guide::ShowNext() {
    while (Step < int(script_.size()))
        if (Show(script_[Step++])) return;
    StopGuide();
}

void Guide::PauseGuide() {
    if (Match3Logic* logic = Match3Logic::Instance()) {
        logic->isGuiding = false;
        logic->isCanDoubleActiveBomb = true;
    }
    shown_ = nullptr;
    seq_.Kill();
    for (const Ref<engine::Object>& part :
         {Ref<engine::Object>(&GuideMaskObject->GetObject()), TipArea, Ref<engine::Object>(&hand->GetObject())})
        part->SetActive(false);
}

void Guide::Pause() { Single<MessageDispatcher>()->PauseGuide(); }

void Guide::StopGuide() {
    if (shown_) PauseGuide();
    script_ = {};
}

void Guide::OnDestroy() {
    seq_.Kill();
    if (Match3Logic* logic = Match3Logic::Instance(); logic && shown_) logic->isGuiding = false;
}

/// Notes go by themselves or at a press.
void Guide::Update() {
    if (!shown_ || !IsNote(*shown_) || UpdateManager::Instance().isPause()) return;
    if (noteTime_ <= noteFor && !engine::Input::IsPressed()) {
        noteTime_ += engine::Time::Delta();
        return;
    }
    const bool more = Step < int(script_.size());
    PauseGuide();
    if (more) ShowNext();
}

/// The taught booster is chosen: now the cell to use it on.
void Guide::BoosterSelected(DropType type) {
    if (!shown_ || shown_->lesson != Lesson::Choose || shown_->booster != type) return;
    PauseGuide();
    ShowNext();
}

// --- a step ---

/// The cells that take part in a step; the first ones answer the player. None when the board does not allow it (any
/// more).
std::vector<IntVector2> Guide::PartsOf(const GuideStep& step, Board& board) {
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
    bool matches = false;
    for (const CompoundSlotsSet& match : matches_.matchesList) {
        if (!(match.swipeSlot == step.from && match.gap == step.to) &&
            !(match.swipeSlot == step.to && match.gap == step.from))
            continue;
        matches = true;
        for (const SlotsSet* set : match.slotsSets())
            for (IntVector2 cell : set->sameColorSlots()) add(cell);
    }
    return matches ? parts : std::vector<IntVector2>{};
}

/// False when there is nothing to show: the player goes on alone.
bool Guide::Show(const GuideStep& step) {
    Match3Logic& logic = *Match3Logic::Instance();
    Board& board = *logic.currentBoard;
    std::vector<IntVector2>& open = Single<TaughtCells>()->open;
    open.clear();
    std::vector<Rect> windows;
    if (IsNote(step)) {
        if (const auto& part = step.lesson == Lesson::Goals ? TargetRoot : MoveDisc) windows.push_back(WindowOf(*part));
    } else if (step.lesson == Lesson::Choose) {
        const Ref<engine::Object> cell = BoosterCells ? BoosterCells->Find(engine::NameOf(step.booster)) : nullptr;
        const Ref<engine::Button> button = cell ? cell->GetInChildren<engine::Button>() : nullptr;
        if (!button || !button->interactable) return false;
        const Rect window = WindowOf(*cell);  // with the tag on its edge
        windows.push_back({window.position - Vec2(0, 22), window.size + Vec2(0, 22)});
    } else {
        open = PartsOf(step, board);
        if (open.empty()) return false;
        for (IntVector2 cell : open) windows.push_back(WindowOf(board, cell));
        if (step.lesson == Lesson::Swap) open.resize(2);
    }
    logic.isGuiding = true;
    logic.isCanDoubleActiveBomb = step.lesson == Lesson::Tap;  // where a swap is taught, taps only select
    shown_ = &step;
    noteTime_ = 0;
    GeneralTip(step, std::move(windows));
    return true;
}

void Guide::GeneralTip(const GuideStep& step, std::vector<Rect> windows) {
    const Vec2 start = windows.empty() ? Vec2(0) : windows[0].Center();
    std::vector<Vec2> ends;
    if (step.lesson == Lesson::Swap || step.lesson == Lesson::Launch) ends = {windows[1].Center()};
    if (step.lesson == Lesson::Cross)
        for (size_t i = 1; i < windows.size(); ++i) ends.push_back(windows[i].Center());

    GuideMaskObject->Open(std::move(windows));
    GuideMaskObject->SetActive(true);
    GuideMaskObject->color.a = 0;
    Tween::Fade(GuideMaskObject, 1).Over(0.25f);

    // The words stand where they hide nothing of it.
    TipArea->SetActive(true);
    TipArea->SetAnchoredPosition({0, start.y > 0 ? tipBelow : tipAbove});
    const float side = step.isLeft ? 1 : -1;
    TipText->GetObject().SetLocalScale({side, 1, 1});
    TipText->SetKey(fmt::format("guide_{}_{}", level_, Step));
    CloseControl->SetActive(!IsNote(step));
    TipArea->SetLocalScale({side * 0.6f, 0.6f, 1});
    Tween::Scale(TipArea, {side, 1, 1}).Over(0.3f).Ease(engine::Ease::OutBack);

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
    seq_ = Tween::Value(0, length, pose)
               .Over(length)
               .Ease(engine::Ease::Linear)
               .Loops(-1)
               .With(hand)
               .In(UpdateManager::Instance().tweens);
}

// --- places, in the space of the mask ---

Rect Guide::WindowOf(const engine::Object& object) const {
    const Rect rect = object.LocalRect();
    const engine::Object& mask = GuideMaskObject->GetObject();
    const Vec2 low(mask.ToLocal(object.ToWorld({rect.Min(), 0}))), high(mask.ToLocal(object.ToWorld({rect.Max(), 0})));
    return {low, high - low};
}

Rect Guide::WindowOf(const Board& board, IntVector2 cell) const {
    const Ref<LevelView> view = engine::FindFirst<LevelView>();
    if (!view || !view->Logic()) return {};
    const engine::Object &space = view->CurrentBoard()->GetObject(), &mask = GuideMaskObject->GetObject();
    const Vec3 centre = board.GetPosition(cell.y, cell.x), half(Board::CellSize / 2, Board::CellSize / 2, 0);
    const Vec2 low(mask.ToLocal(space.ToWorld(centre - half))), high(mask.ToLocal(space.ToWorld(centre + half)));
    return {low, high - low};
}

}  // namespace Match3Core
