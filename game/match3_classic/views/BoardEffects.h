#pragma once
#include "engine/core/Object.h"
#include "game/match3_classic/game/BoardShow.h"

namespace QzMatch3 {

/// Which effect shows a moment, "config/ClassicEffects.json". The first entry that fits is taken.
struct Match3Particles : engine::Asset {
    struct PieceCreatorPool {
        FIELDS(PieceCreatorPool, engine::Record, type, chipTypeList, levelList, effect, size, shards, tint)
        PositionType type{};
        std::vector<ChipType> chipTypeList;  // none: for all
        std::vector<int> levelList;
        std::string effect;  // a layout below effects/
        float size = 1;
        engine::Ref<engine::Sprite> shards;  // none: those of the piece's colour
        engine::Color tint;
    };
    FIELDS(Match3Particles, engine::Record, pools)
    std::vector<PieceCreatorPool> pools;

    const PieceCreatorPool* GetPool(const ParticlesRequest& request) const;
};

/// What comes and goes on a board by itself. Each makes an object below the board's, which ends with what it shows.
namespace BoardEffects {
engine::Ref<engine::Object> ShowParticles(engine::Object& board, const ParticlesRequest& request);
void ShowPoints(engine::Object& board, engine::Vec2 place, int count, ItemColor color, int sortingOrder);
/// The player's powerup strikes there after that many seconds.
void ShowTool(engine::Object& board, engine::Vec2 boardSize, PowerupType tool, engine::Vec2 place, float timeOfHit);
}  // namespace BoardEffects

}  // namespace QzMatch3
