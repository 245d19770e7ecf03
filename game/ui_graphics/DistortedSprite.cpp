#include "game/ui_graphics/DistortedSprite.h"

REGISTER(DistortedSprite)

void DistortedSprite::CreateGeometry() {
    sprite = distortedImageRenderer.sprite;
    distortedImageRenderer.PopulateMesh(mesh);
}
