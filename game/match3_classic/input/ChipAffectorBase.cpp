/*
 * Holds what the affectors of a move's preview share: locks, bolts and the ripple's formula.
 * AddBolt fills the list of bolts, which they leave through ExportBolts, for whoever carries them
 * on, or through Clear, which takes them out of the game.
 */
#include "game/match3_classic/input/ChipAffectorBase.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/game/PieceFactories.h"
#include "game/match3_classic/input/AffectorSettings.h"

namespace QzMatch3 {

using engine::Vec2;

void ChipAffectorBase::Clear() {
    lockContainer.UnlockAll();
    DiscoBallAffector::RemoveFromGame(bolts);
    bolts.clear();
}

LightingBolt& ChipAffectorBase::AddBolt(LightingBolt::Kind kind, Slot& from, Slot& to) {
    Match3Game& game = from.game;
    const bool isOfChips = kind == LightingBolt::Kind::Chip;
    LightingBolt& bolt = *bolts.emplace_back(isOfChips ? PieceFactories::CreateLightingBoltChip(game)
                                                       : PieceFactories::CreateLightingBoltPowerup(game));
    bolt.Init(from, to);
    return bolt;
}

void ChipAffectorBase::ExportBolts(InputAffectorExport& inputAffector, Slot* originSlot) {
    // The exchange leaves the list empty, so a later Clear can't remove bolts that were handed on.
    // Without an origin they stay here and end with Clear.
    if (originSlot) inputAffector.affectorExports.push_back({originSlot, std::exchange(bolts, {})});
}

Vec2 ChipAffectorBase::Direction(Vec2 way) { return glm::length(way) > 1e-5f ? glm::normalize(way) : Vec2(0); }

Vec2 ChipAffectorBase::Ripple(Vec2 way, float angle, float phaseOffsetMult, float amplitude) {
    // The phase grows with the squared distance, so the push differs from ring to ring; its length
    // never exceeds the amplitude.
    return Direction(way) * (amplitude * std::sin(glm::degrees(glm::dot(way, way) * phaseOffsetMult + angle)));
}

void ChipAffectorBase::Calm(Slot& slot) {
    slot.offsetPosition = {0, 0};
    slot.offsetScale = {1, 1};
}

}  // namespace QzMatch3
