#pragma once
// What covers whole stretches of a board is one shape with one edge, whatever cells it has.
#include "game/match3_classic/views/tiles/BoardSlotsProvider.h"
#include "game/match3_classic/views/tiles/TilesBorderRenderer.h"

namespace QzMatch3 {

/// The cells of a layer that the player takes away for good: slates, snow, the hole of buried elements.
class HiddenElementProvider : public BoardSlotsProvider {
public:
    /// How many were left at the last look.
    int CountColoredSlates() const { return int(std::ranges::count(cells(), true)); }
};

/// Some cells, and the tilemap that draws them. Once none is left, it hides for good.
struct LevelRendererPair {
    std::shared_ptr<HiddenElementProvider> levelProvider;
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
    class HoleProvider;
    class LevelSlotsProvider;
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
    class LevelSlotsProvider;
    std::optional<LevelRendererPair> pair_;
};

/// Bubbles may come back, so their shape never hides.
class BubbleSlotsBorderRenderer : public engine::Component {
    FIELDS(BubbleSlotsBorderRenderer, engine::Component, tilemapRenderer)
public:
    engine::Ref<BorderTilemapRenderer> tilemapRenderer;

    void Render(const Match3Game& game);

private:
    class BubbleSlotsProvider : public BoardSlotsProvider {
        bool IsOccupied(const QzMatch3::Slot& slot) const override;
    };
    BubbleSlotsProvider soapSlotsProvider;
};

class CarpetSpreadBehaviour : public engine::Component {
    FIELDS(CarpetSpreadBehaviour, engine::Component, slotsRenderer)
public:
    engine::Ref<BorderTilemapRenderer> slotsRenderer;

    void RefreshCarpet(const Match3Game& game);

private:
    class RendererTilesSlotsProvider : public BoardSlotsProvider {
        bool IsOccupied(const QzMatch3::Slot& slot) const override;
    };
    RendererTilesSlotsProvider slotsProvider;
};

/// Outlines and floors of some cells, hidden while there are none.
class OutlinedSlotsRenderer : public engine::Component {
    FIELDS(OutlinedSlotsRenderer, engine::Component, borderRenderer, slotsRenderer)
public:
    std::vector<engine::Ref<TilesBorderRenderer>> borderRenderer, slotsRenderer;

protected:
    void Display(BoardSlotsProvider& cells, const Match3Game& game);
};

/// Baskets that rest stand on one tray.
class ChocolateBorderRenderer : public OutlinedSlotsRenderer {
    FIELDS(ChocolateBorderRenderer, OutlinedSlotsRenderer)
public:
    static bool ShouldBeRenderedForChocolate(const Slot& slot);
    void DisplayChocolate(const Match3Game& game) { Display(tilesSlotsProvider, game); }

private:
    class ChocolateTilesSlotsProvider : public BoardSlotsProvider {
        bool IsOccupied(const QzMatch3::Slot& slot) const override { return ShouldBeRenderedForChocolate(slot); }
    };
    ChocolateTilesSlotsProvider tilesSlotsProvider;
};

/// Slates of any thickness as one plain shape.
class ColorSlotsBorderRenderer : public OutlinedSlotsRenderer {
    FIELDS(ColorSlotsBorderRenderer, OutlinedSlotsRenderer)
public:
    static bool ShouldBeRendered(const Slot& slot);
    void DisplayChocolate(const Match3Game& game) { Display(tilesSlotsProvider, game); }

private:
    class ColorSlotsTilesSlotsProvider : public BoardSlotsProvider {
        bool IsOccupied(const QzMatch3::Slot& slot) const override { return ShouldBeRendered(slot); }
    };
    ColorSlotsTilesSlotsProvider tilesSlotsProvider;
};

}  // namespace QzMatch3
