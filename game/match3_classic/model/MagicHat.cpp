#include "game/match3_classic/model/MagicHat.h"

#include "game/match3_classic/actions/PlacePowerupAction.h"

namespace QzMatch3 {

using enum Flag;

namespace {
SettingsPart<MagicHatBase::Settings> settings{"magicHatSettingsBomb"};
}

Flags MagicHatBase::flags() const {
    return isSlotSwapSuspended | isSlotMatchingSuspended | isSlotGravitySuspended | isPlaceBubbleSuspended |
           isMoveIntoSlotSuspended | isAttachGrowingElementSuspended | isCreatePowerupWithThisSlotSuspended |
           isMovingWithConveyor | isPreventingGravity | isDestroyedByMatchingNextTo;
}
bool MagicHatBase::isUp() const { return timeSinceLaunch >= settings->delayUp; }
void MagicHatBase::OnUpdate(float deltaTime) {
    Blocker::OnUpdate(deltaTime);
    timeSinceLaunch += deltaTime;
    timeSinceUp = isUp() ? timeSinceUp + deltaTime : 0;
}
engine::Vec2 MagicHatBase::bunnyOffset() const {
    const float part =
        settings->durationForBunnyUp > 0 ? std::min(timeSinceUp / settings->durationForBunnyUp, 1.0f) : 1;
    return glm::mix(settings->bunnyOffsetIn, settings->bunnyOffsetOut, settings->positionCurve.At(part));
}
void MagicHatBase::ComeOut() {
    game().show.CreateParticles(PositionType::MagicHatCreate, lastConnectedSlot->localPositionOfCenter(), kind);
    game().Play(SFXType::BunnyOutOfHat);
    Wobble(ChipWobbleSettings());
    timeSinceLaunch = timeSinceUp = 0;
}

SlotDestroyResolution MagicHat::DestroyLayer(SlotDestroyParams& params) {
    Slot& from = *lastConnectedSlot;
    const engine::Ref<Chip> bunny = game().CreateCharacterInSlot(from, ChipType::BunnyChip, 0);
    bunny->RemoveFromSlot();
    Effects::CollectGoal({.goal = game().goals.GetActiveGoal(bunny->GoalKind()),
                          .chip = bunny,
                          .chipSlot = &from,
                          .isMagicHat = true,
                          .explosionCentre = from.position + IntVector2::down,
                          .destroyParams = &params});
    ComeOut();
    return absorbed;
}

bool MagicHatBomb::isUp() const {
    return MagicHatBase::isUp() || (lastConnectedSlot && lastBombLaunchedMove_ < game().board->lastSettledMove);
}

SlotDestroyResolution MagicHatBomb::OnDestroySlotComponent(SlotDestroyParams& params) {
    if (params.isFromTap) return taken;
    const bool isMissile = params.isHitByBomb && params.bombType == ChipType::SeekingMissle;
    return !isUp() || isMissile ? SlotDestroyResolution{.isDestroyed = true} : DestroyLayer(params);
}

SlotDestroyResolution MagicHatBomb::DestroyLayer(SlotDestroyParams& params) {
    const engine::Ref<SlotComponent> life(this);
    Match3Game& game = this->game();
    Slot& from = *lastConnectedSlot;
    ++bombsFired;
    lastBombLaunchedMove_ = game.board->lastSettledMove;
    if (kind == ChipType::MagicHatSeekingMissle) {
        Effects::LaunchMissile(game, {.startSlot = &from});
    } else {
        const ChipType powerup = kind == ChipType::MagicHatBomb   ? ChipType::Bomb
                                 : game.RandomRange(0, 100) <= 50 ? ChipType::VerticalRocket
                                                                  : ChipType::HorizontalRocket;
        if (Slot* target = PlacePowerupAction::GetSlotThatCanBeReplacedWithPowerup(game, powerup))
            game.board->actionManager.Add<AnimateCarryPiece>(game, powerup, from.position, *target);
    }
    ComeOut();
    if (bombsCount > 0 && bombsFired >= bombsCount) RemoveFromGame();
    return absorbed;
}

}  // namespace QzMatch3
