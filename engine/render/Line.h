#pragma once
#include <span>

#include "engine/render/Sprite.h"

namespace engine {

struct LinePoint {
    Vec3 position;
    float width = 1;
    Color color;
};

/// Adds a band along the points, flat in x and y. The sprite runs along it once, its lower edge on the right hand side.
void AddLine(Mesh& mesh, std::span<const LinePoint> points, bool closed = false, const Sprite* sprite = nullptr);

}  // namespace engine
