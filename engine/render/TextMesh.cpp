/*
 * Brings its text block up to date each time it is drawn or asked for its size, so changed fields
 * need no further call.
 */
#include "engine/render/TextMesh.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Application.h"
#include "engine/render/Graphics.h"

namespace engine {

REGISTER(TextMesh)

TextBlock& TextMesh::Block() {
    block.Set(Graphics::Current().fonts, text, style, box);
    return block;
}

Vec2 TextMesh::Size() { return Block().Size() / PixelsPerUnit; }

void TextMesh::Draw(DrawList& list) {
    const Vec2 size = Block().Size(), extent(box.x > 0 ? box.x : size.x, box.y > 0 ? box.y : size.y);
    const Mat4 pixels = glm::scale(GetObject().World(), Vec3(1 / PixelsPerUnit));
    // The block starts at its lower left corner; half the extent, in pixels, centres it.
    list.Add(block, glm::translate(pixels, Vec3(-extent / 2.f, 0)), Style(list));
}

}  // namespace engine
