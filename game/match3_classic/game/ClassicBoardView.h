#pragma once
#include <map>

#include "engine/render/Drawable.h"
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

/// Which sprite shows a piece, "config/ClassicLooks.json": by its kind, then by its colour or its number of layers.
struct ClassicLooks : engine::Asset {
    FIELDS(ClassicLooks, engine::Record, colors, layers, kinds)
    std::map<std::string, std::string> colors;              // of plain chips
    std::map<std::string, std::vector<std::string>> layers;  // the thinnest first
    std::map<std::string, std::string> kinds;

    const std::string& SpriteOf(const PieceLook& look) const;
};

/// Draws a classic board as it is; a piece that has left the game is not drawn any more. Its object stands in the middle
/// of the board.
class ClassicBoardView : public engine::Drawable {
    FIELDS(ClassicBoardView, engine::Drawable)
public:
    /// What lies on what, counted from `sortingOrder`.
    enum Order { Ground = 0, Pieces = 10, Walls = 60, Flying = 100 };

    void Show(engine::Ref<Match3Game> game);
    const engine::Ref<Match3Game>& Game() const { return game_; }
    /// Where a finger is, in the board's space.
    engine::Vec2 LocalMatch3Pos(engine::Vec3 world) const { return engine::Vec2(GetObject().ToLocal(world)); }

    void Draw(engine::DrawList& list) override;

private:
    void DrawPiece(engine::DrawList& list, const std::string& sprite, const TransformBehaviour& transform, float angle, int order);
    void DrawFrame(engine::DrawList& list);
    void DrawBolts(engine::DrawList& list);
    void ShowParticles(const ParticlesRequest& request);
    void ShowTool(PowerupType tool, engine::Vec2 place, float timeOfHit);
    void ShowPoints(engine::Vec2 place, int count, ItemColor color);

    engine::Ref<Match3Game> game_;
    engine::RecycledList<engine::Ref<SlotComponent>> leaving_;
    engine::RecycledList<engine::Ref<FlyingPiece>> flying_;
    engine::RecycledList<engine::Ref<LightingBolt>> bolts_;
};

}  // namespace QzMatch3
