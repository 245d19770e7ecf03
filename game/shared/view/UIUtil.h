#pragma once
#include "engine/core/Object.h"
#include "engine/render/Camera.h"
#include "game/shared/math/Pair.h"

/// Eight colours that are easy to tell apart.
struct ColorProvider {
    engine::Color GetColor(int index) const;
};

/// Measures and moves rectangles of the interface across their parents' borders.
struct UIUtil {
    using Rect = engine::Ref<engine::Object>;

    engine::Vec2 GetWorldDimensions(const engine::Object& rect) const;
    /// The lowest and the highest corner of the box around all of them.
    Pair<engine::Vec2, engine::Vec2> GetAABB(const std::vector<Rect>& rects) const;
    /// Puts a rectangle at a place of another one, counted in its units from its lower left corner.
    void PositionRectInsideRect(const engine::Object& constrainRect, engine::Object& rect, engine::Vec2 position) const;

    // --- the game itself calls none of these ---
    void RestrictRectTransform(engine::Object& rect, const engine::Object& constrainRect) const;
    /// Spans a rectangle over what a camera sees.
    void AnchorRectInsideScreen(engine::Object& rect, const engine::Camera& camera) const;
};
