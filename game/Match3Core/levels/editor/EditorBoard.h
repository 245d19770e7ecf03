#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/Touches.h"
#include "game/Match3Core/levels/editor/LevelDraft.h"

namespace Match3Core {

/// Shows the board of a draft with all that players never see, and tells which cells the pointer works on.
class EditorBoard : public engine::Graphic, public engine::TouchHandler, public engine::DragHandler {
    FIELDS(EditorBoard, engine::Graphic)
public:
    const LevelDraft* draft = nullptr;
    EditMode mode = EditMode::Pieces;         // its lines and numbers are shown
    engine::Event<Pos, bool> picked;          // pressed, or (true) dragged on to

    void Draw(engine::DrawList& list, const engine::DrawStyle& style) override;
    void OnTouchDown(const engine::Touch& touch) override;
    void OnDrag(const engine::Touch& touch) override;

private:
    float CellSize() const;
    engine::Vec2 MiddleOf(Pos cell) const;  // the middle of a cell
    Pos CellAt(engine::Vec2 windowPosition) const;
    bool IsOnBoard(Pos cell) const;

    void DrawWays(const std::vector<Path>& ways);
    void DrawAreas();
    void DrawPiece(int code, Pos cell);
    void DrawText(const std::string& text, Pos cell, engine::Vec2 shift, engine::Color color = {});
    void DrawSprite(const engine::Sprite& sprite, Pos cell);

    Pos last_;
    engine::DrawList* list_ = nullptr;  // while drawing
    engine::DrawStyle style_;
    std::map<std::string, engine::TextBlock> texts_;
};

}  // namespace Match3Core
