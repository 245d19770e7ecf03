#pragma once
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <type_traits>
#include <utility>

#include "engine/core/Recycle.h"

namespace engine {

/// Whatever others may still know after its end: objects, components, assets, tweens.
/// Made with Make<T>(); used on the main thread only.
class Managed {
public:
    Managed() = default;
    Managed(const Managed&) : Managed() {}
    Managed& operator=(const Managed&) { return *this; }
    virtual ~Managed() { LeaveWatchers(); }

    bool IsAlive() const { return alive_; }

    static void* operator new(size_t size) { return TakeMemory(size); }
    static void operator delete(void* memory, size_t size) { ReturnMemory(memory, size); }

protected:
    /// From here on every reference to this reads as none. The memory stays while a reference is left,
    /// so that code which still holds one can read plain fields.
    void Die() { alive_ = false; }
    void Revive() { alive_ = true; }

private:
    template <class> friend class Ref;
    friend class Watch;

    /// What watchers hold in place of the object; it stays as long as one of them, or the object, does.
    struct Trace {
        Managed* of;
        uint32_t holders = 1;

        void Release() {
            if (--holders == 0) delete this;
        }
        static void* operator new(size_t size) { return TakeMemory(size); }
        static void operator delete(void* memory, size_t size) { ReturnMemory(memory, size); }
    };
    void LeaveWatchers() {
        if (!trace_) return;
        trace_->of = nullptr;
        std::exchange(trace_, nullptr)->Release();
    }

    mutable Trace* trace_ = nullptr;
    mutable uint32_t references_ = 1;  // its maker's; Make hands it to the first Ref
    bool alive_ = true;
};

struct NothingThere : std::logic_error {
    NothingThere() : std::logic_error("A reference that holds nothing was used.") {}
};

/// The one handle type. Reads as none once its object is destroyed; comparing identity still works then.
/// T may be an interface as long as the reference was set from a Managed class.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class U>
        requires(std::is_convertible_v<U*, T*> && std::is_base_of_v<Managed, U>)
    Ref(U* target) : pointer_(target), life_(const_cast<std::remove_const_t<U>*>(target)) {
        Hold();
    }
    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : pointer_(other.pointer_), life_(other.life_) {
        Hold();
    }
    Ref(const Ref& other) : pointer_(other.pointer_), life_(other.life_) { Hold(); }
    Ref(Ref&& other) noexcept
        : pointer_(std::exchange(other.pointer_, nullptr)), life_(std::exchange(other.life_, nullptr)) {}
    ~Ref() { Drop(); }

    Ref& operator=(Ref other) noexcept {
        std::swap(pointer_, other.pointer_);
        std::swap(life_, other.life_);
        return *this;
    }

    explicit operator bool() const { return life_ && life_->IsAlive(); }
    /// The target, or null once it is destroyed.
    T* Get() const { return *this ? pointer_ : nullptr; }
    /// Reaches destroyed targets too: their plain fields stay readable.
    T* operator->() const {
        if (!pointer_) throw NothingThere();
        return pointer_;
    }
    T& operator*() const { return *operator->(); }

    /// The same object seen as a class or interface that it may or may not have.
    template <class U> Ref<U> As() const {
        Ref<U> result;
        if (U* cast = life_ ? dynamic_cast<U*>(life_) : nullptr) {
            result.pointer_ = cast;
            result.life_ = life_;
            result.Hold();
        }
        return result;
    }
    /// Takes over the reference that a new object is born with.
    static Ref Adopt(T* made) {
        Ref result(made);
        --result.life_->references_;
        return result;
    }

    const void* Identity() const { return life_; }
    friend bool operator==(const Ref& a, const Ref& b) { return a.life_ == b.life_; }
    friend bool operator==(const Ref& a, const T* b) { return a.pointer_ == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

private:
    template <class> friend class Ref;

    void Hold() const {
        if (life_) ++life_->references_;
    }
    void Drop() {
        if (!life_ || --life_->references_ > 0) return;
        life_->LeaveWatchers();  // nobody may call it while its destructors run
        delete life_;
    }

    T* pointer_ = nullptr;
    Managed* life_ = nullptr;
};

/// Knows whether an object still lives, without keeping it.
class Watch {
public:
    Watch() = default;
    explicit Watch(const Managed& target) {
        if (!target.trace_) target.trace_ = new Managed::Trace{const_cast<Managed*>(&target)};
        trace_ = target.trace_;
        ++trace_->holders;
    }
    Watch(const Watch& other) : trace_(other.trace_) {
        if (trace_) ++trace_->holders;
    }
    Watch& operator=(Watch other) noexcept {
        std::swap(trace_, other.trace_);
        return *this;
    }
    ~Watch() {
        if (trace_) trace_->Release();
    }

    /// True once what it watches is destroyed or freed; never, when it watches nothing.
    bool IsOver() const { return trace_ && !(trace_->of && trace_->of->IsAlive()); }
    /// Keeps the object for a while, such as for a call.
    Ref<Managed> Keep() const { return trace_ ? trace_->of : nullptr; }

private:
    Managed::Trace* trace_ = nullptr;
};

template <class T, class... Args> Ref<T> Make(Args&&... args) {
    return Ref<T>::Adopt(new T(std::forward<Args>(args)...));
}

}  // namespace engine

template <class T> struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& ref) const { return std::hash<const void*>()(ref.Identity()); }
};
