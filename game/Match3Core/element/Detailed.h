#pragma once
#include <string>
#include <vector>

#include "engine/math/Math.h"

namespace Match3Core {

/// What is drawn on a piece besides its own picture: marks, fuses, cups, ropes, a number.
struct Detail {
    const char* sprite = nullptr;
    engine::Vec2 at{0, 0};  // from the middle of the piece's cell, in cells
    float scale = 1;
    float angle = 0;   // degrees
    std::string text;  // in place of a picture
};

/// A behaviour or flag whose piece has such things.
class Detailed {
public:
    virtual ~Detailed() = default;
    virtual std::vector<Detail> Details() const = 0;
};

}  // namespace Match3Core
