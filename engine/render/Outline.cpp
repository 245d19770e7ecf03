#include "engine/render/Outline.h"

#include "engine/render/MeshRenderer.h"

namespace engine {

REGISTER(Outline)

/// The far side of each model, a little swollen: it shows only where it stands over.
void Outline::Draw(DrawList& list) {
    if (!hull_) {
        hull_ = Make<Material>();
        hull_->shader = "outline";
    }
    hull_->values.Set("outlineWidth", width);
    hull_->values.Set("outlineColor", color);
    DrawStyle style = Style(list);
    style.material = hull_.Get();
    for (const Ref<MeshRenderer>& renderer : GetObject().GetAllInChildren<MeshRenderer>()) {
        style.layer = renderer->GetObject().layer;
        for (size_t i = 0; renderer->model && i < renderer->model->Sections().size(); ++i) {
            const Ref<Material> own = renderer->MaterialAt(i);
            if (!own || own->queue < 2500) list.Add(*renderer->model, i, renderer->GetObject().World(), style);
        }
    }
}

}  // namespace engine
