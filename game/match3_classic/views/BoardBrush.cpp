/*
 * Turns places and looks given in board units into entries of a draw list, for sprites, meshes and
 * numbers alike. All three take their sorting, tint, light and clip from StyleOf, which builds on
 * the brush's own style.
 */
#include "game/match3_classic/views/BoardBrush.h"

#include <glm/gtc/matrix_transform.hpp>

#include "game/shared/view/BoardNumber.h"

namespace QzMatch3 {

using engine::Vec2;
using engine::Vec3;

// An upward picture already stands at 90 degrees, hence the subtraction: (0, 1) gives 0 and (1, 0)
// gives -90.
float TurnTo(Vec2 direction) { return glm::degrees(std::atan2(direction.y, direction.x)) - 90; }

engine::DrawStyle BoardBrush::StyleOf(int order, const PictureStyle& look) const {
    engine::DrawStyle own = style;
    own.sorting.order += order;
    own.tint = own.tint * look.tint;
    own.additive = look.isLight;
    own.clip = look.clip;
    return own;
}

void BoardBrush::Draw(const engine::Sprite& sprite, Vec2 at, int order, const PictureStyle& look) const {
    engine::Mat4 place = glm::translate(board, Vec3(at, 0));
    if (look.angle != 0) place = glm::rotate(place, glm::radians(look.angle), Vec3(0, 0, 1));
    // Scale applies before the turn, so a stretched picture keeps its shape when rotated.
    list.Add(sprite, sprite.Bounds(), glm::scale(place, Vec3(look.scale * artScale, 1)), StyleOf(order, look));
}

// The mesh is already in board units: the look's angle and scale are not used, and the sprite
// lends only its texture.
void BoardBrush::Draw(const engine::Sprite& sprite, const engine::Mesh& mesh, int order,
                      const PictureStyle& look) const {
    engine::DrawStyle own = StyleOf(order, look);
    own.texture = sprite.texture.get();
    list.Add(mesh, board, own);
}

void BoardBrush::Write(const std::string& number, Vec2 at, float scale, int order) const {
    DrawBoardNumber(list, number, glm::scale(glm::translate(board, Vec3(at, 0)), Vec3(scale)), StyleOf(order, {}));
}

}  // namespace QzMatch3
