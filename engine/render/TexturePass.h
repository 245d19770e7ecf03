#pragma once
#include <span>

#include "engine/render/Material.h"
#include "engine/render/Model.h"

namespace engine {

/// Draws into a texture at once, outside the frame's list; what is drawn replaces what was there. The material's shader
/// is one of Shaders.h: `Shade` gets white and the place in the texture, and `place` is where that lies in the world.
/// Nothing happens without a graphics processor.
namespace TexturePass {

void Clear(const RenderTexture& target, Color color);
/// Over all of the target.
void Blit(const RenderTexture& target, const Material& material);
/// Lays a section of a model flat, each corner at its place in the texture. The material's `_Channel` chooses that: its
/// x weighs the model's own places, its y those in `secondUvs`.
void DrawUnwrapped(const RenderTexture& target, const Model& model, size_t section, const Mat4& world,
                   const Material& material, std::span<const Vec2> secondUvs = {});

}  // namespace TexturePass

}  // namespace engine
