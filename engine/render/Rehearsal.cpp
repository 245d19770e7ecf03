/*
 * After a shown frame, readies pages one at a time behind the curtain, or all at once just before
 * a rehearsal.
 */
#include "engine/render/Rehearsal.h"

#include "engine/render/Renderer.h"

namespace engine {

void Rehearsal::Follow(Renderer& renderer, DrawList& list, const RenderTexture& window) {
    if (isCovered_ && !renderer.HasSentPages()) {
        const auto next = std::ranges::find_if(pages, [](const auto& page) { return page->IsWaiting(); });
        if (next != pages.end()) (*next)->Handle();
    }
    // Taking the request clears it, so one request gives one rehearsal.
    if (!std::exchange(isRequested_, false)) return;
    for (const auto& page : pages) page->Handle();
    renderer.Rehearse(list, window);
}

}  // namespace engine
