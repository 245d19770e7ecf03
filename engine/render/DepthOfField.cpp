/*
 * Asks the list for a blur of focalLength times strength pixels, from one pixel up.
 */
#include "engine/render/DepthOfField.h"

namespace engine {

REGISTER(DepthOfField)

void DepthOfField::Draw(DrawList& list) {
    if (const float radius = focalLength * strength; radius >= 1) list.AddBlur(radius, Style(list));
}

}  // namespace engine
