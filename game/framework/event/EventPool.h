#pragma once
#include <deque>
#include <mutex>
#include <unordered_map>

#include "engine/core/Event.h"
#include "game/framework/event/EventArgs.h"

/// The handlers of every class of events, and the events that wait for them. Only `Fire` is for other threads too.
class EventPool {
public:
    template <class E> engine::Event<E&>& HandlersOf() {
        auto& handlers = m_EventHandlers[E::EventId()];
        if (!handlers) handlers = std::make_unique<TypedHandlers<E>>();
        return static_cast<TypedHandlers<E>&>(*handlers).event;
    }

    void Fire(const void* sender, Pooled<BaseEventArgs> e);
    void FireNow(const void* sender, Pooled<BaseEventArgs> e);
    /// Tells all that waits, and what its handlers fire meanwhile.
    void Update();
    void Shutdown();

private:
    struct Handlers {
        virtual ~Handlers() = default;
        virtual void Call(BaseEventArgs& e) = 0;
        virtual void Clear() = 0;
    };
    template <class E> struct TypedHandlers : Handlers {
        void Call(BaseEventArgs& e) override { event(static_cast<E&>(e)); }
        void Clear() override { event.Clear(); }
        engine::Event<E&> event;
    };

    /// Afterwards the arguments go back to their pool.
    void HandleEvent(Pooled<BaseEventArgs> e);
    Pooled<BaseEventArgs> TakeOldest();

    std::unordered_map<int, std::unique_ptr<Handlers>> m_EventHandlers;
    std::deque<Pooled<BaseEventArgs>> m_Events;
    std::mutex mutex_;  // of the queue
};
