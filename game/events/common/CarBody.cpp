#include "game/events/common/CarBody.h"

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ModelTree.h"

using namespace engine;

namespace {
void Repaint(MeshRenderer& renderer, Color paint) {
    for (size_t i = 0; renderer.model && i < renderer.model->Sections().size(); ++i) {
        const Ref<Material> material = renderer.MaterialAt(i);
        if (!material || !material->assetName.starts_with("paint")) continue;
        const Ref<Material> own = Make<Material>(*material);
        own->values.Set("base", paint);
        renderer.SetMaterial(i, own);
    }
}
}  // namespace

void CarBody::Build(Object& parts, const std::string& car, std::optional<Color> paint) {
    Ref<ModelTree> model = ModelTree::Load("cars/" + car);
    if (!model) model = ModelTree::Load("cars/Pip");
    if (!model) return;
    model->Build(parts);
    for (const auto& renderer : parts.GetAllInChildren<MeshRenderer>(true)) {
        for (Object* at = &renderer->GetObject(); at != &parts; at = at->Parent())
            if (at->name.starts_with("Old")) renderer->SetActive(false);
        if (paint) Repaint(*renderer, *paint);
    }
}

void CarBody::ThrowAway(const Ref<Object>& piece) {
    Random& chance = Random::Effects();
    const Vec3 from = piece->Position(), to(from.x + chance.Range(-3.f, 3.f), 0.1f, from.z - chance.Range(2.f, 9.f));
    const float time = chance.Range(0.8f, 1.3f);
    Tween::Jump(piece, to, chance.Range(1.5f, 4.f)).Over(time).Ease(Ease::Linear);
    Tween::Rotate(piece, Vec3(chance.Range(-400.f, 400.f), chance.Range(-300.f, 300.f), chance.Range(-200.f, 200.f)))
        .Over(time);
}

void CarBody::Explode(Object& parts) {
    for (const Ref<Object>& part : std::vector<Ref<Object>>(parts.Children())) ThrowAway(part);
}
