/*
 * Masks list themselves in `all` while they live, and DrawAll adds those that are active and have
 * a sprite to one scene mask.
 */
#include "engine/render/SpriteMask.h"

namespace engine {
namespace {

std::vector<SpriteMask*> all;

}  // namespace

REGISTER(SpriteMask)

SpriteMask::SpriteMask() { all.push_back(this); }
SpriteMask::~SpriteMask() { std::erase(all, this); }

void SpriteMask::DrawAll(DrawList& list) {
    static Mesh mesh;
    list.sceneMask = list.Mask();
    for (const SpriteMask* mask : all) {
        if (!mask->IsActive() || !mask->sprite) continue;
        // The mesh is shared, so the shape before must go first.
        mesh.Clear();
        AddSimple(mesh, *mask->sprite, mask->sprite->Bounds(mask->size));
        list.AddShape(list.sceneMask, mesh, mask->GetObject().World(), mask->sprite->texture.get());
    }
}

}  // namespace engine
