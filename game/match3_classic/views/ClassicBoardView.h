#pragma once
#include "engine/render/Drawable.h"
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/views/Monsters.h"
#include "game/match3_classic/views/SlotLights.h"
#include "game/match3_classic/views/SlotRegions.h"
#include "game/match3_classic/views/SquareCloth.h"
#include "game/match3_classic/views/Transports.h"

namespace QzMatch3 {

/// Draws a classic board as it is; a piece that has left the game is not drawn any more. Its object stands in the
/// middle of the board.
class ClassicBoardView : public engine::Drawable {
    FIELDS(ClassicBoardView, engine::Drawable)
public:
    void Show(engine::Ref<Match3Game> game);
    const engine::Ref<Match3Game>& Game() const { return game_; }
    /// Where a finger is, in the board's space.
    engine::Vec2 LocalMatch3Pos(engine::Vec3 world) const { return engine::Vec2(GetObject().ToLocal(world)); }

    /// The board's way in from beyond the window, and out again once it is won.
    void StartInAnimation();
    void StartWinScreenBoardAnimation();

    void Update() override;
    void Draw(engine::DrawList& list) override;

private:
    struct Part {
        engine::Ref<engine::Sprite> sprite;
        engine::Vec2 place;
        int order;
        float scale = 1;
    };
    void BuildFloor();
    void AddGeneratorSigns(const Slot& slot);
    void DrawSlot(const BoardBrush& brush, const Slot& slot);
    void DrawPiece(const BoardBrush& brush, const SlotComponent& piece, int order);
    void DrawPicture(const BoardBrush& brush, const engine::Sprite& sprite, const TransformBehaviour& transform,
                     int order, float angle = 0, engine::ClipId clip = 0);
    void DrawDetails(const BoardBrush& brush, const SlotComponent& piece, int order);
    void DrawFlying(const BoardBrush& brush);
    void DrawBolts(const BoardBrush& brush);

    engine::Ref<Match3Game> game_;
    std::vector<Part> floor_;  // what never changes
    SlotRegions regions_;
    Transports transports_;
    Monsters monsters_;
    Cloths cloths_;
    float sinceDrawn_ = 0;
    engine::RecycledList<engine::Ref<SlotComponent>> leaving_;
    engine::RecycledList<engine::Ref<FlyingPiece>> flying_;
    engine::RecycledList<engine::Ref<LightingBolt>> bolts_;
    engine::Mesh mesh_;
};

}  // namespace QzMatch3
