/*
 * Runs the hats that give something out when they are hit. MagicHatBase holds what they share:
 * settings, flags, the way the piece rises and the show when something comes out. MagicHat
 * collects a bunny at each hit that counts and then hops, timed by timeSinceBunnyCollected_.
 * MagicHatBomb fires a missile, bomb or rocket, but only while isUp; firing sets its timers back,
 * and it has to come up again before the next shot.
 */
#include "game/match3_classic/model/MagicHat.h"

#include "game/match3_classic/actions/AnimateCarryPiece.h"
#include "game/match3_classic/actions/Effects.h"
#include "game/match3_classic/actions/PlacePowerupAction.h"
#include "game/match3_classic/game/SlotPieces.h"

namespace QzMatch3 {

using enum Flag;

const MagicHatBase::Settings& MagicHatBase::settings() {
    static SettingsPart<Settings> settings{&Match3Settings::magicHatSettingsBomb};
    return *settings;
}

Flags MagicHatBase::flags() const {
    return isSlotSwapSuspended | isSlotMatchingSuspended | isSlotGravitySuspended | isPlaceBubbleSuspended |
           isMoveIntoSlotSuspended | isAttachGrowingElementSuspended | isCreatePowerupWithThisSlotSuspended |
           isMovingWithConveyor | isPreventingGravity | isDestroyedByMatchingNextTo;
}

// Halfway through durationForBunnyUp part is 0.5, and the two curves turn that into offset and
// scale. Without a duration the piece stays at the start of the curves.
void MagicHatBase::PlacePiece(float timeRisen) {
    const Settings& rise = settings();
    const float part = rise.durationForBunnyUp > 0 ? glm::clamp(timeRisen / rise.durationForBunnyUp, 0.f, 1.f) : 0;
    bunnyOffset_ = glm::mix(rise.bunnyOffsetIn, rise.bunnyOffsetOut, rise.positionCurve.At(part));
    bunnyScale_ = glm::mix(rise.bunnyScaleIn, rise.bunnyScaleOut, rise.scaleCurve.At(part));
}

void MagicHatBase::ComeOut() const {
    game().show.CreateParticles(PositionType::MagicHatCreate, lastConnectedSlot->localPositionOfCenter(),
                                ChipType::MagicHat);
    game().Play(SFXType::BunnyOutOfHat);
}

// --- bunnies ---

void MagicHat::OnUpdate(float deltaTime) {
    timeSinceBunnyCollected_ += deltaTime;
    UpdateBunny();
    UpdateJump();
    // Nothing here switches it off again once the bunny goal is gone.
    if (!game().goals.GetActiveGoal({ChipType::BunnyChip})) isAnimationOn = true;
}

/// After each bunny it hops up, tilted and swollen, and bounces back.
void MagicHat::UpdateJump() {
    using engine::Ease;
    // The hop lasts 0.4 seconds, half up and half back. Height reaches top after 0.15 and holds it
    // until 0.2. Both branches meet there at top, tilt and swollen, so change these values for
    // both together.
    constexpr float half = 0.2f, rise = 0.15f, takeOff = 0.2f, top = 0.5f, tilt = 5, swollen = 0.7f / 0.55f;
    const float time = timeSinceBunnyCollected_;
    const auto eased = [](Ease ease, float part) { return engine::Evaluate(ease, std::min(part, 1.f)); };
    if (time < half) {
        containerTransform.localPosition.y = glm::mix(takeOff, top, eased(Ease::OutQuart, time / rise));
        containerTransform.localRotationOffset = tilt * eased(Ease::OutQuad, time / half);
        containerTransform.localScale = engine::Vec2(glm::mix(1.f, swollen, eased(Ease::OutQuad, time / half)));
    } else {
        // Runs from 0 at 0.2 seconds to 1 at 0.4. eased stops at 1, so after that the hat rests at
        // height 0, upright and at scale 1.
        const float back = time / half - 1;
        containerTransform.localPosition.y = top * (1 - eased(Ease::OutBounce, back));
        containerTransform.localRotationOffset = tilt * (1 - eased(Ease::OutElastic, back));
        containerTransform.localScale = engine::Vec2(glm::mix(swollen, 1.f, eased(Ease::OutQuad, back)));
    }
}

SlotDestroyResolution MagicHat::OnDestroySlotComponent(SlotDestroyParams& params) {
    if (params.isFromTap) return taken;
    CreateBunny(params);
    return absorbed;
}

SlotDestroyResolution MagicHat::OnDestroyNeighbourSlotComponent(Slot&, SlotDestroyParams& params) {
    if (!params.isFeltBeside()) return {};
    CreateBunny(params);
    return taken;
}

void MagicHat::CreateBunny(SlotDestroyParams& params) {
    Slot& from = *lastConnectedSlot;
    const engine::Ref<Chip> bunny = SlotPieces::CreateCharacterInSlot(from, ChipType::BunnyChip, 0);
    // The bunny is made in the hat's own slot and leaves it at once; the Ref keeps it alive until
    // CollectGoal has it.
    bunny->RemoveFromSlot();
    Effects::CollectGoal({.goal = game().goals.GetActiveGoal(bunny->GoalKind()),
                          .chip = bunny,
                          .chipSlot = &from,
                          .isMagicHat = true,
                          .explosionCentre = from.position + IntVector2::down,
                          .destroyParams = &params});
    ComeOut();
    // Starts the hop in UpdateJump anew, even if the last one is still running.
    timeSinceBunnyCollected_ = 0;
}

// --- powerups ---

bool MagicHatBomb::isUp() const {
    // Either enough time has passed or the board has settled since the shot. Fired at settled move
    // 4, the hat is up once lastSettledMove is 5, even if delayUp is not over. The slot is tested
    // before game() is asked.
    return timeSinceMissleLaunched_ >= settings().delayUp ||
           (lastConnectedSlot && lastBombLaunchedMove_ < game().board->lastSettledMove);
}

void MagicHatBomb::OnUpdate(float deltaTime) {
    timeSinceMissleLaunched_ += deltaTime;
    timeSinceUp_ = isUp() ? timeSinceUp_ + deltaTime : 0;
    UpdateRocket();
}

SlotDestroyResolution MagicHatBomb::OnDestroySlotComponent(SlotDestroyParams& params) {
    if (params.isFromTap) return taken;
    // A seeking missile gets this answer even while the hat is up, so a direct hit by one does not
    // launch another.
    if (!isUp() || (params.isHitByBomb && params.bombType == ChipType::SeekingMissle)) return {.isDestroyed = true};
    FireRocket();
    return absorbed;
}

SlotDestroyResolution MagicHatBomb::OnDestroyNeighbourSlotComponent(Slot&, SlotDestroyParams& params) {
    if (!params.isFeltBeside() || !isUp()) return {};
    FireRocket();
    return taken;
}

void MagicHatBomb::FireRocket() {
    // Keeps the hat alive to the end of the method, as RemoveFromGame may drop the last other
    // reference.
    const engine::Ref<SlotComponent> life(this);
    Match3Game& game = this->game();
    Slot& from = *lastConnectedSlot;
    ++bombsFired;
    // Set before anything is launched, so with a delayUp above 0 a hit during the launch already
    // finds the hat down.
    timeSinceMissleLaunched_ = timeSinceUp_ = 0;
    lastBombLaunchedMove_ = game.board->lastSettledMove;
    if (kind == ChipType::MagicHatSeekingMissle) {
        Effects::LaunchMissile(game, {.startSlot = &from});
    } else {
        // For a rocket hat, a draw of up to 50 gives a vertical rocket and a higher one a
        // horizontal rocket.
        const ChipType powerup = kind == ChipType::MagicHatBomb   ? ChipType::Bomb
                                 : game.RandomRange(0, 100) <= 50 ? ChipType::VerticalRocket
                                                                  : ChipType::HorizontalRocket;
        // Without a slot to place it in, no powerup is sent, yet the shot has been counted.
        if (Slot* target = PlacePowerupAction::GetSlotThatCanBeReplacedWithPowerup(game, powerup))
            game.board->actionManager.Add<AnimateCarryPiece>(game, powerup, from.position, *target);
    }
    ComeOut();
    // Comes last, after ComeOut has used the slot. With a bombsCount of 3 the third shot removes
    // the hat; without a count it stays.
    if (hasBombsCount() && bombsFired >= bombsCount) RemoveFromGame();
}

}  // namespace QzMatch3
