#pragma once
#include <functional>
#include <string_view>

#include "engine/core/Object.h"
#include "engine/core/Routine.h"

namespace engine {

struct FieldList;

/// A class of components as data names it.
struct ComponentClass {
    std::string name;
    const FieldList* fields;
    Component* (*make)();
    void* (*self)(Component*);  // the address that the field list works on
    void (*empty)(Component*);  // makes all its members those of a new one; null for a class that cannot be assigned

    static const ComponentClass* Find(std::string_view name);
    static void Add(const ComponentClass& type);
};

/// What an object does. The engine calls these hooks; none of them needs to call its base:
/// Awake and OnEnable run when the object first becomes active, before the call that did it returns; Begin runs
/// once, before the first Update, after everything in the scene is awake.
class Component : public Managed {
public:
    static const FieldList& Fields();

    Component() = default;
    Component(const Component&) = default;
    Component& operator=(const Component&) { return *this; }  // its object, class and state stay its own

    virtual void Awake() {}
    virtual void OnEnable() {}
    virtual void Begin() {}
    virtual void Update() { updates_ = false; }
    virtual void LateUpdate() { lateUpdates_ = false; }
    virtual void FixedUpdate() { fixedUpdates_ = false; }
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnApplicationPause(bool paused) {}
    virtual void OnApplicationQuit() {}
    /// Makes any object that gets this component a rectangle.
    virtual bool NeedsFrame() const { return false; }

    Object& GetObject() const { return *object_; }
    const ComponentClass& Class() const { return *class_; }
    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    /// Enabled, on an active object.
    bool IsActive() const { return live_; }

    // What its object can do, spelled shorter.
    const std::string& Name() const { return object_->name; }
    void SetActive(bool active) const { object_->SetActive(active); }
    Vec3 Position() const { return object_->Position(); }
    template <class T> Ref<T> Get() const { return object_->Get<T>(); }
    template <class T> Ref<T> GetInParents() const { return object_->GetInParents<T>(); }
    template <class T> Ref<T> GetInChildren(bool hiddenToo = false) const {
        return object_->GetInChildren<T>(hiddenToo);
    }

    /// Starts a routine: its first step runs inside this call. While this object is hidden it waits, and when the
    /// object is shown again it goes on. It ends when the object is destroyed. A reference to a routine that has ended
    /// reads as none.
    Ref<RunningRoutine> Start(Routine routine);
    /// The same for a lambda that is a coroutine: what it captures is kept as long as it runs.
    Ref<RunningRoutine> Start(std::function<Routine()> routine);
    /// One that ends for good when this object is hidden: what every showing begins anew.
    Ref<RunningRoutine> StartUntilHidden(Routine routine);
    Ref<RunningRoutine> StartUntilHidden(std::function<Routine()> routine);
    /// Ends all that were started so. Calls that come later stay.
    void StopRoutines();

    /// Calls that come later, also while this object is hidden, until it is destroyed or the result is stopped.
    Ref<RunningRoutine> After(float seconds, std::function<void()> call);
    Ref<RunningRoutine> Every(float first, float interval, std::function<void()> call);

private:
    friend class Object;
    friend class World;

    Ref<Object> object_;
    const ComponentClass* class_ = nullptr;
    bool enabled_ = true;
    bool awake_ = false;
    bool live_ = false;
    bool begun_ = false;
    bool listed_ = false;
    bool updates_ = true;  // until the empty hook was called once
    bool lateUpdates_ = true;
    bool fixedUpdates_ = true;
    int routines_ = 0;
};

template <class T> const ComponentClass& ClassOf() {
    static const ComponentClass type = [] {
        ComponentClass made{T::Fields().name ? T::Fields().name : "", &T::Fields(),
                            []() -> Component* { return new T(); },
                            [](Component* component) -> void* { return static_cast<T*>(component); }};
        if constexpr (std::is_move_assignable_v<T>)
            made.empty = [](Component* component) { *static_cast<T*>(component) = T(); };
        return made;
    }();
    return type;
}

template <class T> struct Registration {
    explicit Registration(std::string_view name) {
        ComponentClass type = ClassOf<T>();
        type.name = name.substr(name.rfind(':') + 1);
        ComponentClass::Add(type);
    }
};

}  // namespace engine

/// Lets layouts and scenes name this component class. Stands once, in its source file.
#define REGISTER(Class) REGISTER_AS(Class, __LINE__)
#define REGISTER_AS(Class, line) REGISTER_AT(Class, line)
#define REGISTER_AT(Class, line) static const ::engine::Registration<Class> registration##line(#Class);
