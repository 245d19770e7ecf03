/*
 * Tells whether a point lies in a polygon by the side of each edge it is on, and reads the winding
 * from the signed area.
 */
#include "game/shared/math/ShapeGraphShape.h"

#include "game/shared/QzUtil.h"

using engine::Vec2;

namespace JSONData {

static Vec2 Direction(Vec2 from, Vec2 to) {
    const float length = glm::distance(from, to);
    // Points that nearly coincide give a zero direction instead of a division by zero.
    return length > 0.00001f ? (to - from) / length : Vec2(0);
}

bool ShapeGraphShape::IsInside(Vec2 pos) const {
    bool left = false, right = false;
    for (size_t i = 0; i < points.size(); ++i) {
        const Vec2 edge = Direction(points[i], points[(i + 1) % points.size()]), way = Direction(points[i], pos);
        (edge.x * way.y - edge.y * way.x >= 0 ? left : right) = true;
    }
    // Mixed sides mean outside: for the unit square, (2,0.5) is left of the bottom edge but right
    // of the right one.
    return !(left && right);
}

ShapeGraphShape::Orientation ShapeGraphShape::GetOrientation() const {
    return QzUtil::SignedArea(points) < 0 ? Orientation::CCW : Orientation::CW;
}

}  // namespace JSONData
