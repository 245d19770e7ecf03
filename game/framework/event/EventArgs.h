#pragma once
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
