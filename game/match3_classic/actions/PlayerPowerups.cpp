/*
 * Carries out the powerups that a player uses on the board. CanStrike tells whether a use would
 * have an effect, Create builds the matching action, and the shared Play shows the tool, waits for
 * the moment of the hit and calls the subclass's ActivatePowerup. The hammer hits its slot
 * directly, the saw and the spring send unseen rocket halves along a line, and the dice recolour
 * the board. From the start until the hit is done, the action counts in
 * powerupAnimationsInProgress.
 */
#include "game/match3_classic/actions/PlayerPowerups.h"

#include "game/match3_classic/actions/RocketActions.h"
#include "game/match3_classic/game/PieceFactories.h"
#include "game/match3_classic/input/PowerupAnimations.h"
#include "game/shared/device/Vibration.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
bool IsLayingCarpet(const Slot& slot) {
    return slot.game.board->carpet.isCarpetPossible() && !slot.isBlockingCarpetSpread();
}

engine::Ref<PowerupAnimationBehaviour> CreateView(Match3Game& game, PowerupType type) {
    switch (type) {
        case PowerupType::Hammer: return PieceFactories::CreateHammerAnimationBehaviour(game);
        case PowerupType::Serrated: return PieceFactories::CreateSerratedAnimationBehaviour(game);
        case PowerupType::Spring: return PieceFactories::CreateSpringAnimationBehaviour(game);
        default: return PieceFactories::CreateDiceAnimationBehaviour(game);
    }
}
}  // namespace

bool PlayerPowerupAction::CanStrike(const Match3Game& game, PowerupType type, const Slot* targetSlot) {
    const Match3Board& board = *game.board;
    if (board.isGameEnded || board.isEndConditionReached || board.isShufflingBoard) return false;
    if (type == PowerupType::Dice) return true;
    // The dice are dealt with above. Saw and spring are content with any slot, so only the hammer
    // goes on to the closer checks.
    if (!targetSlot || type != PowerupType::Hammer) return targetSlot;
    if (targetSlot->isDestroySuspended()) return false;
    const Slot::Stack& stack = targetSlot->components();
    // The hammer needs a component that a plain hit affects, or else a slot where the blow itself
    // can add carpet.
    return std::any_of(stack.begin(), stack.end(), [](const auto& one) { return one->isMarkedByPlainHit(); }) ||
           (IsLayingCarpet(*targetSlot) && board.carpet.IsPossibleToAddCarpet(targetSlot->position));
}

// Gives an empty reference when a target is needed and missing, or when the type is unknown. It
// does not ask CanStrike; that is left to the caller.
engine::Ref<PlayerPowerupAction> PlayerPowerupAction::Create(Match3Game& game, PowerupType type, Slot* targetSlot) {
    if (type == PowerupType::Dice) return engine::Make<DiceAction>(game);
    if (!targetSlot) return {};
    switch (type) {
        case PowerupType::Hammer: return engine::Make<HammerHitAction>(game, *targetSlot);
        case PowerupType::Serrated: return engine::Make<SerratedAction>(game, *targetSlot);
        case PowerupType::Spring: return engine::Make<SpringAction>(game, *targetSlot);
        default: return {};
    }
}

BoardAction::Routine PlayerPowerupAction::Play() {
    if (tool_.sound != SFXType::None) game.Play(tool_.sound);
    ++game.board->powerupAnimationsInProgress;
    const engine::Ref<PowerupAnimationBehaviour> view = CreateView(game, tool_.type);
    if (view) {
        view->GetObject().SetLocalPosition(engine::Vec3(tool_.place, 0));
        view->way = tool_.way;
    }
    // The wait ends at the hit time, or with the animation if that ends sooner, but a busy target
    // prolongs it either way. Without a view only the target can hold it up.
    const auto isPlaying = [&] { return view && view->animationNormalizedTime() < 1; };
    while ((isPlaying() && view->animationTime() < view->timeWhenHammerHit()) || isTargetBusy()) co_await NextStep();

    if (game.isHudEnabled() && tool_.type != PowerupType::Dice) Vibration::Vibrate(VibrationType::Medium);
    ActivatePowerup();
    // Lowered only after the powerup has done its work, so there is no moment between wait and hit
    // at which the count has already dropped.
    --game.board->powerupAnimationsInProgress;
    while (isPlaying()) co_await NextStep();
    if (view) view->RemoveFromGame();
}

// With one row from column 0, the half that flies right hits the whole row, its start included,
// while the other half skips the start. With one column from row 0, one half takes the start and
// the other the rest. usePowerUp keeps the rockets themselves out of sight, as the tool is seen
// instead.
void PlayerPowerupAction::Sweep(IntVector2 from, int rows, int columns) {
    game.board->actionManager.Add<FlyCrossRocketAction>(
        game,
        FlyCrossRocketAction::FlyParams{.originPosition = from, .rows = rows, .columns = columns, .usePowerUp = true});
    game.show.CreateParticles(PositionType::OnHammerPowerHit, targetSlot->localPositionOfCenter());
}

// --- one by one ---

HammerHitAction::HammerHitAction(Match3Game& game, Slot& target)
    : PlayerPowerupAction(game, &target, {PowerupType::Hammer, SFXType::None, target.localPositionOfCenter()}) {}

void HammerHitAction::ActivatePowerup() {
    // Carpet is decided by the same test that CanStrike uses, so a slot accepted only for its
    // carpet gets it.
    targetSlot->OnDestroySlot({.isHavingCarpet = IsLayingCarpet(*targetSlot), .isNeigbourDestroySuspended = true});
    game.show.CreateParticles(PositionType::OnHammerHit, targetSlot->localPositionOfCenter());
    game.Play(SFXType::HammerHit);
}

// The saw starts one column before the board and its way is the width plus one: on a board 9 wide,
// 10 slots from column -1 to column 9, just past the last.
SerratedAction::SerratedAction(Match3Game& game, Slot& target)
    : PlayerPowerupAction(game, &target,
                          {PowerupType::Serrated, SFXType::Serrated,
                           game.LocalPositionOfCenter({-1, target.position.y}), Vec2(game.board->size.x + 1, 0)}) {}

// The same along the column: it starts at row -1, and its way is the height plus one.
SpringAction::SpringAction(Match3Game& game, Slot& target)
    : PlayerPowerupAction(game, &target,
                          {PowerupType::Spring, SFXType::Spring, game.LocalPositionOfCenter({target.position.x, -1}),
                           Vec2(0, game.board->size.y + 1)}) {}

// There is no target here, so Sweep, which reads targetSlot, must not be used by this action.
DiceAction::DiceAction(Match3Game& game)
    : PlayerPowerupAction(game, nullptr, {PowerupType::Dice, SFXType::Dice, Vec2(0)}) {}

void DiceAction::ActivatePowerup() {
    game.board->bubblesBoardComponent->CancelSpread();
    game.RecolorBoard();
}

}  // namespace QzMatch3
