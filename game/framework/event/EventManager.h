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
class BaseEventArgs : public IReference {};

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
        auto& event = HandlersOf<E>().event;
        const engine::Delegate<E&> delegate(owner, handler);
        if (!event.Has(delegate)) event.Add(delegate);
    }
    template <class T, class C, class E> void Unsubscribe(T* owner, void (C::*handler)(E&)) {
        HandlersOf<E>().event.Remove(engine::Delegate<E&>(owner, handler));
    }
    template <class T, class C, class E> bool Check(T* owner, void (C::*handler)(E&)) {
        return HandlersOf<E>().event.Has(engine::Delegate<E&>(owner, handler));
    }

    /// Tells the subscribers in the next update, in the order of firing; from any thread. What a handler fires
    /// meanwhile is told in the same update.
    void Fire(Pooled<BaseEventArgs> e);
    /// Tells them before it returns.
    void FireNow(Pooled<BaseEventArgs> e);

    int Priority() const override { return ModulePriority::Event; }
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override;

private:
    struct Handlers {
        virtual ~Handlers() = default;
        virtual void Call(BaseEventArgs& e) = 0;
    };
    template <class E> struct TypedHandlers : Handlers {
        void Call(BaseEventArgs& e) override { event(static_cast<E&>(e)); }
        engine::Event<E&> event;
    };
    template <class E> TypedHandlers<E>& HandlersOf() {
        auto& handlers = handlers_[typeid(E)];
        if (!handlers) handlers = std::make_unique<TypedHandlers<E>>();
        return static_cast<TypedHandlers<E>&>(*handlers);
    }

    std::unordered_map<std::type_index, std::unique_ptr<Handlers>> handlers_;
    std::deque<Pooled<BaseEventArgs>> events_;
    std::mutex mutex_;  // of the queue
};
