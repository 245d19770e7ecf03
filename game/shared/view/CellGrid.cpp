/*
 * Lays out square cells centred in the object's rectangle, converts between cells and places, and
 * writes text on them. A press stores its cell in last_, and a drag walks last_ on from there to
 * the pointer, reporting through `picked`. DrawText relies on the list and style that BeginDrawing
 * has stored before.
 */
#include "game/shared/view/CellGrid.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/Graphics.h"
#include "engine/ui/Interface.h"

using engine::Vec2;

constexpr float largestCell = 104;

float CellGrid::CellSize() const {
    const Vec2 each = Size() / Cells().ToVector2();
    return std::min({largestCell, each.x, each.y});
}

// Of 4 columns, column 0 lies 0 - 1.5 cells from the centre and column 3 lies 1.5.
Vec2 CellGrid::MiddleOf(IntVector2 cell) const {
    return LocalRect().Center() + CellSize() * (cell.ToVector2() - (Cells().ToVector2() - 1.f) / 2.f);
}

// --- the pointer ---

IntVector2 CellGrid::CellAt(Vec2 windowPosition) const {
    const Vec2 at =
        glm::round((engine::Interface::ToLocal(GetObject(), windowPosition) - MiddleOf({0, 0})) / CellSize());
    return {int(at.x), int(at.y)};
}

// last_ may lie beyond the board: such places are not reported, but a drag can pass through them
// and come back.
void CellGrid::Pick(bool dragged) {
    const IntVector2 cells = Cells();
    if (last_.x >= 0 && last_.y >= 0 && last_.x < cells.x && last_.y < cells.y) picked(last_, dragged);
}

void CellGrid::OnTouchDown(const engine::Touch& touch) {
    if (Cells() == IntVector2::zero) return;
    last_ = CellAt(touch.position);
    Pick(false);
}

void CellGrid::OnDrag(const engine::Touch& touch) {
    if (Cells() == IntVector2::zero) return;
    const IntVector2 to = CellAt(touch.position);
    // From (0, 0) to (2, 1) this picks (1, 0), (2, 0) and (2, 1): the longer way goes first, and x
    // on a tie.
    while (last_ != to) {  // a quick hand leaves no cell out
        if (std::abs(to.x - last_.x) >= std::abs(to.y - last_.y))
            last_.x += to.x > last_.x ? 1 : -1;
        else
            last_.y += to.y > last_.y ? 1 : -1;
        Pick(true);
    }
}

// --- the picture ---

void CellGrid::BeginDrawing(engine::DrawList& list, const engine::DrawStyle& style) {
    list_ = &list;
    style_ = style;
}

void CellGrid::DrawText(const std::string& text, IntVector2 cell, Vec2 shift, engine::Color color) {
    const float size = CellSize();
    engine::TextStyle look;
    look.size = size * 0.28f;
    look.color = color;
    look.outline = 0.12f;
    look.outlineColor = {0.1f, 0.06f, 0.15f, 1};
    look.minSize = 8;
    engine::TextBlock& block = texts_[text];
    block.Set(engine::Graphics::Current().fonts, text, look, {size, size});
    list_->Add(block, glm::translate(GetObject().World(), engine::Vec3(MiddleOf(cell) + size * (shift - 0.5f), 0)),
               style_);
}
