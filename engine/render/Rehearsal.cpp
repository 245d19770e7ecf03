#include "engine/render/Rehearsal.h"

#include "engine/render/Renderer.h"

namespace engine {

void Rehearsal::RunIfRequested(Renderer& renderer, DrawList& list, const RenderTexture& window) {
    if (!std::exchange(isRequested_, false)) return;
    for (const auto& page : pages) page->Handle();
    renderer.Rehearse(list, window);
}

}  // namespace engine
