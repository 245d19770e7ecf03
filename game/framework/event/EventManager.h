#pragma once
#include <deque>
#include <memory>
#include <mutex>
#include <typeindex>
#include <unordered_map>

#include "engine/core/Event.h"
#include "game/framework/core/FrameworkModule.h"
#include "game/framework/pool/ReferencePool.h"

/// Base of what events carry. They come from the pool and go back to it once everybody was told: a handler copies what
/// it wants to keep.
class BaseEventArgs : public IReference {
public:
    /// The same for all events of a class, in this run.
    virtual int Id() const = 0;
    const void* Sender = nullptr;  // who fired it, if they said so

protected:
    static int NextId();
};

/// Base to derive an event class from:
///
///     struct UserScoreEventArgs : EventArgs<UserScoreEventArgs> {
///         UserScoreEventArgs(int score = 0) : userScore(score) {}
///         int userScore;
///     };
template <class T> struct EventArgs : BaseEventArgs {
    template <class... A> static Pooled<T> Create(A&&... values) {
        Pooled<T> args = ReferencePool::Acquire<T>();
        if constexpr (sizeof...(A) > 0) *args = T(std::forward<A>(values)...);
        return args;
    }
    static int EventId() {
        static const int id = NextId();
        return id;
    }
    int Id() const override { return EventId(); }
    void Clear() override { static_cast<T&>(*this) = T(); }
};

/// Lets features learn what happened without knowing each other.
///
///     GameModule::Event->Subscribe(this, &QuestManager::OnCollected);  // void OnCollected(QuestEventArgs& e)
///     GameModule::Event->Fire(QuestEventArgs::Create(collected));
///
/// A subscription ends with its owner.
class EventManager : public engine::Managed, public IFrameworkModule {
public:
    /// The same method of the same object is called once, however often it subscribes.
    template <class T, class C, class E> void Subscribe(T* owner, void (C::*handler)(E&)) {
        if (!owner || !handler) return;
        auto& event = HandlersOf<E>().event;
        const engine::Delegate<E&> delegate(owner, handler);
        if (!event.Has(delegate)) event.Add(delegate);
    }
    template <class T, class C, class E> void Unsubscribe(T* owner, void (C::*handler)(E&)) {
        HandlersOf<E>().event.Remove(Checked(owner, handler));
    }
    template <class T, class C, class E> bool Check(T* owner, void (C::*handler)(E&)) {
        return HandlersOf<E>().event.Has(Checked(owner, handler));
    }

    /// Tells the subscribers in the next update, in the order of firing; from any thread. What a handler fires
    /// meanwhile is told in the same update.
    void Fire(Pooled<BaseEventArgs> e);
    /// Tells them before it returns.
    void FireNow(Pooled<BaseEventArgs> e);

    // The same, for handlers that want to know who it was.
    void Fire(const void* sender, Pooled<BaseEventArgs> e);
    void FireNow(const void* sender, Pooled<BaseEventArgs> e);

    int Priority() const override { return ModulePriority::Event; }
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override;

private:
    template <class T, class C, class E> static engine::Delegate<E&> Checked(T* owner, void (C::*handler)(E&)) {
        if (!owner || !handler) throw std::runtime_error("Event handler is invalid.");
        return {owner, handler};
    }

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
    template <class E> TypedHandlers<E>& HandlersOf() {
        auto& handlers = m_EventHandlers[E::EventId()];
        if (!handlers) handlers = std::make_unique<TypedHandlers<E>>();
        return static_cast<TypedHandlers<E>&>(*handlers);
    }

    std::unordered_map<int, std::unique_ptr<Handlers>> m_EventHandlers;
    std::deque<Pooled<BaseEventArgs>> m_Events;
    std::mutex mutex_;  // of the queue
};
