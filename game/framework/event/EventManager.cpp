#include "game/framework/event/EventManager.h"

#include <atomic>
#include <stdexcept>

#include "game/framework/core/KnownType.h"

KNOWN_TYPE(EventManager)

namespace {
Pooled<BaseEventArgs> From(const void* sender, Pooled<BaseEventArgs> e) {
    if (e) e->Sender = sender;
    return e;
}
}  // namespace

int BaseEventArgs::NextId() {
    static std::atomic<int> last = 0;
    return ++last;
}

void EventManager::Fire(const void* sender, Pooled<BaseEventArgs> e) { Fire(From(sender, std::move(e))); }
void EventManager::FireNow(const void* sender, Pooled<BaseEventArgs> e) { FireNow(From(sender, std::move(e))); }

void EventManager::Fire(Pooled<BaseEventArgs> e) {
    if (!e) throw std::runtime_error("Event is invalid.");
    const std::lock_guard lock(mutex_);
    m_Events.push_back(std::move(e));
}

void EventManager::FireNow(Pooled<BaseEventArgs> e) {
    if (!e) throw std::runtime_error("Event is invalid.");
    const auto handlers = m_EventHandlers.find(e->Id());
    if (handlers != m_EventHandlers.end()) handlers->second->Call(*e);
}

void EventManager::OnUpdate(float, float) {
    for (;;) {
        Pooled<BaseEventArgs> next;
        {
            const std::lock_guard lock(mutex_);
            if (m_Events.empty()) return;
            next = std::move(m_Events.front());
            m_Events.pop_front();
        }
        FireNow(std::move(next));
    }
}

void EventManager::Shutdown() {
    for (const auto& [id, handlers] : m_EventHandlers) handlers->Clear();
    const std::lock_guard lock(mutex_);
    m_Events.clear();
}
