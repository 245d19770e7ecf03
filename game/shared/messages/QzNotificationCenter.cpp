// Unused: the whole game is told by GameModule::Event, a single feature by engine::Event.
#include "game/shared/messages/QzNotificationCenter.h"

using namespace engine;

REGISTER(QzNotificationCenter)

void EventDelegateList::Add(const EventDelegateListener& listener) {
    if (std::find(eventList.begin(), eventList.end(), listener) == eventList.end()) eventList.push_back(listener);
}

void EventDelegateList::NotifyListeners(const std::any& data) const {
    // Walks over a copy, since a listener may add others while it is called. Those hear of the
    // next event, not of this one.
    for (const EventDelegateListener& listener : std::vector(eventList)) {
        try {
            listener(data);
        } catch (const std::exception& error) {
            Log::Info("ERROR IN DELEGATE");
            Log::Debug("{}", error.what());
        }
    }
}

void EventDispatcher::NotifyListeners(std::type_index type, const std::any& data) const {
    // A type that nobody was assigned to is passed over without adding an empty list to the map.
    if (const auto known = eventMap.find(type); known != eventMap.end()) known->second.NotifyListeners(data);
}

void QzNotificationCenter::Init() {
    // The default dispatcher joins the same list as the others, so a broadcast needs no special
    // case for it.
    defaultEventDispatcher = std::make_shared<EventDispatcher>();
    AddEventDispatcher(defaultEventDispatcher);
}

void QzNotificationCenter::RemoveEventDispatcher(const std::shared_ptr<EventDispatcher>& dispatcher) {
    // Takes out only the first entry. Adding does not check for duplicates, so a dispatcher that
    // was added twice is still told once.
    const auto known = std::find(eventDispatchers.begin(), eventDispatchers.end(), dispatcher);
    if (known != eventDispatchers.end()) eventDispatchers.erase(known);
}

void QzNotificationCenter::BroadcastEvent(const std::any& event) {
    // The copy shares ownership, so a dispatcher removed during the broadcast stays alive and is
    // still told this time. The event's stored type is the key: an int reaches those assigned
    // under int.
    for (const auto& dispatcher : std::vector(eventDispatchers))
        if (dispatcher) dispatcher->NotifyListeners(event.type(), event);
}

void QzNotificationCenter::Broadcast(const std::string& message) {
    Log::Info("QzNotificationCenter.Broadcast('{}')", message);
    // Text messages go straight to this event and pass no dispatcher.
    onMessage(message);
}
