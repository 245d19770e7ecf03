#include "engine/core/World.h"

#include "engine/core/Application.h"
#include "engine/core/Fields.h"
#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/core/Remains.h"

namespace engine {

namespace {
Remains remains;  // empty between two runs
}

World& World::Current() { return *Application::Current().world; }

World::World() : kept_(Make<Scene>("")) { kept_->state = Scene::State::Loaded; }
World::~World() { remains.EmptyAll(); }

// --- hooks ---

template <class F> void World::Guard(const Component& component, const char* hook, F&& call) {
    try {
        call();
    } catch (const std::exception& error) {
        Log::Error("{}: {} of {} failed: {}", component.GetObject().Path(), hook, component.class_->name, error.what());
    }
}

void World::Enable(Component& component) {
    const Ref<Component> alive = &component;
    if (!component.awake_) {
        component.awake_ = true;
        Guard(component, "Awake", [&] { component.Awake(); });
    }
    if (!alive || component.live_ || !component.enabled_ || !component.object_->active_) return;
    component.live_ = true;
    component.object_->Rearranged();
    if (!component.listed_) {
        component.listed_ = true;
        listed_.push_back(alive);
    }
    if (!component.begun_) starting_.push_back(alive);
    Guard(component, "OnEnable", [&] { component.OnEnable(); });
}

void World::Disable(Component& component, bool isHidden) {
    if (isHidden) tasks.OnHidden(component);
    if (!component.live_) return;
    component.live_ = false;
    component.object_->Rearranged();
    Guard(component, "OnDisable", [&] { component.OnDisable(); });
}

void World::Run(bool Component::* wants, void (Component::*hook)(), const char* name) {
    const size_t count = listed_.size();  // those that come now have their first turn in the next frame
    for (size_t i = 0; i < count; ++i) {
        Component& component = *listed_[i];
        if (!(component.*wants) || !component.live_ || !component.IsAlive() || !component.begun_) continue;
        const Ref<Component> held = &component;
        Guard(component, name, [&] { (component.*hook)(); });
    }
}

void World::Update() {
    StepLoading();
    for (size_t i = 0; i < starting_.size(); ++i) {  // beginning may bring in more
        const Ref<Component> component = starting_[i];
        if (!component || !component->live_ || component->begun_) continue;
        component->begun_ = true;
        Guard(*component, "Begin", [&] { component->Begin(); });
    }
    starting_.clear();
    Run(&Component::updates_, &Component::Update, "Update");
}

void World::FixedUpdate() { Run(&Component::fixedUpdates_, &Component::FixedUpdate, "FixedUpdate"); }
void World::LateUpdate() { Run(&Component::lateUpdates_, &Component::LateUpdate, "LateUpdate"); }

void World::Pause(bool paused) {
    for (size_t i = 0; i < listed_.size(); ++i) {
        const Ref<Component> component = listed_[i];
        if (component) Guard(*component, "OnApplicationPause", [&] { component->OnApplicationPause(paused); });
    }
}

void World::Quit() {
    for (size_t i = 0; i < listed_.size(); ++i) {
        const Ref<Component> component = listed_[i];
        if (component) Guard(*component, "OnApplicationQuit", [&] { component->OnApplicationQuit(); });
    }
    scenes_.push_back(kept_);
    for (auto& scene : std::vector(scenes_))
        for (auto& root : std::vector(scene->roots)) DestroyNow(root.Get());
    DestroyDoomed();
    scenes_.clear();
    tasks.StopAllOf(nullptr);
    tasks.Step();  // lets go of them all
}

// --- coming and going ---

Ref<Object> World::Create(std::string name, Object* parent, Scene* scene) {
    Ref<Object> object = Make<Object>(std::move(name));
    object->parent_ = parent;
    object->scene_ = parent ? parent->scene_ : scene;
    (parent ? parent->children_ : scene->roots).push_back(object);
    return object;
}

void World::Activate(Object& object) { object.UpdateActive(); }

Ref<Object> World::NewObject(std::string name, Object* parent) {
    if (!parent && scenes_.empty()) {
        scenes_.push_back(Make<Scene>("untitled"));
        scenes_.back()->state = Scene::State::Loaded;
    }
    Ref<Object> object = Create(std::move(name), parent, parent ? nullptr : scenes_.back().operator->());
    if (parent && parent->HasFrame()) object->SetFrame({});
    Activate(*object);
    return object;
}

Ref<Object> World::CloneObject(const Object& original, Object* parent, bool keepPlace) {
    Copies copies;
    std::vector<std::pair<const Component*, Component*>> components;
    auto copy = [&](auto& copy, const Object& from, Object* parent, Scene* scene) -> Ref<Object> {
        Ref<Object> to = Create(from.name, parent, scene);
        copies[&from] = to.operator->();
        to->tag = from.tag;
        to->layer = from.layer;
        to->activeSelf_ = from.activeSelf_;
        to->position_ = from.position_;
        to->angles_ = from.angles_;
        to->rotation_ = from.rotation_;
        to->scale_ = from.scale_;
        if (from.frame_) to->frame_ = std::make_unique<Frame>(*from.frame_);
        for (const auto& component : from.components_) {
            if (!component) continue;
            Ref<Component> made = to->AddComponent(*component->class_);
            made->enabled_ = component->enabled_;
            copies[component.Identity()] = made.operator->();
            components.emplace_back(component.operator->(), made.operator->());
        }
        for (const auto& child : from.children_)
            if (child) copy(copy, *child, to.operator->(), nullptr);
        return to;
    };
    if (!parent && scenes_.empty()) NewObject("root");
    const Mat4 place = original.World();
    Ref<Object> made = copy(copy, original, parent, parent ? nullptr : scenes_.back().operator->());
    for (auto& [from, to] : components)
        from->class_->fields->Copy(to->class_->self(to), from->class_->self(const_cast<Component*>(from)), copies);
    if (keepPlace) made->SetPosition(Vec3(place[3]));
    made->activeSelf_ = true;
    Activate(*made);
    return made;
}

Ref<Object> World::BuildLayout(const Layout& layout, Object* parent) {
    if (!parent && scenes_.empty()) NewObject("root");
    const auto roots = layout.Build(parent, parent ? nullptr : scenes_.back().operator->());
    for (auto& root : roots) Activate(*root);
    return roots.empty() ? nullptr : roots.front();
}

void World::Destroy(Object* object) {
    if (!object || !object->IsAlive()) return;
    doomed_.push_back(object);
    auto end = [](auto& end, Object& object) -> void {
        object.Die();
        object.Rearranged();
        for (auto& component : object.components_) component->Die();
        for (auto& child : object.children_) end(end, *child);
    };
    end(end, *object);
}

void World::Destroy(Component* component) {
    if (!component || !component->IsAlive()) return;
    doomed_.push_back(component);
    component->object_->Rearranged();
    component->Die();
}

void World::DestroyNow(Object* object) {
    if (!object) return;
    const Ref<Object> held = object;
    Destroy(object);
    std::erase_if(doomed_, [&](const Ref<Managed>& doomed) { return doomed.Identity() == held.Identity(); });
    Finish(*object);
}

void World::Finish(Component& component) {
    const Ref<Component> held = &component;
    component.Die();
    tasks.StopAllOf(&component);
    Disable(component);
    if (!std::exchange(component.awake_, false)) return;
    Guard(component, "OnDestroy", [&] { component.OnDestroy(); });
}

void World::Finish(Object& object) {
    const Ref<Object> held = &object;
    auto finish = [&](auto& finish, Object& at) -> void {
        for (size_t i = 0; i < at.components_.size(); ++i) Finish(*at.components_[i]);
        for (size_t i = 0; i < at.children_.size(); ++i) finish(finish, *at.children_[i]);
    };
    finish(finish, object);
    if (object.parent_)
        std::erase_if(object.parent_->children_, [&](const Ref<Object>& child) { return child == &object; });
    else if (object.scene_)
        std::erase_if(object.scene_->roots, [&](const Ref<Object>& root) { return root == &object; });
    // Letting go of each other ends the circle of references; plain fields stay for who still holds one.
    auto release = [](auto& release, Object& at) -> void {
        for (auto& child : at.children_) release(release, *child);
        at.active_ = false;
        at.parent_ = nullptr;
        at.scene_ = nullptr;
        for (const auto& component : at.components_) remains.Add(*component);
        at.components_.clear();
        at.children_.clear();
    };
    release(release, object);
}

void World::DestroyDoomed() {
    for (size_t i = 0; i < doomed_.size(); ++i) {  // hooks may doom more
        const Ref<Managed> doomed = doomed_[i];
        if (auto object = doomed.As<Object>(); object.Identity())
            Finish(*object);
        else if (auto component = doomed.As<Component>(); component.Identity()) {
            Finish(*component);
            std::erase_if(component->object_->components_,
                          [&](const Ref<Component>& other) { return other == component; });
        }
    }
    doomed_.clear();
    std::erase_if(listed_, [](const Ref<Component>& component) {
        if (component && component->live_) return false;
        component->listed_ = false;
        return true;
    });
    auto unloading = std::exchange(unloading_, {});
    if (!unloading.empty()) remains.Age();
    for (auto& [scene, done] : unloading) {
        scene->state = Scene::State::Gone;
        std::erase(scenes_, scene);
        sceneUnloaded(scene->name);
        if (done) done();
    }
}

// --- scenes ---

Ref<Scene> World::LoadScene(std::string_view name, bool additive, std::function<void(Ref<Scene>)> done) {
    Ref<Scene> scene = Make<Scene>(std::string(name));
    loading_.push_back({scene, additive, std::move(done)});
    return scene;
}

void World::StepLoading() {
    for (size_t i = 0; i < loading_.size();) {
        Scene& scene = *loading_[i].scene;
        const bool waits = std::any_of(scenes_.begin(), scenes_.end(), [&](const Ref<Scene>& other) {
            return other->name == scene.name && other->state == Scene::State::Unloading;
        });
        if (waits || scene.progress == 0) {  // at least one frame passes between asking and having
            if (!waits) scene.progress = 0.5f;
            ++i;
            continue;
        }
        Loading load = std::move(loading_[i]);
        loading_.erase(loading_.begin() + i);
        Ref<Layout> layout = Assets::Get<Layout>("scenes/" + scene.name);
        if (!layout) {
            scene.state = Scene::State::Failed;
            scene.problem = "there is no scene \"" + scene.name + "\"";
        } else {
            if (!load.additive)
                for (auto& other : std::vector(scenes_)) UnloadScene(other);
            scenes_.push_back(load.scene);
            layout->Build(nullptr, load.scene.operator->());
            scene.state = Scene::State::Loaded;
            scene.progress = 1;
            for (auto& root : std::vector(scene.roots)) Activate(*root);
            sceneLoaded(load.scene);
        }
        if (load.done) load.done(load.scene);
    }
}

void World::UnloadScene(const Ref<Scene>& scene, std::function<void()> done) {
    if (!scene || scene->state != Scene::State::Loaded) return;
    scene->state = Scene::State::Unloading;
    for (auto& root : std::vector(scene->roots)) Destroy(root.Get());
    unloading_.emplace_back(scene, std::move(done));
}

Ref<Scene> World::FindScene(std::string_view name) const {
    for (const auto& scene : scenes_)
        if (scene->name == name && scene->state == Scene::State::Loaded) return scene;
    return {};
}

void World::Visit(const std::function<void(Object&)>& visit, bool hiddenToo) const {
    auto walk = [&](auto& walk, Object& object) -> void {
        if (!object.IsAlive() || (!hiddenToo && !object.active_)) return;
        visit(object);
        for (size_t i = 0; i < object.children_.size(); ++i) walk(walk, *object.children_[i]);
    };
    for (const auto& scene : scenes_)
        for (const auto& root : scene->roots) walk(walk, *root);
    for (const auto& root : kept_->roots) walk(walk, *root);
}

// --- for everyone ---

Ref<Object> NewObject(std::string name, Object* parent) { return World::Current().NewObject(std::move(name), parent); }
void Destroy(const Ref<Object>& object) { World::Current().Destroy(object.Get()); }
void Destroy(const Ref<Object>& object, float seconds) {
    if (object) Tasks::After(seconds, [object] { Destroy(object); }, object.Get());
}
void Destroy(const Ref<Component>& component) { World::Current().Destroy(component.Get()); }
void DestroyNow(const Ref<Object>& object) { World::Current().DestroyNow(object.Get()); }

Ref<Object> FindObject(std::string_view tail, bool hiddenToo) {
    Ref<Object> found;
    const std::string end = "/" + std::string(tail);
    World::Current().Visit(
        [&](Object& object) {
            if (!found && end.ends_with(object.name) && ("/" + object.Path()).ends_with(end)) found = &object;
        },
        hiddenToo);
    return found;
}

}  // namespace engine
