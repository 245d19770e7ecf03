#pragma once
#include <any>
#include <typeindex>

#include "game/shared/singleton/Singleton.h"

/// The listeners of some part of the game, by the exact type of what they want to hear of.
class EventDispatcher {
public:
    using Listener = engine::Delegate<const std::any&>;

    /// One that is there already is not added again.
    void AssignListener(std::type_index type, const Listener& listener);
    /// An error in one listener does not keep the others from hearing.
    void NotifyListeners(std::type_index type, const std::any& data);

private:
    std::map<std::type_index, std::vector<Listener>> eventMap_;
};

/// Tells whoever listens of things that happened: typed events through dispatchers, and plain text messages.
class QzNotificationCenter : public BehaviourSingletonInit<QzNotificationCenter> {
public:
    static constexpr const char* PurchaseIAPSuccess = "Purchase.IAP.Success";

    std::vector<std::shared_ptr<EventDispatcher>> eventDispatchers;  // told in this order
    std::shared_ptr<EventDispatcher> defaultEventDispatcher;
    engine::Event<std::string> onMessage;

    void Init() override;
    void AddEventDispatcher(std::shared_ptr<EventDispatcher> dispatcher) {
        eventDispatchers.push_back(std::move(dispatcher));
    }
    void RemoveEventDispatcher(const std::shared_ptr<EventDispatcher>& dispatcher);
    void BroadcastEvent(const std::any& event);
    void Broadcast(const std::string& message);
};
