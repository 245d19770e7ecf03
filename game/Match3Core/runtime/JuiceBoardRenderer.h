#pragma once
#include "game/Match3Core/runtime/Board.h"
#include "game/shared/view/BorderTilemap.h"

namespace Match3Core {

/// The juice on a board's floor: one puddle, however many cells it has.
class JuiceBoardRenderer : public BorderTilemapRenderer {
    FIELDS(JuiceBoardRenderer, BorderTilemapRenderer)
public:
    void Show(Board& board);
    /// Once a frame: it spreads and shrinks with the juice.
    void Render();

private:
    class JuiceSlotsProvider : public RenderSlotsProvider {
    public:
        Board* board = nullptr;

        void Init(Board& shown) { board = &shown; }
        static bool IsOccupied(const Cell& cell) { return cell.isShown && cell.HaveJuice(); }
        int MaxSlots() const override { return board->MaxRow * board->MaxCol; }

        engine::Vec2 StartPosition(float size) const override;
        Slot GetSlot(IntVector2 position) const override;
        std::vector<Slot> GetAllSlots() const override { return allSlots; }
        /// Looks at the board again; false when it is as before.
        bool Refresh();

    private:
        std::vector<Slot> allSlots, before_;
    };
    JuiceSlotsProvider juiceSlotsProvider;
};

}  // namespace Match3Core
