#pragma once
#include "engine/render/MeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "game/match3_classic/views/cloth/SquareCloth.h"
#include "game/shared/match3/ChipType.h"

namespace QzMatch3 {

/// A chip's picture, laid over a cloth.
class SquareClothRenderer : public engine::MeshRenderer {
public:
    struct ClothTexture {
        FIELDS(ClothTexture, engine::Record, itemColor, texture)
        ItemColor itemColor = ItemColor::Red;
        engine::Ref<engine::Sprite> texture;
    };
    FIELDS(SquareClothRenderer, engine::MeshRenderer, boxSprites, clothTextures, shadowTextures, shadowSprite,
           invertNormals)
    std::vector<engine::Ref<engine::SpriteRenderer>> boxSprites;  // behind the chip, in colour schemes that have boxes
    std::vector<ClothTexture> clothTextures, shadowTextures;
    engine::Ref<engine::SpriteRenderer> shadowSprite;
    bool invertNormals = false;

    /// Whoever owns the cloth takes it back before it goes.
    void SetCloth(const QzCloth::SquareCloth* drawn) { cloth = drawn; }
    /// The mesh follows the cloth from here on; the work waits until it is drawn.
    void DoUpdateMesh();
    const engine::Mesh& CurrentMesh();

    engine::Ref<engine::Sprite> GetClothTexture(ItemColor color);
    engine::Ref<engine::Sprite> GetShadowClothTexture(ItemColor color);
    /// A colour without a picture leaves it as it looks.
    void SetClothTexture(ItemColor color);
    void SetShadowTexture(ItemColor color);
    /// Recolours it by the chosen scheme, on devices that are set to do so.
    void UpdateMaterialSettings();

    void Draw(engine::DrawList& list) override;

private:
    const QzCloth::SquareCloth* cloth = nullptr;
    ItemColor itemColor = ItemColor::Unknown;
    std::optional<engine::Vec3> localScale;  // as first seen
    engine::Vec3 origin_{0};
    bool isMeshOld_ = false;
};

}  // namespace QzMatch3
