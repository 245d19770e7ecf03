#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace engine {

class Layout;

/// A tree of objects that comes and goes as one.
class Scene : public Managed {
public:
    enum class State { Loading, Loaded, Unloading, Failed, Gone };

    explicit Scene(std::string name) : name(std::move(name)) {}
    std::string name;
    State state = State::Loading;
    std::string problem;  // why it failed
    float progress = 0;
    std::vector<Ref<Object>> roots;

    bool IsDone() const { return state != State::Loading && state != State::Unloading; }
};

/// All scenes and objects, and the order in which a frame calls them.
class World {
public:
    static World& Current();

    World();
    ~World();

    /// Loads "scenes/<name>.layout" over the next frames; watch the result's state. While a scene of that name is
    /// still unloading, loading waits for it. Without `additive` all other scenes go once it is there.
    Ref<Scene> LoadScene(std::string_view name, bool additive = true, std::function<void(Ref<Scene>)> done = {});
    /// The scene goes at the end of the frame.
    void UnloadScene(const Ref<Scene>& scene, std::function<void()> done = {});
    Ref<Scene> FindScene(std::string_view name) const;  // loaded ones
    const std::vector<Ref<Scene>>& Scenes() const { return scenes_; }
    Event<Ref<Scene>> sceneLoaded;
    Event<std::string> sceneUnloaded;

    Ref<Object> NewObject(std::string name, Object* parent = nullptr);
    Ref<Object> CloneObject(const Object& original, Object* parent, bool keepPlace);
    Ref<Object> BuildLayout(const Layout& layout, Object* parent);  // answers its first object
    void Destroy(Object* object);
    void Destroy(Component* component);
    void DestroyNow(Object* object);

    /// Every object of the loaded scenes in hierarchy order, kept ones last.
    void Visit(const std::function<void(Object&)>& visit, bool hiddenToo = false) const;

    // the parts of a frame, called by the application in this order
    void Update();
    void FixedUpdate();
    void LateUpdate();
    void DestroyDoomed();
    void Pause(bool paused);
    void Quit();  // tells every component, then tears all down

    Tasks tasks;

private:
    friend class Object;
    friend class Component;

    void Enable(Component& component);
    void Disable(Component& component, bool isHidden = true);
    friend class Layout;
    /// An object without hooks run yet; Activate runs them.
    Ref<Object> Create(std::string name, Object* parent, Scene* scene);
    void Activate(Object& object);
    void Finish(Object& object);  // the last hooks; lets go of everything below
    void Finish(Component& component);
    void StepLoading();
    template <class F> void Guard(const Component& component, const char* hook, F&& call);
    void Run(bool Component::* wants, void (Component::*hook)(), const char* name);

    struct Loading {
        Ref<Scene> scene;
        bool additive;
        std::function<void(Ref<Scene>)> done;
    };
    std::vector<Ref<Scene>> scenes_;  // the last one holds what outlives scene changes
    Ref<Scene> kept_;
    std::vector<Loading> loading_;
    std::vector<std::pair<Ref<Scene>, std::function<void()>>> unloading_;
    std::vector<Ref<Component>> starting_;
    std::vector<Ref<Component>> listed_;
    std::vector<Ref<Managed>> doomed_;
};

/// Makes an empty object; below `parent`, or at the top of the newest scene.
Ref<Object> NewObject(std::string name, Object* parent = nullptr);
inline Ref<Object> NewObject(std::string name, const Ref<Object>& parent) {
    return NewObject(std::move(name), parent.Get());
}

/// A deep copy of an object, or of the object of a component, whose inner references point into the copy.
/// It is shown even if the template is hidden.
template <class T, class P = Object> Ref<T> Clone(const Ref<T>& original, const Ref<P>& parent);
template <class T> Ref<T> Clone(const Ref<T>& original, Object* parent = nullptr);

/// References to the object, its components and all below it read as none from here on; it goes at the frame's end.
void Destroy(const Ref<Object>& object);
void Destroy(const Ref<Object>& object, float seconds);
void Destroy(const Ref<Component>& component);  // the component alone
void DestroyNow(const Ref<Object>& object);

/// The first component of that class, or interface, in the loaded scenes.
template <class T> Ref<T> FindFirst(bool hiddenToo = false) {
    Ref<T> first;
    World::Current().Visit(
        [&](Object& object) {
            if (!first) first = object.Get<T>();
        },
        hiddenToo);
    return first;
}
template <class T> std::vector<Ref<T>> FindAll(bool hiddenToo = false) {
    std::vector<Ref<T>> all;
    World::Current().Visit(
        [&](Object& object) {
            for (auto& found : object.GetAll<T>()) all.push_back(found);
        },
        hiddenToo);
    return all;
}
/// The first object whose path ends so.
Ref<Object> FindObject(std::string_view tail, bool hiddenToo = false);

template <class T> Ref<T> Clone(const Ref<T>& original, Object* parent) {
    if constexpr (std::is_same_v<T, Object>)
        return World::Current().CloneObject(*original, parent, false);
    else {
        // The copy's component stands where the template's does.
        const Component& component = *original;
        const auto& all = component.GetObject().Components();
        size_t index = 0;
        while (index < all.size() && !(all[index] == &component)) ++index;
        return World::Current()
            .CloneObject(component.GetObject(), parent, false)
            ->Components()
            .at(index)
            .template As<T>();
    }
}
template <class T, class P> Ref<T> Clone(const Ref<T>& original, const Ref<P>& parent) {
    if constexpr (std::is_same_v<P, Object>)
        return Clone(original, parent.Get());
    else
        return Clone(original, parent ? &parent->GetObject() : nullptr);
}

}  // namespace engine
