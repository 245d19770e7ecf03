#pragma once
#include "engine/core/Fields.h"

namespace JSONData {

/// A polygon of a scene's description, for hits.
struct ShapeGraphShape {
    FIELDS(ShapeGraphShape, engine::Record, points)
    enum class Orientation { CCW, CW };

    std::vector<engine::Vec2> points;  // in order around it, without dents

    /// On the same side of every edge. Without points it holds everything.
    bool IsInside(engine::Vec2 pos) const;

    // --- the game itself calls none of these ---
    Orientation GetOrientation() const;
};

}  // namespace JSONData
