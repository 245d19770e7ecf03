#include "game/shared/messages/QzNotificationCenter.h"

using namespace engine;

REGISTER(QzNotificationCenter)

void EventDispatcher::AssignListener(std::type_index type, const Listener& listener) {
    std::vector<Listener>& listeners = eventMap_[type];
    if (std::find(listeners.begin(), listeners.end(), listener) == listeners.end()) listeners.push_back(listener);
}

void EventDispatcher::NotifyListeners(std::type_index type, const std::any& data) {
    const auto known = eventMap_.find(type);
    if (known == eventMap_.end()) return;
    for (const Listener& listener : std::vector(known->second)) {
        try {
            listener(data);
        } catch (const std::exception& error) {
            Log::Info("ERROR IN DELEGATE");
            Log::Debug("{}", error.what());
        }
    }
}

void QzNotificationCenter::Init() {
    defaultEventDispatcher = std::make_shared<EventDispatcher>();
    AddEventDispatcher(defaultEventDispatcher);
}

void QzNotificationCenter::RemoveEventDispatcher(const std::shared_ptr<EventDispatcher>& dispatcher) {
    const auto known = std::find(eventDispatchers.begin(), eventDispatchers.end(), dispatcher);
    if (known != eventDispatchers.end()) eventDispatchers.erase(known);
}

void QzNotificationCenter::BroadcastEvent(const std::any& event) {
    for (const auto& dispatcher : std::vector(eventDispatchers))
        if (dispatcher) dispatcher->NotifyListeners(event.type(), event);
}

void QzNotificationCenter::Broadcast(const std::string& message) {
    Log::Info("QzNotificationCenter.Broadcast('{}')", message);
    onMessage(message);
}
