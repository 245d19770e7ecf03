#include "game/Match3Core/runtime/RenderManager.h"

#include "engine/core/Application.h"

namespace Match3Core {

RenderManager& RenderManager::Instance() { return *engine::Single<RenderManager>(); }

void RenderManager::RenderUpdate() {
    if (pending_.empty()) return;
    current_.swap(pending_);
    for (const auto& show : current_) show();
    current_.clear();
}

}  // namespace Match3Core
