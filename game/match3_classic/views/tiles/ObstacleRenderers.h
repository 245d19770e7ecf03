#pragma once
#include "game/match3_classic/views/tiles/BoardSlotsProvider.h"
#include "game/match3_classic/views/tiles/TilesBorderRenderer.h"

// What covers whole stretches of a board is one shape with one edge, whatever cells it has.
namespace QzMatch3 {

/// Some cells, and the tilemap that draws them. Once none is left, it hides for good.
struct LevelRendererPair {
    BoardSlotsProvider levelProvider;
    engine::Ref<BorderTilemapRenderer> renderer;
    bool isHidden = false;

    void Render(const Match3Game& game);
};

/// The hole in which buried elements lie, and two layers of slates.
class HiddenElementBorderRenderer : public engine::Component {
    FIELDS(HiddenElementBorderRenderer, engine::Component, holeRenderer, level1Renderer, level2Renderer, useHole)
public:
    engine::Ref<BorderTilemapRenderer> holeRenderer, level1Renderer, level2Renderer;
    bool useHole = false;

    void Render(const Match3Game& game);

private:
    std::vector<LevelRendererPair> levelRendererPairs;
};

/// The same cells, as the floor of a box of bubbles.
class BubblesBoxFloorRenderer : public HiddenElementBorderRenderer {
    FIELDS(BubblesBoxFloorRenderer, HiddenElementBorderRenderer)
};

class SnowCoverBorderRenderer : public engine::Component {
    FIELDS(SnowCoverBorderRenderer, engine::Component, levelRenderer)
public:
    engine::Ref<BorderTilemapRenderer> levelRenderer;

    void Render(const Match3Game& game);

private:
    std::optional<LevelRendererPair> pair_;
};

/// Bubbles may come back, so their shape never hides.
class BubbleSlotsBorderRenderer : public engine::Component {
    FIELDS(BubbleSlotsBorderRenderer, engine::Component, tilemapRenderer)
public:
    BubbleSlotsBorderRenderer();
    engine::Ref<BorderTilemapRenderer> tilemapRenderer;

    void Render(const Match3Game& game);

private:
    BoardSlotsProvider soapSlotsProvider;
};

class CarpetSpreadBehaviour : public engine::Component {
    FIELDS(CarpetSpreadBehaviour, engine::Component, slotsRenderer)
public:
    CarpetSpreadBehaviour();
    engine::Ref<BorderTilemapRenderer> slotsRenderer;

    void RefreshCarpet(const Match3Game& game);

private:
    BoardSlotsProvider slotsProvider;
};

/// Outlines and floors of some cells, hidden while there are none.
class OutlinedSlotsRenderer : public engine::Component {
    FIELDS(OutlinedSlotsRenderer, engine::Component, borderRenderer, slotsRenderer)
public:
    std::vector<engine::Ref<TilesBorderRenderer>> borderRenderer, slotsRenderer;

    void DisplayChocolate(const Match3Game& game);

protected:
    explicit OutlinedSlotsRenderer(bool (*shouldBeRendered)(const Slot&))
        : tilesSlotsProvider(BoardSlotsProvider::OfSlots(shouldBeRendered)) {}

private:
    BoardSlotsProvider tilesSlotsProvider;
};

/// Baskets that rest stand on one tray.
class ChocolateBorderRenderer : public OutlinedSlotsRenderer {
    FIELDS(ChocolateBorderRenderer, OutlinedSlotsRenderer)
public:
    ChocolateBorderRenderer() : OutlinedSlotsRenderer(&ShouldBeRenderedForChocolate) {}
    static bool ShouldBeRenderedForChocolate(const Slot& slot);
};

/// Slates of any thickness as one plain shape.
class ColorSlotsBorderRenderer : public OutlinedSlotsRenderer {
    FIELDS(ColorSlotsBorderRenderer, OutlinedSlotsRenderer)
public:
    ColorSlotsBorderRenderer() : OutlinedSlotsRenderer(&ShouldBeRendered) {}
    static bool ShouldBeRendered(const Slot& slot);
};

}  // namespace QzMatch3
