#pragma once
#include "game/Match3Core/levels/editor/LevelDraft.h"
#include "game/shared/view/CellGrid.h"

namespace Match3Core {

/// Shows the board of a draft with all that players never see.
class EditorBoard : public CellGrid {
    FIELDS(EditorBoard, CellGrid)
public:
    const LevelDraft* draft = nullptr;
    EditMode mode = EditMode::Pieces;  // its lines and numbers are shown

    void Draw(engine::DrawList& list, const engine::DrawStyle& style) override;

private:
    IntVector2 Cells() const override;
    engine::Vec2 MiddleOf(Pos cell) const { return CellGrid::MiddleOf({cell.x, cell.y}); }

    void DrawWays(const std::vector<Path>& ways);
    void DrawAreas();
    void DrawPiece(int code, Pos cell);
    void DrawText(const std::string& text, Pos cell, engine::Vec2 shift, engine::Color color = {}) {
        CellGrid::DrawText(text, {cell.x, cell.y}, shift, color);
    }
    void DrawSprite(const engine::Sprite& sprite, Pos cell);
};

}  // namespace Match3Core
