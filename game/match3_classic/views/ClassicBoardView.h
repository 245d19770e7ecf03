#pragma once
#include "engine/render/Drawable.h"
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

class BoardParts;

/// Shows a classic board as it is. Its object stands in the middle of the board, and a slot is one of its units wide.
class ClassicBoardView : public engine::Drawable {
    FIELDS(ClassicBoardView, engine::Drawable)
public:
    void Show(engine::Ref<Match3Game> game);
    const engine::Ref<Match3Game>& Game() const { return game_; }
    /// Where a finger is, in the board's space.
    engine::Vec2 LocalMatch3Pos(engine::Vec3 world) const { return engine::Vec2(GetObject().ToLocal(world)); }

    void LateUpdate() override;
    void OnDestroy() override;
    void Draw(engine::DrawList& list) override;

    // --- the game itself calls none of these ---
    const engine::Ref<BoardParts>& Parts() const { return parts_; }

private:
    engine::Ref<Match3Game> game_;
    engine::Ref<BoardParts> parts_;
};

}  // namespace QzMatch3
