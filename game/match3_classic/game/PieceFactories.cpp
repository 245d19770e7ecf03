/*
 * Gives the rest of the game one place to ask for what moves over a board. Most functions only
 * choose the piece type, kind and colour and pass them to the game's show, which makes the piece
 * or bolt. The player's tools come from layouts instead and are placed under a transform of the
 * input. Points and tools depend on whether the HUD is enabled, so their callers must be ready for
 * an empty reference.
 */
#include "game/match3_classic/game/PieceFactories.h"

#include "engine/core/World.h"
#include "game/match3_classic/actions/FlyingViews.h"
#include "game/match3_classic/input/PlayerInput.h"
#include "game/match3_classic/input/PowerupAnimations.h"

namespace QzMatch3 {

using engine::Ref;
using engine::Vec2;

Ref<FlyingPiece> PieceFactories::CreatePieceTypeBehaviour(Match3Game& game, ChipType chipType, Vec2 place) {
    // A kind that is no powerup is only logged; the call goes on and asks for a PowerupChip view
    // all the same.
    if (!IsPowerup(chipType)) engine::Log::Error("NO POOL FOR {}", engine::NameOf(chipType));
    return game.show.Fly(PieceType::PowerupChip, place, chipType);
}

Ref<FlyingPiece> PieceFactories::CreateGrowingElementPieceBehaviour(Match3Game& game, Vec2 place) {
    return game.show.Fly(PieceType::Chip, place, ChipType::GrowingElementPiece);
}

Ref<FlyingPiece> PieceFactories::CreateMonsterElementBehaviour(Match3Game& game, Vec2 place, ItemColor itemColor) {
    return game.show.Fly(PieceType::MonsterElement, place, ChipType::MonsterBlocker, itemColor);
}

Ref<FlyingPiece> PieceFactories::CreateFlyingSaucer(Match3Game& game, Vec2 place, ChipType chipType,
                                                    ItemColor itemColor) {
    return game.show.Fly(PieceType::FlyingSaucer, place, chipType, itemColor);
}

Ref<FlyingPiece> PieceFactories::CreateCarpetSpread(Match3Game& game, Vec2 place) {
    return game.show.Fly(PieceType::CarpetSpread, place, ChipType::Carpet);
}

Ref<FlyingPiece> PieceFactories::CreateBurriedElement(Match3Game& game, Vec2 place) {
    return game.show.Fly(PieceType::BurriedBunny, place, ChipType::BurriedElement);
}

// Takes its place from the centre of the slot, where the other pieces are given theirs by the
// caller.
Ref<FlyingPiece> PieceFactories::CreateChipFeather(Match3Game& game, const Slot& slot, ItemColor itemColor) {
    return game.show.Fly(PieceType::ChipFeather, slot.localPositionOfCenter(), ChipType::Chip, itemColor);
}

Ref<FlyingPiece> PieceFactories::CreateCoin(Match3Game& game, Vec2 place) {
    return game.show.Fly(PieceType::Coin, place);
}

Ref<FlyingPiece> PieceFactories::CreatePointsDisplay(Match3Game& game, Vec2 place) {
    // There are three outcomes: nothing without a HUD, a piece from the show in an ordinary game,
    // and in a season game a piece made directly, without asking the show.
    if (!game.isHudEnabled()) return {};
    if (!game.initParams.isSeasonGame) return game.show.Fly(PieceType::PointsDisplay, place);
    // A duel counts its points unseen.
    return engine::Make<FlyingPiece>(PieceType::PointsDisplay, place, ChipType::Unknown, ItemColor::Unknown);
}

RocketPieceBehaviour PieceFactories::CreateRocketPiece(Match3Game& game, Vec2 place, IntVector2 direction) {
    // The direction is used twice: RocketAlong picks the kind of rocket to show, and SetDirection
    // gives the behaviour its vector.
    RocketPieceBehaviour piece(game, game.show.Fly(PieceType::RocketPiece, place, RocketAlong(direction)));
    piece.SetDirection(direction.ToVector2());
    return piece;
}

Ref<LightingBolt> PieceFactories::CreateLightingBolt(Match3Game& game) {
    return game.show.Bolt(LightingBolt::Kind::Plain);
}
Ref<LightingBolt> PieceFactories::CreateLightingBoltChip(Match3Game& game) {
    return game.show.Bolt(LightingBolt::Kind::Chip);
}
Ref<LightingBolt> PieceFactories::CreateLightingBoltPowerup(Match3Game& game) {
    return game.show.Bolt(LightingBolt::Kind::Powerup);
}

// --- the player's tools ---

namespace {
// Empty when the HUD is off, the game has no input, the layout gives no object, or that object has
// no PowerupAnimationBehaviour.
Ref<PowerupAnimationBehaviour> CreateTool(const Match3Game& game, const std::string& layout) {
    if (!game.isHudEnabled() || !game.input) return {};
    const Ref<engine::Object> object = engine::MakeFromLayout(layout, game.input->match3ParentTransform.Get());
    const auto tool = object ? object->Get<PowerupAnimationBehaviour>() : nullptr;
    // Init runs here, so a caller gets the tool already initialised and need not do it again.
    if (tool) tool->Init();
    return tool;
}
}  // namespace

Ref<PowerupAnimationBehaviour> PieceFactories::CreateHammerAnimationBehaviour(Match3Game& game) {
    return CreateTool(game, "effects/tools/Hammer");
}
Ref<PowerupAnimationBehaviour> PieceFactories::CreateSerratedAnimationBehaviour(Match3Game& game) {
    return CreateTool(game, "effects/tools/Serrated");
}
Ref<PowerupAnimationBehaviour> PieceFactories::CreateSpringAnimationBehaviour(Match3Game& game) {
    return CreateTool(game, "effects/tools/Spring");
}
Ref<PowerupAnimationBehaviour> PieceFactories::CreateDiceAnimationBehaviour(Match3Game& game) {
    return CreateTool(game, "effects/tools/Dice");
}

}  // namespace QzMatch3
