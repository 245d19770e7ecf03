#pragma once
#include "engine/render/Drawable.h"
#include "game/garage/model/CarColliders.h"
#include "game/garage/tools/PaintVolume.h"

/// One coat of a part that is sprayed, on a child of that part: it looks like the part before, and where it is sprayed
/// like the part after. Shown while that step runs.
class PaintTransformation : public engine::Component {
    FIELDS(PaintTransformation, engine::Component, tagName, isWorn, before, after, toolVariantIndex, particleColor,
           sphereSize)
public:
    std::string tagName = "paint_";               // how the materials begin that are worked on; the rest stays as it is
    bool isWorn = false;                          // begins as the part was found: the sister "_old" of its own material
    engine::Ref<engine::Material> before, after;  // none: its own, in the colour that was chosen
    int toolVariantIndex = 0;                     // 0 sand blaster, 1 paint gun
    std::optional<engine::Color> particleColor;   // none: that of the new coat
    float sphereSize = 0.048f;                    // of what is sprayed at once, as a part of the whole

    /// Begins anew.
    void Init();
    void RenderSphere(engine::Vec3 place) { volume_.RenderSphere(place, sphereSize * length_); }
    void Fill(float least) { volume_.Fill(least); }
    float FillPercent() const { return volume_.PaintInPercentage(); }
    /// Where a ray meets it; less than 0 when it misses.
    float Cast(const Ray& ray) const;
    engine::Color CoatColor() const { return particleColor.value_or(color_); }

    void LateUpdate() override { volume_.Update(); }

private:
    PaintVolume volume_;
    engine::Color color_;
    float length_ = 1;
};

/// The new coat, over the old one.
class PaintCoat : public engine::Drawable {
    FIELDS(PaintCoat, engine::Drawable)
public:
    struct Section {
        size_t index;
        engine::Ref<engine::Material> material;
    };
    engine::Ref<engine::Model> model;
    std::vector<Section> sections;

    void Draw(engine::DrawList& list) override;
};
