// Unused: the whole game is told by GameModule::Event, a single feature by engine::Event.
#pragma once
#include <any>
#include <typeindex>

#include "game/shared/singleton/Singleton.h"

using EventDelegateListener = engine::Delegate<const std::any&>;

/// Who listens to events of one type.
class EventDelegateList {
public:
    /// One that is there already is not added again.
    void Add(const EventDelegateListener& listener);
    /// An error in one listener does not keep the others from hearing.
    void NotifyListeners(const std::any& data) const;

private:
    std::vector<EventDelegateListener> eventList;
};

/// The listeners of some part of the game, by the exact type of what they want to hear of.
class EventDispatcher {
public:
    void AssignListener(std::type_index type, const EventDelegateListener& listener) { eventMap[type].Add(listener); }
    void NotifyListeners(std::type_index type, const std::any& data) const;

private:
    std::map<std::type_index, EventDelegateList> eventMap;
};

/// Tells whoever listens of things that happened: typed events through dispatchers, and plain text messages.
class QzNotificationCenter : public BehaviourSingletonInit<QzNotificationCenter> {
public:
    static constexpr const char* PurchaseIAPSuccess = "Purchase.IAP.Success";

    std::vector<std::shared_ptr<EventDispatcher>> eventDispatchers;  // told in this order
    std::shared_ptr<EventDispatcher> defaultEventDispatcher;
    using QzNotificationCenterDelegate = engine::Event<std::string>;
    QzNotificationCenterDelegate onMessage;

    void Init() override;
    void AddEventDispatcher(std::shared_ptr<EventDispatcher> dispatcher) {
        eventDispatchers.push_back(std::move(dispatcher));
    }
    void RemoveEventDispatcher(const std::shared_ptr<EventDispatcher>& dispatcher);
    void BroadcastEvent(const std::any& event);
    void Broadcast(const std::string& message);
};
