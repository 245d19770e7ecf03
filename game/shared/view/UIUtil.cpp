/*
 * Provides colours by index, and measures and places interface rectangles by way of their corners
 * in the world, so that rectangles with different parents and scales can be compared.
 */
#include "game/shared/view/UIUtil.h"

using namespace engine;

Color ColorProvider::GetColor(int index) const {
    static constexpr Color colors[]{
        {1, 0, 0, 1},          {0, 1, 0, 1}, {0, 0, 1, 1}, {0, 1, 1, 1},
        {0.5f, 0.5f, 0.5f, 1}, {1, 0, 1, 1}, {1, 1, 1, 1}, {1, 0.92156863f, 0.015686275f, 1}};
    // Negative indices count as 0 and those from 8 on start over: 9 gives the colour at 1.
    return colors[std::max(index, 0) % 8];
}

namespace {

// Two opposite corners are enough for width and height as long as the rectangle is not turned.
struct Corners {
    Vec2 low, high;  // lower left, upper right

    explicit Corners(const engine::Object& rect)
        : low(rect.ToWorld(Vec3(rect.LocalRect().Min(), 0))), high(rect.ToWorld(Vec3(rect.LocalRect().Max(), 0))) {}
};

}  // namespace

Vec2 UIUtil::GetWorldDimensions(const engine::Object& rect) const {
    const Corners corners(rect);
    return corners.high - corners.low;
}

Pair<Vec2, Vec2> UIUtil::GetAABB(const std::vector<Rect>& rects) const {
    constexpr float infinity = std::numeric_limits<float>::infinity();
    // The inverted box gives way to the first rectangle. An empty list returns it as it is, with
    // low above high.
    Pair<Vec2, Vec2> box(Vec2(infinity), Vec2(-infinity));
    for (const Rect& rect : rects) {
        const Vec2 center(rect->Position()), half = GetWorldDimensions(*rect) * 0.5f;
        box.first = glm::min(box.first, center - half);
        box.second = glm::max(box.second, center + half);
    }
    return box;
}

void UIUtil::PositionRectInsideRect(const engine::Object& constrainRect, engine::Object& rect, Vec2 position) const {
    const Corners corners(constrainRect);
    // The place becomes a share of the size: 50 of 200 units is a quarter, so 1 unit from the
    // corner if the width in the world is 4.
    rect.SetPosition(Vec3(corners.low + position / constrainRect.Size() * (corners.high - corners.low), 0));
}

void UIUtil::RestrictRectTransform(engine::Object& rect, const engine::Object& constrainRect) const {
    const Vec2 half = rect.Size() * 0.5f, low = constrainRect.LocalRect().Min() + half,
               high = constrainRect.LocalRect().Max() - half;
    const Vec2 place(rect.Position());
    rect.SetPosition(Vec3(place.x < low.x ? low.x : std::min(place.x, high.x),
                          place.y < low.y ? low.y : std::min(place.y, high.y), 0));
}

void UIUtil::AnchorRectInsideScreen(engine::Object& rect, const Camera& camera) const {
    // The inverse matrix takes the view's corners, -1 and 1, back into the world; dividing by w is
    // needed for perspective.
    const Mat4 toWorld = glm::inverse(camera.Matrix());
    const auto corner = [&](float at) {
        const Vec4 place = toWorld * Vec4(at, at, 0, 1);
        return Vec2(place) / place.w;
    };
    Frame frame = rect.GetFrame();
    frame.anchorMin = Vec2(0);
    frame.anchorMax = (corner(1) - corner(-1)) / GetWorldDimensions(*rect.Parent());
    frame.anchored = frame.sizeDelta = Vec2(0);
    rect.SetFrame(frame);
}
