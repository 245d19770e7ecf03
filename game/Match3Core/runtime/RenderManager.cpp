/*
 * Runs the queued render messages and reports types without a callback. RenderUpdate swaps the two
 * lists, so what a callback posts waits for the next update.
 */
#include "game/Match3Core/runtime/RenderManager.h"

#include "engine/core/Application.h"
#include "engine/core/Assets.h"
#include "engine/core/Log.h"

namespace Match3Core {

RenderManager::RenderManager() {
    if (const auto file = engine::Assets::ReadFile("config/RenderManager.json"))
        ReadRecord(*this, engine::Data::Parse(*file));
}

RenderManager& RenderManager::Instance() { return *engine::Single<RenderManager>(); }

void RenderManager::RenderUpdate() {
    if (renderMessageList.empty()) return;
    currentRenderMessageList.swap(renderMessageList);
    for (size_t i = 0; i < currentRenderMessageList.size(); ++i) {
        // The message is moved out and the size read again each round, because a callback may call
        // ClearData and empty this list while it runs.
        const RenderMessageEvent message = std::move(currentRenderMessageList[i]);
        try {
            if (message.processRender)
                message.processRender();
            else
                ReportNoProcessRender(message.type);
        } catch (const std::exception& error) {
            // One message that throws is logged, and the rest are still shown.
            engine::Log::Error("{} could not be shown: {}", engine::NameOf(message.type), error.what());
        }
    }
    currentRenderMessageList.clear();
}

void RenderManager::ReportNoProcessRender(RenderMessageType type) {
    using enum RenderMessageType;
    constexpr std::array own{GloveMove, CreateOneMoveToBomb, ShowStandbyEffect, ProcessWhiteCloud};
    // Types in the list above are never reported; others are remembered on their first report, so
    // each warns once.
    if (!std::ranges::count(own, type) && Instance().reported_.insert(type).second)
        engine::Log::Warning("RenderManager: No ProcessRender for {}", engine::NameOf(type));
}

void RenderManager::ClearData() {
    ClearRenderList();
    currentRenderMessageList.clear();
}

}  // namespace Match3Core
