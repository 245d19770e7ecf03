#pragma once
#include "game/shared/math/IntVector2.h"
#include "game/shared/view/QuadsRenderer.h"

/// Which cells of a grid are filled: what tiles and borders are drawn from.
class RenderSlotsProvider {
public:
    struct Slot {
        IntVector2 position;
        bool isOccupied = false;
        engine::Color tint;

        bool isEmpty() const { return !isOccupied; }
        bool operator==(const Slot&) const = default;
    };
    virtual ~RenderSlotsProvider() = default;

    /// The lower left corner of the cell (0, 0), in the renderer's space.
    virtual engine::Vec2 StartPosition(float) const { return {0, 0}; }
    /// Answers for any place, also beyond the grid: that is empty.
    virtual Slot GetSlot(IntVector2 position) const { return {position}; }
    virtual std::vector<Slot> GetAllSlots() const { return {}; }
    /// A hint of how much room a mesh needs.
    virtual int MaxSlots() const { return 100; }

    bool IsOccupiedSlot(IntVector2 position) const { return GetSlot(position).isOccupied; }
    bool IsEmptySlot(IntVector2 position) const { return !IsOccupiedSlot(position); }
};

ENUM(TilePosition, int, BottomLeft, BottomRight, TopLeft, TopRight)
ENUM(ConditionEnum, int, Full, Empty)  // what a neighbour has to be

/// A sheet of tiles, and when to use which. Each filled cell is drawn as four quarters; a quarter takes the first tile
/// whose conditions on the cells around it hold, so that edges and corners of any shape get their art.
struct BorderTilemap : engine::Asset {
    struct Condition {
        FIELDS(Condition, engine::Record, offset, conditionEnum)
        IntVector2 offset;  // from the cell that is drawn
        ConditionEnum conditionEnum = ConditionEnum::Full;
    };
    /// A part of the sheet, put anywhere. Both begin at their lower left corner.
    struct DrawableRect {
        FIELDS(DrawableRect, engine::Record, localImageRect, uvRect)
        engine::Vec4 localImageRect{0};  // x, y, width, height in cells, from the middle of the one that is drawn
        engine::Vec4 uvRect{0};          // in parts of the sheet
    };
    struct PositionDefinition {
        FIELDS(PositionDefinition, engine::Record, position, conditions, drawableRects)
        TilePosition position = TilePosition::BottomLeft;
        std::vector<Condition> conditions;
        std::vector<DrawableRect> drawableRects;  // instead of the plain quarter
    };
    struct TilePiece {
        FIELDS(TilePiece, engine::Record, positions, rowColumnInTileMap)
        std::vector<PositionDefinition> positions;  // the quarters it can fill
        IntVector2 rowColumnInTileMap;              // x: column, y: row from the bottom

        engine::Rect UvRect(const BorderTilemap& tilemap) const {
            return {rowColumnInTileMap.ToVector2() * tilemap.uvSize, tilemap.uvSize};
        }
    };
    struct SortedTilePiece {
        const TilePiece* tilePiece;
        const PositionDefinition* positionDefinition;
    };

    FIELDS(BorderTilemap, engine::Record, tiles, uvSize, sprite, material, tilesOf)
    std::vector<TilePiece> tiles;  // the first that fits is taken
    engine::Vec2 uvSize{0};        // of one tile, in parts of the sheet
    engine::Ref<engine::Sprite> sprite;
    engine::Ref<engine::Material> material;
    engine::Ref<BorderTilemap> tilesOf;  // a sheet that is laid out like another needs no tiles of its own

    /// The candidates for a quarter, in their order.
    std::vector<SortedTilePiece> SortedTilesForTilePosition(TilePosition position) const;
    static TilePosition TilePositionFromOffset(IntVector2 offset);
};

/// Draws the filled cells of a grid with a tilemap, as one mesh.
class BorderTilemapRenderer : public QuadsRenderer {
    FIELDS(BorderTilemapRenderer, QuadsRenderer, slotSize, tilemap)
public:
    float slotSize = 1;
    engine::Ref<BorderTilemap> tilemap;

    /// Makes the mesh anew.
    void ShowBorder(const RenderSlotsProvider& provider);
};
