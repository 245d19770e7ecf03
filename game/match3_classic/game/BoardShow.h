#pragma once
#include <functional>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "game/match3_classic/game/PieceType.h"
#include "game/match3_classic/input/LightingBolt.h"
#include "game/match3_classic/model/Chip.h"
#include "game/match3_classic/model/Match3Settings.h"
#include "game/persistence/economy/BoosterConfig.h"

namespace QzMatch3 {

/// The moments at which something flies about on a board.
ENUM(PositionType, int, OnDestroyChip, OnExplosion, OnSeekingMissleExplosion, BoxDestroy, OnRocketStart, MagicHatCreate,
     PipeExitParticle, PipeEnterParticle, OnHammerHit, OnHammerPowerHit, BombCombine, ChipSwipeHorizontal,
     ChipSwipeVertical, MissleHitTarget, OnDestroyChipDiscoBomb, OnDestroyChipLightStart, OnDestroyChipPowerupCreate,
     BombCreate, BubblesDestroy, BubblesCreate, OnUIGoalCollected, BurriedElementBreak, PlacePowerupParticles,
     OnDestroyChipCollect, OnDestroyChipExplosion, OnDestroyChipRocket, BurriedElementTravelParticle, ChipTap,
     GoalComplete)
struct ParticlesRequest {
    PositionType type;
    engine::Vec2 place;  // in the board's space
    ChipType chipType = ChipType::Unknown;
    ItemColor itemColor = ItemColor::Unknown;
    int level = 0;
    float rotation = 0;                // degrees
    engine::Ref<engine::Object> made;  // the view's answer
};

/// Something in the air that lies in no slot: half a rocket, a missile, a powerup on its way. It is there as long as a
/// reference to it reads as something, and somebody holds one.
class FlyingPiece : public engine::Managed {
public:
    FlyingPiece(PieceType pieceType, engine::Vec2 place, ChipType kind, ItemColor itemColor)
        : pieceType(pieceType), kind(kind), itemColor(itemColor) {
        transform.localPosition = place;
    }
    const PieceType pieceType;
    ChipType kind;
    ItemColor itemColor;
    engine::Vec2 direction{0};  // where its nose points; a powerup with one draws a trail
    bool hasBody = true;        // else only that trail is left
    TransformBehaviour transform;
    void RemoveFromGame() { Die(); }
};

class GoalBase;

/// What there is to see of a board beside what lies in its slots. Nobody has to look.
struct BoardShow {
    engine::Event<ParticlesRequest&> particles;
    engine::Event<engine::Ref<SlotComponent>> leftSlot;  // a piece is on its way out of the game, or to a goal
    engine::Event<engine::Ref<FlyingPiece>> flying;
    engine::Event<engine::Ref<LightingBolt>> bolts;
    engine::Event<const Match3Settings::CameraShakeSettings&> shakes;
    bool hasBounce = true;           // chips sway as they move
    std::vector<IntVector2> hinted;  // cells that a hint points out now

    // Each answers the effect's object, which ends by itself; none while nobody looks.
    engine::Ref<engine::Object> CreateParticles(ParticlesRequest request) {
        particles(request);
        return request.made;
    }
    engine::Ref<engine::Object> CreateParticles(PositionType type, engine::Vec2 place,
                                                ChipType chipType = ChipType::Unknown,
                                                ItemColor color = ItemColor::Unknown, int level = 0) {
        return CreateParticles({type, place, chipType, color, level});
    }
    engine::Ref<engine::Object> CreateParticles(PositionType type, const Chip& chip) {
        return CreateParticles(type, chip.transform.localPosition, chip.chipType, chip.itemColor);
    }
    engine::Ref<FlyingPiece> Fly(PieceType pieceType, engine::Vec2 place, ChipType kind = ChipType::Unknown,
                                 ItemColor color = ItemColor::Unknown) {
        const auto piece = engine::Make<FlyingPiece>(pieceType, place, kind, color);
        flying(piece);
        return piece;
    }
    /// It is seen from its Init on.
    engine::Ref<LightingBolt> Bolt(LightingBolt::Kind kind) {
        const auto bolt = engine::Make<LightingBolt>(kind);
        bolts(bolt);
        return bolt;
    }
};

}  // namespace QzMatch3
