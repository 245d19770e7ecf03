#include "game/match3_classic/actions/PlayerPowerups.h"

#include "game/match3_classic/actions/RocketActions.h"
#include "game/shared/device/Vibration.h"

namespace QzMatch3 {

namespace {
SettingsPart<PlayerPowerupAction::Settings> timing{"playerPowerupSettings"};

SFXType SoundOf(PowerupType type) {
    switch (type) {
        case PowerupType::Serrated: return SFXType::Serrated;
        case PowerupType::Spring: return SFXType::Spring;
        case PowerupType::Dice: return SFXType::Dice;
        default: return SFXType::HammerStart;
    }
}
}  // namespace

engine::Ref<PlayerPowerupAction> PlayerPowerupAction::Create(Match3Game& game, PowerupType type, Slot* targetSlot) {
    if (type == PowerupType::Dice) return engine::Make<DiceAction>(game);
    if (!targetSlot) return {};
    if (type == PowerupType::Hammer) return engine::Make<HammerHitAction>(game, *targetSlot);
    if (type == PowerupType::Serrated) return engine::Make<SerratedAction>(game, *targetSlot);
    return engine::Make<SpringAction>(game, *targetSlot);
}

PlayerPowerupAction::PlayerPowerupAction(Match3Game& game, PowerupType type, Slot* targetSlot, IntVector2 toolPosition)
    : game(game), targetSlot(targetSlot), type_(type), toolPosition_(toolPosition) {
    ++game.board->powerupAnimationsInProgress;
}

BoardAction::Routine PlayerPowerupAction::Play() {
    game.Play(SoundOf(type_));
    if (game.isHudEnabled()) {
        game.show.tools(type_, game.LocalPositionOfCenter(toolPosition_), timing->timeOfHit);
        co_await Wait(timing->timeOfHit);
        if (type_ != PowerupType::Dice) Vibration::Vibrate(VibrationType::Medium);
    }
    ActivatePowerup();
    --game.board->powerupAnimationsInProgress;
    if (game.isHudEnabled()) co_await Wait(timing->timeAfter);
}

void PlayerPowerupAction::Sweep(IntVector2 from, int rows, int columns) {
    game.board->actionManager.Add<FlyCrossRocketAction>(
        game,
        FlyCrossRocketAction::FlyParams{.originPosition = from, .rows = rows, .columns = columns, .usePowerUp = true});
    game.show.CreateParticles(PositionType::OnHammerPowerHit, targetSlot->localPositionOfCenter());
}

void HammerHitAction::ActivatePowerup() {
    SlotDestroyParams hit;
    hit.isNeigbourDestroySuspended = true;
    hit.isHavingCarpet = targetSlot->canCarpetSpreadFromHere();
    targetSlot->OnDestroySlot(hit);
    game.show.CreateParticles(PositionType::OnHammerHit, targetSlot->localPositionOfCenter());
    game.Play(SFXType::HammerHit);
}

}  // namespace QzMatch3
