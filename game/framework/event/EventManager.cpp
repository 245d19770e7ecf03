#include "game/framework/event/EventManager.h"

#include <stdexcept>

void EventManager::Fire(Pooled<BaseEventArgs> e) {
    if (!e) throw std::runtime_error("Event is invalid.");
    const std::lock_guard lock(mutex_);
    events_.push_back(std::move(e));
}

void EventManager::FireNow(Pooled<BaseEventArgs> e) {
    if (!e) throw std::runtime_error("Event is invalid.");
    const auto handlers = handlers_.find(typeid(*e));
    if (handlers != handlers_.end()) handlers->second->Call(*e);
}

void EventManager::OnUpdate(float, float) {
    for (;;) {
        Pooled<BaseEventArgs> next;
        {
            const std::lock_guard lock(mutex_);
            if (events_.empty()) return;
            next = std::move(events_.front());
            events_.pop_front();
        }
        FireNow(std::move(next));
    }
}

void EventManager::Shutdown() {
    const std::lock_guard lock(mutex_);
    events_.clear();
    // The handlers stay: what is torn down after this may still unsubscribe, and nothing is told any more.
}
