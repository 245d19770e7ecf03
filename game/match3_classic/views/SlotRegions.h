#pragma once
#include "engine/core/Object.h"
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/views/BoardBrush.h"
#include "game/shared/view/BorderTilemap.h"

namespace QzMatch3 {

/// What covers whole stretches of a board is one shape with one edge, whatever cells it has: carpet, slates, snow,
/// bubbles, and the cells that a hint points out.
class SlotRegions {
public:
    void Show(Match3Game& game, engine::Object& view);
    /// Draws those anew whose cells have changed.
    void Update(const Match3Game& game);
    void Draw(const BoardBrush& brush) const;

private:
    struct Region {
        int order;
        bool (*holds)(const Slot& slot);
        engine::Ref<BorderTilemapRenderer>
            renderer;             // hidden: the view draws what it has made, each at its place in the order
        std::vector<bool> cells;  // as the board's
    };
    std::vector<Region> regions_;
    engine::Ref<BorderTilemapRenderer> hint_;
    std::vector<bool> now_;
};

}  // namespace QzMatch3
