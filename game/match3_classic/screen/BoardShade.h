#pragma once
#include "engine/render/Drawable.h"
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

/// Darkens a board except for some of its slots.
class BoardShade : public engine::Drawable {
    FIELDS(BoardShade, engine::Drawable)
public:
    void Show(engine::Ref<Match3Game> game, std::vector<IntVector2> lit);
    void Draw(engine::DrawList& list) override;

private:
    engine::Ref<Match3Game> game_;
    std::vector<IntVector2> lit_;
};

}  // namespace QzMatch3
