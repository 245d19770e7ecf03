/*
 * Leads the player through the lessons of a level, one step at a time. Begin registers for
 * messages; StartGuide then runs the level's script or shows its configured card. ShowNext takes
 * steps from Step onwards until Show accepts one, which opens cells, places the windows and brings
 * up picture, text and hand. PauseGuide takes all that down but keeps Step, so the next StartGuide
 * goes on with the following step. Update ends notes, and LateUpdate keeps the windows over their
 * targets.
 */
#include "game/Match3Core/levels/tutorial/Guide.h"

#include <algorithm>
#include <glm/gtc/epsilon.hpp>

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
// One stroke lasts 0.3 + 1 + 0.6 = 1.9 seconds, which MoveHand and PoseHand both count in.
constexpr float handComes = 0.3f, handMoves = 1, handGoes = 0.6f, handStroke = handComes + handMoves + handGoes;
constexpr IntVector2 neighbours[] = {{0, -1}, {-1, 0}, {0, 1}, {1, 0}};

// Notes ask nothing of the player: they open no cell, show no hand and end in Update.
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
    // A type without a slot gives -1, which as size_t is larger than any bar, so it ends in null
    // like a missing panel.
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
    // A level with neither a script nor a card registers nothing, so no later message reaches the
    // guide.
    if (!ScriptOf(level) && !GuideConfig::Instance().GetLevelGuide(level)) return;
    if (const auto display = UIMainGamePanel::Instance()) DebugUtils::Log(DebugType::Other, display->matchRate);

    // StopGuide takes off each handler registered here and in ActiveGuideListener; a new one has
    // to be added there too.
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::PauseGuide, this, &Guide::PauseGuide);
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::GameStart, this, &Guide::ActiveGuideListener);
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::DoubleClickSuccess, this,
                                              [this](Board&) { PauseGuide(); });
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::SwitchElement, this,
                                              [this](Board&) { PauseGuide(); });
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::SelectedDrop, this, &Guide::BoosterSelected);
}

void Guide::ActiveGuideListener() {
    // Taken off first, so that another GameStart does not register it twice.
    MessageDispatcher::UnRegisterMessageHandler(MessageDispatcherType::PlayerCanPlay, {this, &Guide::StartGuide});
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::PlayerCanPlay, this,
                                              &Guide::StartGuide);  // after the board and its display
}

void Guide::StartGuide(bool playerCanPlay) {
    const Match3Logic& logic = *Match3Logic::Instance();
    // While isGuiding is set a shown step cannot be replaced, so whoever wants the next one must
    // call PauseGuide first. Moving pieces hold a step back too, as its cells are judged on the
    // board at rest.
    if (!playerCanPlay || logic.isFinish || logic.isGuiding || logic.currentBoard->movingCount.Count()) return;
    if (const Script script = ScriptOf(level))
        (this->*script)(*logic.currentBoard);
    else
        HandleConfigGuide();
}

void Guide::ShowNext(Board& board, std::initializer_list<GuideStep> script) {
    // Step is raised before Show decides, so a refused step is skipped for good. With three steps,
    // showing the first leaves Step at 1; if the second is then refused, the third is tried at
    // once.
    while (Step < int(script.size()))
        if (Show(script.begin()[Step++], board)) return;
    StopGuide();
}

void Guide::HandleConfigGuide() {
    const LevelGuide* entry = GuideConfig::Instance().GetLevelGuide(level);
    // Step is 0 only the first time, so the card is shown once and the next call ends the guide.
    if (!entry || Step++) return StopGuide();
    Match3Logic::Instance()->isGuiding = true;
    Single<TaughtCells>()->open.clear();
    // No window and no open cell: the card takes the whole screen. shown_ stays empty as well,
    // which keeps Update and LateUpdate away from it.
    collider->Open({});
    ShowGuidMask();
    skillTip->SetActive(true);
    skillTipText->SetKeyString(entry->localizationKey);
    if (const auto copy = engine::MakeFromLayout(entry->layout, SkillRoot.Get()))
        if (const auto panel = copy->Get<GuidePanelBase>()) panel->SetPictures(entry->pictures);
}

void Guide::PauseGuide() {
    if (Match3Logic* logic = Match3Logic::Instance()) {
        logic->isGuiding = false;
        // Undoes what Show turns off for Cross and Launch.
        logic->isCanDoubleActiveBomb = true;
    }
    // The hand's tween loops without end, so it has to be stopped here.
    seq.Kill();
    // Only a bar that the guide itself locked is released, so a pause without a lock sends no
    // message.
    if (barLocked_) GuideDropSetting(-1, false);
    // The picture is known only through shown_, so it must be hidden before the reset.
    if (shown_) (this->*shown_->picture)->SetActive(false);
    shown_.reset();
    for (const auto& part : {TipArea, skillBtn, Ref<engine::Object>(&hand->GetObject())}) part->SetActive(false);
    if (collider->IsActive()) collider->FadeOut();
    if (skillTip->IsActive()) CloseCard();
}

void Guide::CloseCard() {
    const auto look = skillTip->Get<engine::CanvasGroup>();
    // Touches pass from the start of the fade, while the card and its copies stay until it is
    // over.
    look->blocksTouches = false;
    Tween::Fade(look, 0).Over(0.15f).OnComplete([this] {
        for (const auto copies = SkillRoot->Children(); const auto& copy : copies) engine::Destroy(copy);
        skillTip->SetActive(false);
    });
}

// Sent as a message, so it reaches the guide only between Begin and StopGuide.
void Guide::Pause() { MessageDispatcher::SendMessage(MessageDispatcherType::PauseGuide); }

// Only stops listening and hides nothing: it is reached through StartGuide, which goes no further
// while a step is up.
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
    // Step is still 0 if this guide never tried to show anything, and then the flag is not its own
    // to clear. The logic may already be gone.
    if (Match3Logic* logic = Match3Logic::Instance(); logic && Step) logic->isGuiding = false;
}

/// Notes go by themselves or at a press.
void Guide::Update() {
    if (!shown_ || !IsNote(*shown_) || UpdateManager::Instance().isPause()) return;
    // The second press of a double click leaves the note that the first one brought.
    if (noteTime_ <= noteFor && !(noteTime_ > 0.5f && engine::Input::IsPressed())) {
        // Time is added only on frames that get this far, so a paused game does not use up the
        // note's six seconds.
        noteTime_ += engine::Time::Delta();
        return;
    }
    // Clears isGuiding, without which StartGuide would return at once. If pieces are moving just
    // then, the next step waits for the PlayerCanPlay message.
    PauseGuide();
    StartGuide(true);
}

// --- boosters ---

Vec3 Guide::GetBoosterPosition(DropType dropType) {
    const Ref<UIBoosterCell> cell = CellOf(dropType);
    return cell ? cell->Position() : Vec3(0);
}

void Guide::GuideDropSetting(int index, bool isActive) {
    // Remembered so that PauseGuide knows whether there is a lock to release; a release sends -1
    // whatever the index.
    barLocked_ = isActive;
    MessageDispatcher::SendMessage(MessageDispatcherType::DropGuide, isActive ? index : -1);
}

/// The taught booster is chosen: now the cell to use it on.
void Guide::BoosterSelected(DropType type) {
    if (!shown_ || shown_->lesson != Lesson::Choose || shown_->booster != type) return;
    // Set before StartGuide, since Show refuses the Use step that follows as long as this is
    // false.
    boosterChosen_ = true;
    PauseGuide();
    StartGuide(true);
}

// --- a step ---

/// The cells that answer the player in a step. None when the board does not allow it (any more).
std::vector<IntVector2> Guide::OpeningOf(const GuideStep& step, Board& board) {
    const Cell* from = board.GetCell(step.from);
    if (!from || from->empty) return {};
    // The step's own cell stays first: its window is where the hand starts and the picture is
    // placed.
    std::vector<IntVector2> parts{step.from};
    // Returned before the check for an element, so a booster may be aimed at a cell without a
    // piece.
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
    // A Launch needs no match, only a special piece to start from; the lessons left after it have
    // to make one.
    add(step.to);
    if (step.lesson == Lesson::Launch) return IsSpecial(from) ? parts : std::vector<IntVector2>{};
    // Searched anew each time, as the board may have changed since the step was written. A swap
    // moves both pieces, so it counts whether the match arises at `to` or at `from`.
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
    // Emptied even for notes and Choose steps, which would otherwise leave the cells of the step
    // before open.
    open.clear();
    if (step.lesson == Lesson::Choose) {
        const Ref<UIBoosterCell> cell = CellOf(step.booster);
        if (!cell || !cell->toggle->interactable) return false;
        GuideDropSetting(SlotOf(step.booster), true);
        skillBtn->SetActive(true);
    } else if (!IsNote(step)) {
        if (step.lesson == Lesson::Use && !boosterChosen_) return false;  // its first half was closed
        open = OpeningOf(step, board);
    }
    std::vector<Rect> windows = WindowsOf(step);
    // No window means that the board does not allow the step or its target is missing. isGuiding
    // is set only after this, so a refused step does not hold up the game.
    if (windows.empty()) return false;

    Match3Logic& logic = *Match3Logic::Instance();
    logic.isGuiding = true;
    logic.isCanDoubleActiveBomb = step.lesson != Lesson::Cross && step.lesson != Lesson::Launch;
    shown_ = step;
    noteTime_ = 0;
    // Has to come before GeneralTip, whose hand moves between the windows stored here.
    Place(step, std::move(windows));
    GeneralTip(step);
    return true;
}

void Guide::ShowGuidMask() { collider->FadeIn(); }

void Guide::GeneralTip(const GuideStep& step) {
    ShowGuidMask();
    (this->*step.picture)->SetActive(true);
    TipArea->SetActive(true);
    Role->SetParent((step.isLeft ? RoleLeftPos : RoleRightPos).Get());
    // The same figure serves both sides: a scale of -1 mirrors it on the right.
    Role->SetLocalScale({step.isLeft ? 1 : -1, 1, 1});
    TipText->GetObject().SetParent((step.isLeft ? TextLeftPos : TextRightPos).Get());
    // Step has already been raised, so the texts count from 1: the second step of level 12 is
    // "guide_12_2".
    TipText->SetKeyString(fmt::format("guide_{}_{}", level, Step));
    CloseControl->SetActive(!IsNote(step));
    TipArea->SetLocalScale(0.6f);
    Tween::Scale(TipArea, 1).Over(0.3f).Ease(engine::Ease::OutBack);

    hand->SetActive(!IsNote(step));
    if (!IsNote(step)) MoveHand();
}

/// Strokes from the first window to each other in turn, or taps twice where there is but one.
void Guide::MoveHand() {
    // Posed at once, where its alpha is 0, so it does not flash up at the place of the last step.
    PoseHand(0);
    // Three windows make two strokes, 3.8 seconds; a single one still gets a full stroke of 1.9
    // for its taps.
    const float length = handStroke * float(std::max<size_t>(windows_.size() - 1, 1));
    seq = Tween::Value(0, length, [this](float time) { PoseHand(time); })
              .Over(length)
              .Ease(engine::Ease::Linear)
              .Loops(-1)
              .With(hand)
              .In(UpdateManager::Instance().tweens);
}

void Guide::PoseHand(float time) {
    // With three windows, 2.5 seconds is 0.6 into the second stroke, from window 0 to window 2,
    // with 0.3 of the way done. The upper bound is for the very end: 3.8 / 1.9 is 2, which would
    // reach past the last window.
    const size_t part = std::min(size_t(time / handStroke), std::max<size_t>(windows_.size() - 1, 1) - 1);
    time -= float(part) * handStroke;
    const float in = std::clamp(time / handComes, 0.f, 1.f), way = std::clamp((time - handComes) / handMoves, 0.f, 1.f),
                out = std::clamp((time - handComes - handMoves) / handGoes, 0.f, 1.f);
    const bool taps = windows_.size() == 1;
    const Vec2 start = windows_[0].Center(), end = taps ? start : windows_[part + 1].Center();
    // Shrinks to 0.8 as the hand comes down and grows to 1.2 as it lifts.
    float scale = 1 - 0.2f * in + 0.4f * out;
    // The cosine runs through two full turns while the hand would be moving, so the scale swells
    // by 0.15 twice: two taps.
    if (taps) scale += 0.15f * (1 - std::cos(way * 4 * glm::pi<float>())) * 0.5f;
    hand->GetObject().SetLocalPosition({glm::mix(start, end, engine::Evaluate(engine::Ease::InOutSine, way)), 0});
    hand->GetObject().SetLocalScale(scale);
    // Twice as fast as the scale on the way out, so the hand is gone after 0.3 of its last 0.6
    // seconds.
    hand->SetAlpha(in * (1 - std::min(1.f, out * 2)));
}

// --- places, in the space of the mask ---

std::vector<Rect> Guide::WindowsOf(const GuideStep& step) const {
    if (IsNote(step)) {
        const auto display = UIMainGamePanel::Instance();
        if (!display) return {};
        return {
            WindowOf(step.lesson == Lesson::Goals ? *display->targetRoot : *display->moveText->GetObject().Parent())};
    }
    if (step.lesson == Lesson::Choose) {
        const Ref<UIBoosterCell> cell = CellOf(step.booster);
        if (!cell) return {};
        const Rect window = WindowOf(cell->GetObject());  // with the tag on its edge
        return {{window.position - Vec2(0, 22), window.size + Vec2(0, 22)}};
    }
    std::vector<Rect> windows;
    // Keeps the order of the open cells, so the first window is that of step.from.
    for (IntVector2 cell : Single<TaughtCells>()->open)
        windows.push_back(WindowOf(*Match3Logic::Instance()->currentBoard, cell));
    return windows;
}

void Guide::Place(const GuideStep& step, std::vector<Rect> windows) {
    windows_ = std::move(windows);
    // Kept along with the windows, so that LateUpdate notices when the mask itself changes size.
    maskSize_ = collider->LocalRect().size;
    collider->Open(windows_);
    const bool isOnBoard = !IsNote(step) && step.lesson != Lesson::Choose;
    // On the board the picture follows the cells: a window 54 wide gives 54 / 108 = 0.5. Over the
    // bar and the panel it keeps its own size.
    scaleFactor = isOnBoard ? windows_[0].size.x / drawnCell : 1;
    engine::Object& picture = *(this->*step.picture);
    picture.SetLocalPosition({windows_[0].Center(), 0});
    picture.SetLocalScale(scaleFactor);
    picture.SetLocalAngles({0, 0, step.angle});
    if (step.lesson == Lesson::Choose) skillBtn->SetPosition(GetBoosterPosition(step.booster));
    TipArea->SetPosition(TextAreaPos[step.anchor]->Position());
}

void Guide::LateUpdate() {
    if (!shown_ || !Match3Logic::Instance()) return;
    std::vector<Rect> windows = WindowsOf(*shown_);
    const auto isSame = [](const Rect& a, const Rect& b) {
        // Half a unit of tolerance, so that rounding does not place everything anew on each frame.
        return glm::all(glm::epsilonEqual(a.position, b.position, 0.5f)) &&
               glm::all(glm::epsilonEqual(a.size, b.size, 0.5f));
    };
    // If the target is gone for now, the last windows stay as they are.
    if (windows.empty()) return;
    // The hand needs no restart after this, as PoseHand reads the stored windows each time.
    if (maskSize_ != collider->LocalRect().size || !std::ranges::equal(windows, windows_, isSame))
        Place(*shown_, std::move(windows));
}

Rect Guide::WindowOf(const engine::Object& object) const {
    const Rect rect = object.LocalRect();
    const engine::Object& mask = collider->GetObject();
    // Both corners go through world space, as object and mask may have different parents and
    // scales. Two are enough as long as neither is turned against the other.
    const Vec2 low(mask.ToLocal(object.ToWorld({rect.Min(), 0}))), high(mask.ToLocal(object.ToWorld({rect.Max(), 0})));
    return {low, high - low};
}

Rect Guide::WindowOf(const Board& board, IntVector2 cell) const {
    const Ref<LevelView> view = engine::FindFirst<LevelView>();
    if (!view || !view->Logic()) return {};
    const engine::Object &space = view->CurrentBoard()->GetObject(), &mask = collider->GetObject();
    // This is the cell's centre in the board's own space, hence the half cell to each side: a cell
    // of 100 around (50, 50) spans (0, 0) to (100, 100) before it is brought into the mask's
    // space.
    const Vec3 centre = ProcessTool::GetPosition(board, cell.y, cell.x),
               half(Board::CellSize / 2, Board::CellSize / 2, 0);
    const Vec2 low(mask.ToLocal(space.ToWorld(centre - half))), high(mask.ToLocal(space.ToWorld(centre + half)));
    return {low, high - low};
}

}  // namespace Match3Core
