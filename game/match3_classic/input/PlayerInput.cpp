/*
 * Keeps the newest press and lets the move and the follower each take it once into a record of
 * their own. The board's step calls DoUpdate, which notes the press, updates the preview, decides
 * on the move, takes the follower along and then reports activity. Init must have bound a living
 * game first; without one a step does nothing. A press is undone in a fixed order: Reset still
 * needs the slots and the chip that Clear forgets.
 */
#include "game/match3_classic/input/PlayerInput.h"

#include "engine/core/Time.h"
#include "engine/input/Collider.h"
#include "engine/render/Camera.h"
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/input/BoltsView.h"
#include "game/match3_classic/input/CompositeAffector.h"
#include "game/match3_classic/input/PlayerInputFollower.h"
#include "game/match3_classic/input/PlayerInputSettings.h"

namespace QzMatch3 {

REGISTER(PlayerInput)

using engine::Vec2;

namespace {
SettingsPart<PlayerInput::Settings> tuning{&Match3Settings::playerInputSettings};
constexpr float interfaceUnits = 100;  // in one of the world
}  // namespace

// --- the powerups of a swap ---

void PlayerInput::MixClass::TryAdd(Chip* chip) {
    // Null and ordinary chips are skipped, so after the two calls for a swap the list holds none,
    // one or two.
    if (chip && chip->isPowerup()) chips.push_back(chip);
}
int PlayerInput::MixClass::CountOfType(ChipType type) const {
    return int(std::ranges::count(chips, type, [](const auto& chip) { return chip->chipType; }));
}
Chip* PlayerInput::MixClass::GetChip(ChipType type) const {
    const auto found = std::ranges::find_if(chips, [&](const auto& chip) { return chip->chipType == type; });
    return found == chips.end() ? nullptr : found->Get();
}
// Null as well when both are of the given kind, as with two disco balls.
Chip* PlayerInput::MixClass::GetOtherChip(ChipType type) const {
    const auto found = std::ranges::find_if(chips, [&](const auto& chip) { return chip->chipType != type; });
    return found == chips.end() ? nullptr : found->Get();
}
PowerupCombines::CombineType PlayerInput::MixClass::combineType() const {
    if (chips.size() < 2) return PowerupCombines::CombineType::Unknown;
    return PowerupCombines::CombineTypeOf(chips[0]->chipType, chips[1]->chipType);
}

// --- one press ---

bool PlayerInput::MouseParams::IsDown(const PlayerInput& of) {
    // The frame is marked as seen only when the press is really taken. A press that comes while
    // another is held stays unseen until that one has ended.
    if (isMouseDown || !of.press_ || std::exchange(seenPress_, of.pressFrame_) == of.pressFrame_) return false;
    // Clear leaves seenPress_ alone; otherwise a press that was given up would be taken again at
    // the next step.
    Clear();
    isMouseDown = true;
    SetPointerIdToFirstDownPointer(of);
    return true;
}

/// And where it came down: the finger may have moved on since.
void PlayerInput::MouseParams::SetPointerIdToFirstDownPointer(const PlayerInput& of) {
    touchId = of.press_->pointerId;
    touchStart = of.press_->startPosition;
    mouseDownPositon = of.LocalMatch3Pos(touchStart);
    mouseDownUIPosition = of.LocalUIPos(touchStart);
}

// The affector that is already active is not cleared: callers run Init on the shared composite
// before they pass it here, and clearing it would wipe the new preview.
void PlayerInput::MouseParams::SetActiveAffector(AffectorBase* affector) {
    if (activeAffector && activeAffector != affector) activeAffector->Clear();
    activeAffector = affector;
}

void PlayerInput::MouseParams::ResetAffectedSlotsForMatch() {
    SetActiveAffector(nullptr);
    mixClass.Clear();
}

void PlayerInput::MouseParams::Reset(Lock& mainLock) {
    ResetAffectedSlotsForMatch();
    mainLock.UnlockAll();
    if (chip) {
        chip->transform.SetBrightness(1);
        chip->transform.localScale = Vec2(1);
    }
    // Without an accepted neighbour no exchange was shown, so no position needs to be put back.
    if (!slotToSwitchWith) return;
    for (const Slot* slot : {firstHitSlot, slotToSwitchWith})  // the preview has shown them on their way
        if (slot->chip()) slot->chip()->transform.localPosition = slot->localPositionOfCenter();
}

// Leaves mouseUpEnum as it is, because OnMouseUp can get here from inside that very routine.
void PlayerInput::MouseParams::Clear() {
    ResetAffectedSlotsForMatch();
    state = State::Touch;
    isMouseDown = isSlotSwitched = isReleasing = false;
    firstHitSlot = slotToSwitchWith = lastTestedSlotToSwitchWith = nullptr;
    chip = nullptr;
}

// --- the input ---

PlayerInput::PlayerInput() : compositeAffector_(std::make_unique<CompositeAffector>()) {
    using enum Flag;
    mainLock_.flags = isDestroySuspended | isSlotGravitySuspended | isChipGravitySuspended | isChipGeneratorSuspended |
                      isSlotMatchingSuspended | isAvailableForSeekingMissileSuspended |
                      isAvailableForDiscoBombSuspended | isAttachGrowingElementSuspended;
}
PlayerInput::~PlayerInput() = default;

PlayerInput::Settings& PlayerInput::settings() { return *tuning; }
void PlayerInput::SetCamera(engine::Ref<engine::Camera> camera) { mainCamera_ = std::move(camera); }

void PlayerInput::Init(Match3Game& game) {
    // Comes before game_ changes, since the old press holds slots and locks of the old board.
    Cancel();
    game_ = &game;
    gameLife_ = engine::Watch(game);
    game.input = this;
    findMatches_ = std::make_unique<FindMatches>(*game.board);
    if (!input) input = Get<InputHandler>();
    if (!match3ParentTransform) match3ParentTransform = GetObject().Parent();
    if (const auto area = Get<engine::BoxCollider>()) {
        area->size = game.board->size.ToVector2();
        area->SetEnabled(input == Get<InputHandler>());  // it would keep the touches from a stage's handler
    }
    if (boltsView) boltsView->Show(game);
}

void PlayerInput::OnEnable() {
    if (follower) follower->SetActive(false);
}

// Depends on where the board stands now, so one screen point may give different results at
// different times.
Vec2 PlayerInput::LocalMatch3Pos(Vec2 screenPoint) const {
    const engine::Ref<engine::Camera> camera = mainCamera_ ? mainCamera_ : engine::Camera::Main();
    return Vec2(match3ParentTransform->ToLocal(camera->ToPlane(screenPoint)));
}
// Leaves the board's transform out, so a moving board does not change it. Half a unit of the world
// gives 50 here.
Vec2 PlayerInput::LocalUIPos(Vec2 screenPoint) const {
    const engine::Ref<engine::Camera> camera = mainCamera_ ? mainCamera_ : engine::Camera::Main();
    return Vec2(camera->ToPlane(screenPoint)) * interfaceUnits;
}
Slot* PlayerInput::GetSlot(Vec2 localPosition) const {
    return isBound() ? game_->GetSlot(game_->ClosestBoardPositionFromLocalPosition(localPosition)) : nullptr;
}

void PlayerInput::NotePress() {
    const InputHandler::PointerData* held = input ? input->FirstDownPointer() : nullptr;
    // At frame 100 a finger that came down at 99 or 100 is new, one from 98 is not.
    const bool isNew = held && engine::Time::Frame() - held->downFrame < 2;
    // pressFrame_ moves on even if the press is dropped below, so a press that came too early does
    // not return while the finger stays down.
    if (isNew && std::exchange(pressFrame_, held->downFrame) != held->downFrame) press_ = *held;
    // A shuffle changes the pieces below the finger, and in a duel each move is answered before the next.
    const auto isTooEarly = [this] {
        return !game_->isStepping() || (game_->initParams.isSeasonGame && mouseParams_.isReleasing);
    };
    // Also drops a press that was stored earlier and is still waiting. The binding is tested first
    // because the lambda reads game_.
    if (!isBound() || isTooEarly()) press_.reset();
}

void PlayerInput::DoUpdate(float deltaTime) {
    if (!isBound()) return;
    NotePress();
    if (mouseParams_.isReleasing) {
        // The finger may be gone by now, so the preview gets the place of the press instead.
        UpdateAffector(mouseParams_.mouseDownPositon, deltaTime);
    } else if (settings().enableBouncyMode || settings().inputLineMode) {
        UpdateDisplace(deltaTime);
    } else {
        UpdateDisplaceIntegration(deltaTime);
        if (mouseParams_.isMouseDown) UpdateAffector(LocalMatch3Pos(mouseParams_.MousePosition(*input)), deltaTime);
    }
    // Runs after the preview's update. A press taken here therefore gets its first preview update
    // one step later.
    UpdateSimple();
    UpdateFollower();
    ReportActivity();
}

void PlayerInput::UpdateAffector(Vec2 currentPosition, float deltaTime) {
    if (mouseParams_.activeAffector) mouseParams_.activeAffector->OnUpdate({currentPosition, deltaTime});
}

void PlayerInput::ReportActivity() {
    if (std::exchange(wasActive_, isActive()) != isActive()) game_->isInputActive = isActive();
}

// Safe to call without a press or a board, which Init and OnDisable rely on. The follower's record
// is left out, so the sparks stay with a finger whose move was given up.
void PlayerInput::Cancel() {
    if (!isBound()) {  // what the press knew went with its board
        // Nulled before Clear below, which would otherwise call the affector while it still refers
        // to the lost board.
        mouseParams_.activeAffector = nullptr;
        if (mouseParams_.firstHitSlot) compositeAffector_ = std::make_unique<CompositeAffector>();
    } else {
        mouseParams_.Reset(mainLock_);
        ResetDisplace();
    }
    mouseParams_.Clear();
    mouseParamsDisplace_.Clear();
    // Needed here because no further step may come to lower the game's flag.
    if (isBound()) ReportActivity();
}

void PlayerInput::UpdateFollower() {
    if (!follower) return;
    MouseParams& finger = followerMouseParams_;
    if (finger.IsDown(*this)) {
        follower->GetObject().SetLocalPosition(engine::Vec3(finger.mouseDownPositon, 0));
        follower->SetActive(true);
        follower->Clear();  // no trail from where it was
    } else if (finger.IsUp(*input)) {
        // Only the flag falls. The follower stays at its last place, and SetEmitting below stops
        // the sparks.
        finger.isMouseDown = false;
    } else if (finger.isMouseDown) {
        follower->GetObject().SetLocalPosition(engine::Vec3(LocalMatch3Pos(finger.MousePosition(*input)), 0));
    }
    follower->SetEmitting(finger.isMouseDown);
}

}  // namespace QzMatch3
