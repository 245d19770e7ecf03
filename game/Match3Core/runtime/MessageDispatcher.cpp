#include "game/Match3Core/runtime/MessageDispatcher.h"

#include "engine/core/Application.h"

namespace Match3Core {

bool MessageDispatcher::Exists() { return engine::Application::IsRunning() && engine::Single<MessageDispatcher>(); }

std::any& MessageDispatcher::Entry(int iMessageType) {
    return engine::Single<MessageDispatcher>()->m_HandlerMap[iMessageType];
}

}  // namespace Match3Core
