/*
 * Builds a second set of meshes under this object from those of the part above it, and lays a
 * masked coat over the sections whose own material name begins with the tag. Prepare measures the
 * copies, starts the paint volume with those bounds, adds the tagged surfaces and gives each coat
 * a material masked by that volume, so that spraying and filling reach all coats through one
 * place. Cast aims at the copies, and PaintCoat draws its sections over them.
 */
#include "game/garage/tools/SprayedCoat.h"

#include "engine/core/World.h"
#include "engine/physics/Solid.h"
#include "engine/render/MeshRenderer.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/shared/QzUtil.h"

REGISTER(SprayedCoat)
REGISTER(PaintCoat)

using namespace engine;

void SprayedCoat::Prepare(const Ref<TextureFile>& texture) {
    const auto copies = GetObject().Children();
    for (const Ref<Object>& old : copies) Destroy(old);

    struct Painted {
        Ref<MeshRenderer> mesh;
        size_t section;
    };
    // Sections are only noted here, because the volume needs the bounds of all copies before it
    // can take the first surface.
    std::vector<Painted> painted;
    Vec3 low(1e6f), high(-1e6f);
    for (const auto& subpart : GetInParents<CarModelPart>()->subparts)
        for (const auto& original : subpart->GetObject().GetAllInChildren<MeshRenderer>(true)) {
            const Object& at = original->GetObject();
            if (!original->model || !at.IsActiveSelf()) continue;  // another look than the chosen one
            const Ref<Object> copy = NewObject(at.name, &GetObject());
            copy->layer = at.layer;
            QzUtil::CopyWorldTransform(at, *copy);
            const auto mesh = copy->Add<MeshRenderer>();
            mesh->model = original->model;
            for (size_t i = 0; i < mesh->model->Sections().size(); ++i) {
                mesh->SetMaterial(i, original->MaterialAt(i));
                // The tag is looked for in the model's own material, not in the one the original
                // wears now, which may be another.
                const auto& own = mesh->model->Sections()[i].material;
                if (own && own->assetName.starts_with(tagName)) painted.push_back({mesh, i});
            }
            for (const Vec3 corner : {mesh->model->Low(), mesh->model->High()}) {
                low = glm::min(low, copy->ToWorld(corner));
                high = glm::max(high, copy->ToWorld(corner));
            }
        }
    // With no mesh at all low stays at 1e6 and high at -1e6; this lifts high to low, so the length
    // becomes 0 instead of a huge diagonal.
    high = glm::max(low, high);
    length_ = glm::distance(low, high);
    volume_.Begin(low, high);
    for (const auto& [mesh, i] : painted) {
        const Model::Section& section = mesh->model->Sections()[i];
        volume_.AddSurface(mesh->model->Geometry(), section.first, section.count, mesh->GetObject().World());
        const Ref<PaintCoat> coat = mesh->GetObject().GetOrAdd<PaintCoat>();
        coat->model = mesh->model;
        coat->sortingOrder = 1;
        // A copy of the material, so that the wear texture set on it does not reach the shared
        // one.
        const Ref<Material> coated = Make<Material>(after ? *after : *mesh->MaterialAt(i));
        if (texture) coated->values.Set("wear", texture);
        color_ = coated->values.GetColor("base");
        coat->sections.push_back({i, volume_.Masked(coated)});
        if (isWorn)
            mesh->SetMaterial(i, Assets::Get<Material>(section.material->assetName + "_old"));
        else if (before)
            mesh->SetMaterial(i, before);
    }
}

float SprayedCoat::Cast(const Ray& ray) const {
    float nearest = -1;
    for (const auto& mesh : GetObject().GetAllInChildren<MeshRenderer>()) {
        const float distance = DistanceToModel(ray.origin, ray.direction, *mesh->model, mesh->GetObject().World());
        if (distance >= 0 && (nearest < 0 || distance < nearest)) nearest = distance;
    }
    return nearest;
}

void PaintCoat::Draw(DrawList& list) {
    DrawStyle style = Style(list);
    for (const Section& section : sections) {
        style.material = section.material.Get();
        list.Add(*model, section.index, GetObject().World(), style);
    }
}
