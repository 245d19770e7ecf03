#pragma once
#include <optional>
#include <string_view>

#include "engine/math/Math.h"

namespace engine {

/// Colours by name, from "palette.json"; "#rrggbb" and "#rrggbbaa" are understood too, and "cream/50" is cream at 50 %.
class Palette {
public:
    static std::optional<Color> Find(std::string_view name);
};

}  // namespace engine
