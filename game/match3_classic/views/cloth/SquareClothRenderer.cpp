/*
 * Turns the points of a cloth into a textured mesh and dresses it by item colour. DoUpdateMesh
 * only notes the origin and marks the mesh as old; CurrentMesh rebuilds it when Draw or another
 * caller asks. The picture getters also remember the colour they were asked for, and
 * UpdateMaterialSettings looks up its changes by that colour, so a picture has to be chosen first.
 */
#include "game/match3_classic/views/cloth/SquareClothRenderer.h"

#include "game/match3_classic/model/Match3Settings.h"
#include "game/persistence/config/ConfigBase.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(SquareClothRenderer)

using engine::Ref;
using engine::Sprite;
using engine::Vec2;
using engine::Vec3;

namespace {
Ref<Sprite> Find(const std::vector<SquareClothRenderer::ClothTexture>& pictures, ItemColor color) {
    const auto found = std::ranges::find(pictures, color, &SquareClothRenderer::ClothTexture::itemColor);
    return found == pictures.end() ? nullptr : found->texture;
}

void Shade(engine::Drawable& renderer, float hue, float saturation, float brightness) {
    renderer.values.Set("hue", hue);
    renderer.values.Set("saturation", saturation);
    renderer.values.Set("brightness", brightness);
}
}  // namespace

void SquareClothRenderer::DoUpdateMesh() {
    if (!cloth) return;
    const Ref<engine::Object>& local = cloth->localPositionTransform;
    // Points are stored in the space of the world or of the parent. This is subtracted from them
    // later, to give vertices relative to the object.
    origin_ = cloth->isWorldPosition ? Position() : local ? local->LocalPosition() : Vec3(0);
    isMeshOld_ = true;
}

const engine::Mesh& SquareClothRenderer::CurrentMesh() {
    // Clears the mark as it reads it, so several calls after one update build the mesh once.
    if (!cloth || !std::exchange(isMeshOld_, false)) return mesh;
    mesh.Clear();
    if (cloth->pointWorld.points.empty()) return mesh;
    // At least 1, so that a cloth without cells in one direction does not divide by zero.
    const Vec2 cells = glm::max(Vec2(cloth->columnCount, cloth->rowCount), 1.f);
    const auto at = [&](int column, int row) { return uint32_t(cloth->GetPointIndex(column, row)); };
    const auto triangle = [&](uint32_t a, uint32_t b, uint32_t c) {
        // Swapping two corners reverses the winding, and with it the side that the triangle faces.
        mesh.Triangle(a, invertNormals ? c : b, invertNormals ? b : c);
    };
    // Vertices are added in the order of the points, so a point's index is also its vertex number.
    // Triangles may name vertices of the next row before these are added.
    for (int r = 0; r <= cloth->rowCount; ++r)
        for (int c = 0; c <= cloth->columnCount; ++c) {
            const Vec2 uv = Vec2(c, r) / cells;
            // The picture's own range is spread over the cloth: column 2 of 4 lies halfway between
            // uvMin and uvMax.
            mesh.Add({cloth->GetPoint(c, r).currentPosition - origin_,
                      sprite ? glm::mix(sprite->uvMin, sprite->uvMax, uv) : uv});
            // The last column and row only close the cells before them. A cloth of 4 by 4 cells
            // has 25 vertices and 32 triangles.
            if (c == cloth->columnCount || r == cloth->rowCount) continue;
            triangle(at(c, r), at(c, r + 1), at(c + 1, r));
            triangle(at(c + 1, r), at(c, r + 1), at(c + 1, r + 1));
        }
    return mesh;
}

void SquareClothRenderer::Draw(engine::DrawList& list) {
    CurrentMesh();
    MeshRenderer::Draw(list);
}

// Stores the colour even if no picture is found for it.
Ref<Sprite> SquareClothRenderer::GetClothTexture(ItemColor color) { return Find(clothTextures, itemColor = color); }
Ref<Sprite> SquareClothRenderer::GetShadowClothTexture(ItemColor color) {
    return Find(shadowTextures, itemColor = color);
}

void SquareClothRenderer::SetClothTexture(ItemColor color) {
    const Ref<Sprite> texture = GetClothTexture(color);
    if (!texture) return;
    sprite = texture;
    // The texture coordinates come from the sprite, so they have to be worked out anew.
    isMeshOld_ = true;
}

void SquareClothRenderer::SetShadowTexture(ItemColor color) {
    if (const Ref<Sprite> shadow = GetShadowClothTexture(color); shadow && shadowSprite) shadowSprite->sprite = shadow;
}

void SquareClothRenderer::UpdateMaterialSettings() {
    // Kept from the first call, so that repeated calls do not pile up: a scale of 0.9 applied
    // twice stays 0.9 and does not become 0.81.
    if (!localScale) localScale = GetObject().LocalScale();
    if (!ConfigBase::instance()->changeChipOnDevice) return;
    const Match3Settings& settings = Match3Settings::instance();
    const auto* change = settings.GetChipChange(itemColor);
    if (!change) return;
    // Boxes are coloured before change->change is looked at, so they follow the scheme even where
    // the chip itself does not.
    for (const auto& box : boxSprites) {
        Shade(*box, change->boxHue, change->boxSaturation, change->boxBrightness);
        QzUtil::SetActive(box, settings.GetColorSettings()->hasBoxes);
    }
    if (!change->change) return values.Clear();
    Shade(*this, change->hue, change->saturation, change->brightness);
    // Replaces the picture that SetClothTexture chose; calling that afterwards would put its own
    // picture back.
    if (!change->textureReplace.empty()) sprite = engine::Assets::Get<Sprite>(change->textureReplace);
    GetObject().SetLocalScale(*localScale * change->scale);
    isMeshOld_ = true;
}

}  // namespace QzMatch3
