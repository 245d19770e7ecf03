#pragma once
#include "game/match3_classic/game/BoardShow.h"

namespace QzMatch3 {

class Match3Game;
class PowerupAnimationBehaviour;
class RocketPieceBehaviour;

/// Makes what a board shows beside the pieces in its slots. It is there until it is removed from the game.
namespace PieceFactories {
using Flying = engine::Ref<FlyingPiece>;
Flying CreatePieceTypeBehaviour(Match3Game& game, ChipType chipType, engine::Vec2 place);  // a powerup, upright
Flying CreateGrowingElementPieceBehaviour(Match3Game& game, engine::Vec2 place);
Flying CreateMonsterElementBehaviour(Match3Game& game, engine::Vec2 place, ItemColor itemColor);
/// Hovers over a chip that a disco ball has chosen, and shows what that will become.
Flying CreateFlyingSaucer(Match3Game& game, engine::Vec2 place, ChipType chipType, ItemColor itemColor);
Flying CreateBurriedElement(Match3Game& game, engine::Vec2 place);
Flying CreateCoin(Match3Game& game, engine::Vec2 place);
Flying CreatePointsDisplay(Match3Game& game, engine::Vec2 place);  // none while nobody looks
RocketPieceBehaviour CreateRocketPiece(Match3Game& game, engine::Vec2 place, IntVector2 direction);
engine::Ref<LightingBolt> CreateLightingBoltChip(Match3Game& game);
engine::Ref<LightingBolt> CreateLightingBoltPowerup(Match3Game& game);
// The player's tools at work; none while nobody looks.
engine::Ref<PowerupAnimationBehaviour> CreateHammerAnimationBehaviour(Match3Game& game);
engine::Ref<PowerupAnimationBehaviour> CreateSerratedAnimationBehaviour(Match3Game& game);
engine::Ref<PowerupAnimationBehaviour> CreateSpringAnimationBehaviour(Match3Game& game);
engine::Ref<PowerupAnimationBehaviour> CreateDiceAnimationBehaviour(Match3Game& game);

// --- the game itself calls none of these ---
Flying CreateCarpetSpread(Match3Game& game, engine::Vec2 place);
Flying CreateChipFeather(Match3Game& game, const Slot& slot, ItemColor itemColor);
engine::Ref<LightingBolt> CreateLightingBolt(Match3Game& game);
}  // namespace PieceFactories

}  // namespace QzMatch3
