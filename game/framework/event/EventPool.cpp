#include "game/framework/event/EventPool.h"

#include <atomic>
#include <stdexcept>

namespace {

Pooled<BaseEventArgs> From(const void* sender, Pooled<BaseEventArgs> e) {
    if (!e) throw std::runtime_error("Event is invalid.");
    e->Sender = sender;
    return e;
}

}  // namespace

int BaseEventArgs::NextId() {
    static std::atomic<int> last = 0;
    return ++last;
}

void EventPool::Fire(const void* sender, Pooled<BaseEventArgs> e) {
    const std::lock_guard lock(mutex_);
    m_Events.push_back(From(sender, std::move(e)));
}

void EventPool::FireNow(const void* sender, Pooled<BaseEventArgs> e) { HandleEvent(From(sender, std::move(e))); }

void EventPool::HandleEvent(Pooled<BaseEventArgs> e) {
    const auto handlers = m_EventHandlers.find(e->Id());
    if (handlers != m_EventHandlers.end()) handlers->second->Call(*e);
}

Pooled<BaseEventArgs> EventPool::TakeOldest() {
    const std::lock_guard lock(mutex_);
    if (m_Events.empty()) return nullptr;
    Pooled<BaseEventArgs> oldest = std::move(m_Events.front());
    m_Events.pop_front();
    return oldest;
}

void EventPool::Update() {
    while (Pooled<BaseEventArgs> next = TakeOldest()) HandleEvent(std::move(next));
}

void EventPool::Shutdown() {
    for (const auto& [id, handlers] : m_EventHandlers) handlers->Clear();
    const std::lock_guard lock(mutex_);
    m_Events.clear();
}
