#pragma once
#include <string>
#include <string_view>

#include "engine/render/Material.h"

namespace engine {

// The shaders that a Material can name, and the values each reads:
//   plain   nothing: the picture times the colour
//   shade   hue (degrees), saturation and brightness (1 leaves as it is), flash (colour; its alpha tells how much of it
//           covers the picture's own). Stands in where a renderer has values and no material.
//   scroll  offset (x, y in parts of the texture, for a texture that repeats)
//   lit     models: gloss (0 to 1), rim (0 to 1)

struct Shader {
    /// `vec4 Shade(vec4 color, vec2 uv)` with the uniforms it wants: numbers and vectors of floats, and textures. They
    /// are filled from the material's values of the same name. `picture` is the texture; colours are multiplied by
    /// their alpha.
    std::string source;
    MaterialValues defaults;
};

/// Adds a shader, or replaces one.
void AddShader(std::string name, Shader shader);
/// Null for an unknown name.
const Shader* FindShader(std::string_view name);

}  // namespace engine
