#pragma once
#include <functional>

#include "engine/core/Event.h"
#include "game/match3_classic/model/Chip.h"
#include "game/match3_classic/model/Match3Settings.h"
#include "game/persistence/economy/BoosterConfig.h"

namespace QzMatch3 {

/// The moments at which something flies about on a board.
ENUM(Particles, int, OnDestroyChip, OnDestroyChipRocket, OnDestroyChipDiscoBomb, OnDestroyChipExplosion, OnExplosion,
     OnSeekingMissleExplosion, OnRocketStart, BombCreate, PlacePowerupParticles, BombCombine, MissleHitTarget,
     BoxDestroy, BubblesDestroy, BubblesCreate, BurriedElementBreak, MagicHatCreate, PipeExitParticle,
     PipeEnterParticle, OnHammerHit, OnHammerPowerHit, ChipSwipeHorizontal, ChipTap, GoalComplete)
struct ParticlesRequest {
    Particles type;
    engine::Vec2 place;  // in the board's space
    ChipType chipType = ChipType::Unknown;
    ItemColor itemColor = ItemColor::Unknown;
    int level = 0;
};

/// Something in the air that lies in no slot: half a rocket, a missile, a powerup on its way. It is there as long as a
/// reference to it reads as something.
class FlyingPiece : public engine::Managed {
public:
    FlyingPiece(ChipType kind, engine::Vec2 place) : kind(kind) { transform.localPosition = place; }
    ChipType kind;                 // Unknown is a coin
    engine::Vec2 direction{0, 1};  // where its nose points
    TransformBehaviour transform;
    void RemoveFromGame() { Die(); }
};

/// A bolt between two places.
class LightingBolt : public engine::Managed {
public:
    LightingBolt(engine::Vec2 start, engine::Vec2 end) : start(start), end(end) {}
    engine::Vec2 start, end;
    void RemoveFromGame() { Die(); }
};

class GoalBase;

/// What there is to see of a board beside what lies in its slots. Nobody has to look.
struct BoardShow {
    engine::Event<const ParticlesRequest&> particles;
    engine::Event<engine::Ref<SlotComponent>> leftSlot;  // a piece is on its way out of the game, or to a goal
    engine::Event<engine::Ref<FlyingPiece>> flying;
    engine::Event<engine::Ref<LightingBolt>> bolts;
    engine::Event<Slot&, float, float> lights;  // how bright, and how many seconds until it has faded
    engine::Event<const Match3Settings::CameraShakeSettings&> shakes;
    engine::Event<engine::Vec2, int, ItemColor> points;     // earned there
    engine::Event<PowerupType, engine::Vec2, float> tools;  // the player's powerup strikes there after so many seconds
    std::vector<IntVector2> hinted;                         // cells that a hint points out now
    /// Where the counter of a goal stands, in the board's space; none asks for that of the coins, or of the moves.
    /// While nobody looks, everything flies to the upper edge.
    std::function<engine::Vec2(const GoalBase* goal, bool isMoves)> placeOfCounter;

    void CreateParticles(Particles type, engine::Vec2 place, ChipType chipType = ChipType::Unknown,
                         ItemColor color = ItemColor::Unknown, int level = 0) {
        particles({type, place, chipType, color, level});
    }
    void CreateParticles(Particles type, const Chip& chip) {
        CreateParticles(type, chip.transform.localPosition, chip.chipType, chip.itemColor);
    }
    void AddLight(Slot& slot, float intensity, float duration = 0.5f) { lights(slot, intensity, duration); }
    engine::Ref<FlyingPiece> Fly(ChipType kind, engine::Vec2 place) {
        const auto piece = engine::Make<FlyingPiece>(kind, place);
        flying(piece);
        return piece;
    }
    engine::Ref<LightingBolt> Bolt(engine::Vec2 start, engine::Vec2 end) {
        const auto bolt = engine::Make<LightingBolt>(start, end);
        bolts(bolt);
        return bolt;
    }
};

}  // namespace QzMatch3
