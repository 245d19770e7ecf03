#pragma once
#include <array>
#include <cstring>
#include <functional>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Ref.h"

namespace engine {

/// Something to call that knows whom it calls: it does nothing once that object is gone, and does not keep it alive.
/// Two delegates of the same object and method are equal.
template <class... A> class Delegate {
public:
    Delegate() = default;
    template <class T, class C>
        requires std::is_base_of_v<C, T>
    Delegate(T* target, void (C::*method)(A...)) : target_(target) {
        static_assert(sizeof(method) <= sizeof(method_));
        std::memcpy(method_.data(), &method, sizeof(method));
        call_ = [target, method](A... values) { (target->*method)(values...); };
        EndWith(target);
    }
    /// A lambda that ends with its owner. Equal only to its own copies.
    template <class T, class F>
        requires(std::is_invocable_v<F, A...> && !std::is_member_pointer_v<F>)
    Delegate(T* owner, F call) : target_(owner), call_(std::move(call)) {
        Number();
        EndWith(owner);
    }
    template <class T, class F> Delegate(const Ref<T>& target, F call) : Delegate(target.operator->(), call) {}
    template <class F>
        requires(std::is_invocable_v<F, A...> && !std::is_same_v<std::decay_t<F>, Delegate>)
    Delegate(F call) : call_(std::move(call)) {
        Number();
    }

    void operator()(A... values) const {
        if (!IsAlive()) return;
        const Ref<Managed> owner = life_.Keep();  // the call may drop the last reference to it
        call_(values...);
    }
    bool IsAlive() const { return call_ && !life_.IsOver(); }
    explicit operator bool() const { return IsAlive(); }
    const void* Target() const { return target_; }
    friend bool operator==(const Delegate& a, const Delegate& b) {
        return a.target_ == b.target_ && a.method_ == b.method_;
    }

private:
    template <class T> void EndWith(T* target) {
        if constexpr (std::is_base_of_v<Managed, T>) {
            if (target)
                life_ = Watch(*target);
            else
                call_ = nullptr;
        }
    }
    void Number() {
        static uint64_t last = 0;
        ++last;
        std::memcpy(method_.data(), &last, sizeof(last));
    }

    const void* target_ = nullptr;
    std::array<char, 16> method_{};
    std::function<void(A...)> call_;
    Watch life_;
};

/// The one event type: handlers in the order they came. They may add and remove handlers, themselves too,
/// while being called; one added during a call is first called the next time.
template <class... A> class Event {
public:
    using Handler = Delegate<A...>;

    Event() = default;
    Event(const Event&) {}  // a copied template does not inherit its listeners
    Event& operator=(const Event&) { return *this; }

    Handler Add(Handler handler) {
        if (!calling_ && handlers_.size() == handlers_.capacity())
            DropEnded();  // an event that is never raised stays short
        handlers_.push_back(handler);
        return handler;
    }
    template <class T, class F> Handler Add(T owner, F call) { return Add(Handler(owner, call)); }

    void Remove(const Handler& handler) {
        for (size_t i = 0; i < handlers_.size(); ++i) {
            if (!handlers_[i].IsAlive() || handlers_[i] != handler) continue;
            RemoveAt(i);
            return;
        }
    }
    template <class T, class F> void Remove(T owner, F method) { Remove(Handler(owner, method)); }
    /// One that has ended does not count: a new owner may lie at the address of its own.
    bool Has(const Handler& handler) const {
        for (const Handler& other : handlers_)
            if (other.IsAlive() && other == handler) return true;
        return false;
    }
    void RemoveAll(const void* target) {
        for (size_t i = handlers_.size(); i-- > 0;)
            if (handlers_[i].Target() == target) RemoveAt(i);
    }
    void Clear() {
        for (size_t i = handlers_.size(); i-- > 0;) RemoveAt(i);
    }
    size_t Count() const {
        size_t count = 0;
        for (const Handler& handler : handlers_) count += handler.IsAlive();
        return count;
    }
    bool Empty() const { return Count() == 0; }

    void operator()(A... values) {
        const size_t count = handlers_.size();
        ++calling_;
        struct Done {
            Event* event;
            ~Done() {
                if (--event->calling_ == 0) event->DropEnded();
            }
        } done{this};
        for (size_t i = 0; i < count && i < handlers_.size(); ++i) {
            const Handler handler = handlers_[i];  // the list may grow and move under the call
            try {
                handler(values...);
            } catch (const std::exception& error) {
                Log::Error("An event's handler failed: {}", error.what());  // the others are told all the same
            }
        }
    }

private:
    void DropEnded() {
        std::erase_if(handlers_, [](const Handler& handler) { return !handler.IsAlive(); });
    }
    void RemoveAt(size_t i) {
        if (calling_)
            handlers_[i] = Handler();
        else
            handlers_.erase(handlers_.begin() + i);
    }

    std::vector<Handler> handlers_;
    int calling_ = 0;
};

}  // namespace engine
