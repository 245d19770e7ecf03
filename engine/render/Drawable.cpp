#include "engine/render/Drawable.h"

#include "engine/render/SpriteMask.h"

namespace engine {
namespace {

/// All there are, shown or not, in the order in which they were made; those gone leave a gap until the next tidying.
std::vector<Drawable*> all;
size_t gaps = 0;

}  // namespace

Drawable::Drawable() { all.push_back(this); }

Drawable::~Drawable() {
    *std::ranges::find(all.rbegin(), all.rend(), this) = nullptr;
    if (++gaps * 2 > all.size()) {
        std::erase(all, nullptr);
        gaps = 0;
    }
}

void Drawable::DrawAll(DrawList& list) {
    SpriteMask::DrawAll(list);
    for (size_t i = 0; i < all.size(); ++i)
        if (all[i] && all[i]->IsActive() && !all[i]->onCanvas) all[i]->Draw(list);
}

void Drawable::DrawOn(DrawList& list, const DrawStyle& style) {
    canvas = &style;
    Draw(list);
    canvas = nullptr;
}

DrawStyle Drawable::Style(const DrawList& list) const {
    DrawStyle style{.sorting = Place(),
                    .layer = GetObject().layer,
                    .material = material.Get(),
                    .values = values.Entries().empty() ? nullptr : &values,
                    .tint = color,
                    .mask = masking == Masking::None ? 0 : list.sceneMask,
                    .outsideMask = masking == Masking::Outside};
    if (!canvas) return style;
    style.overlay = canvas->overlay;
    if (Place() == Sorting()) style.sorting = canvas->sorting;
    style.tint = color * canvas->tint;
    style.clip = canvas->clip;
    style.additive = canvas->additive;
    if (masking == Masking::None) style.mask = canvas->mask;
    return style;
}

}  // namespace engine
