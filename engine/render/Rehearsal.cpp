#include "engine/render/Rehearsal.h"

#include "engine/render/Renderer.h"

namespace engine {

void Rehearsal::RunIfRequested(Renderer& renderer, DrawList& list) {
    if (!std::exchange(isRequested_, false)) return;
    for (const auto& page : pages) page->Handle();
    const RenderTexture tiny(64, 36);
    renderer.Draw(list, tiny);
    renderer.Blur(tiny, 1);
}

}  // namespace engine
