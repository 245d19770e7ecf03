#pragma once
#include "engine/render/Drawable.h"
#include "game/garage/model/MeshCollider.h"
#include "game/garage/tools/PaintVolume.h"

/// A copy of the part above it that looks like the part before, and where it was sprayed like the part after.
class SprayedCoat : public engine::Component {
    FIELDS(SprayedCoat, engine::Component, tagName, isWorn, before, after, sphereSize)
public:
    std::string tagName = "paint_";               // how the materials begin that are worked on; the rest stays as it is
    bool isWorn = false;                          // begins as the part was found: the sister "_old" of its own material
    engine::Ref<engine::Material> before, after;  // none: its own, in the colour that was chosen
    float sphereSize = 0.048f;                    // of what is sprayed at once, as a part of the whole

    /// Begins anew. A texture is laid over the new coat.
    void Prepare(const engine::Ref<engine::TextureFile>& texture = {});
    void Spray(engine::Vec3 place) { volume_.RenderSphere(place, sphereSize * length_); }
    /// What the finger has missed is covered too.
    void Fill(float least) { volume_.Fill(least); }
    float ChangedRatio() const { return volume_.PaintInPercentage(); }
    /// Where a ray meets it; less than 0 when it misses.
    float Cast(const Ray& ray) const;
    engine::Color CoatColor() const { return color_; }

    void OnEnable() override {
        if (!goesOn_) Prepare();
    }
    /// When only the scene around it is hidden, the paint stays.
    void OnDisable() override { goesOn_ = GetObject().IsActiveSelf(); }
    void LateUpdate() override { volume_.Update(); }

private:
    PaintVolume volume_;
    engine::Color color_;
    float length_ = 1;
    bool goesOn_ = false;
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
