#pragma once
#include <map>

#include "engine/ui/Graphic.h"
#include "engine/ui/Touches.h"
#include "game/shared/math/IntVector2.h"

/// Square cells as large as its rectangle allows, on which editors show their boards: knows where each lies, writes on
/// it, and tells which ones the pointer works on.
class CellGrid : public engine::Graphic, public engine::TouchHandler, public engine::DragHandler {
    FIELDS(CellGrid, engine::Graphic)
public:
    engine::Event<IntVector2, bool> picked;  // pressed, or (true) dragged on to

    void OnTouchDown(const engine::Touch& touch) override;
    void OnDrag(const engine::Touch& touch) override;

    float CellSize() const;
    engine::Vec2 MiddleOf(IntVector2 cell) const;

protected:
    virtual IntVector2 Cells() const = 0;  // columns and rows; nothing is picked while there are none

    void BeginDrawing(engine::DrawList& list, const engine::DrawStyle& style);
    /// `shift` counts cells.
    void DrawText(const std::string& text, IntVector2 cell, engine::Vec2 shift = {0, 0}, engine::Color color = {});

    engine::DrawList* list_ = nullptr;  // while drawing
    engine::DrawStyle style_;

private:
    IntVector2 CellAt(engine::Vec2 windowPosition) const;
    void Pick(bool dragged);

    IntVector2 last_;
    std::map<std::string, engine::TextBlock> texts_;
};
