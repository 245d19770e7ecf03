// What a board shows beside the pieces in its slots.
#include "engine/core/World.h"
#include "game/match3_classic/actions/FlyingViews.h"
#include "game/match3_classic/input/PlayerInput.h"
#include "game/match3_classic/input/PowerupAnimations.h"

namespace QzMatch3 {

using engine::Ref;
using engine::Vec2;

Ref<FlyingPiece> Match3Game::CreatePieceTypeBehaviour(ChipType chipType, Vec2 place) {
    if (!IsPowerup(chipType)) engine::Log::Error("NO POOL FOR {}", engine::NameOf(chipType));
    return show.Fly(PieceType::PowerupChip, place, chipType);
}

Ref<FlyingPiece> Match3Game::CreateGrowingElementPieceBehaviour(Vec2 place) {
    return show.Fly(PieceType::Chip, place, ChipType::GrowingElementPiece);
}

Ref<FlyingPiece> Match3Game::CreateMonsterElementBehaviour(Vec2 place, ItemColor itemColor) {
    return show.Fly(PieceType::MonsterElement, place, ChipType::MonsterBlocker, itemColor);
}

Ref<FlyingPiece> Match3Game::CreateFlyingSaucer(Vec2 place, ChipType chipType, ItemColor itemColor) {
    return show.Fly(PieceType::FlyingSaucer, place, chipType, itemColor);
}

Ref<FlyingPiece> Match3Game::CreateCarpetSpread(Vec2 place) {
    return show.Fly(PieceType::CarpetSpread, place, ChipType::Carpet);
}

Ref<FlyingPiece> Match3Game::CreateBurriedElement(Vec2 place) {
    return show.Fly(PieceType::BurriedBunny, place, ChipType::BurriedElement);
}

Ref<FlyingPiece> Match3Game::CreateChipFeather(const Slot& slot, ItemColor itemColor) {
    return show.Fly(PieceType::ChipFeather, slot.localPositionOfCenter(), ChipType::Chip, itemColor);
}

Ref<FlyingPiece> Match3Game::CreateCoin(Vec2 place) { return show.Fly(PieceType::Coin, place); }

Ref<FlyingPiece> Match3Game::CreatePointsDisplay(Vec2 place) {
    if (!isHudEnabled()) return {};
    if (!initParams.isSeasonGame) return show.Fly(PieceType::PointsDisplay, place);
    // A duel counts its points unseen.
    return engine::Make<FlyingPiece>(PieceType::PointsDisplay, place, ChipType::Unknown, ItemColor::Unknown);
}

RocketPieceBehaviour Match3Game::CreateRocketPiece(Vec2 place, IntVector2 direction) {
    RocketPieceBehaviour piece(*this, show.Fly(PieceType::RocketPiece, place, RocketAlong(direction)));
    piece.SetDirection(direction.ToVector2());
    return piece;
}

Ref<LightingBolt> Match3Game::CreateLightingBoltChip() { return show.Bolt(LightingBolt::Kind::Chip); }
Ref<LightingBolt> Match3Game::CreateLightingBoltPowerup() { return show.Bolt(LightingBolt::Kind::Powerup); }

// --- the player's tools ---

namespace {
Ref<PowerupAnimationBehaviour> CreateTool(const Match3Game& game, const std::string& layout) {
    if (!game.isHudEnabled() || !game.input) return {};
    const Ref<engine::Object> object = engine::MakeFromLayout(layout, game.input->match3ParentTransform.Get());
    const auto tool = object ? object->Get<PowerupAnimationBehaviour>() : nullptr;
    if (tool) tool->Init();
    return tool;
}
}  // namespace

Ref<PowerupAnimationBehaviour> Match3Game::CreateHammerAnimationBehaviour() {
    return CreateTool(*this, "effects/tools/Hammer");
}
Ref<PowerupAnimationBehaviour> Match3Game::CreateSerratedAnimationBehaviour() {
    return CreateTool(*this, "effects/tools/Serrated");
}
Ref<PowerupAnimationBehaviour> Match3Game::CreateSpringAnimationBehaviour() {
    return CreateTool(*this, "effects/tools/Spring");
}
Ref<PowerupAnimationBehaviour> Match3Game::CreateDiceAnimationBehaviour() {
    return CreateTool(*this, "effects/tools/Dice");
}

}  // namespace QzMatch3
