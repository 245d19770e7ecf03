#pragma once
#include "engine/Engine.h"
#include "game/framework/core/TypeNamePair.h"
#include "game/framework/resource/LoadAsset.h"

// What exists once in a run. A class becomes such a one by naming itself: class Wallet : public Singleton<Wallet>.
// The running application owns them all, so the next one begins with none.

/// A plain object, made when it is first asked for.
template <class T> class Singleton {
public:
    static T* Instance() { return engine::Single<T>(); }
    static T* instance() { return Instance(); }
};

// Bases of what has a first step, for plain objects and components; assets have none.
class InitClass {
public:
    virtual ~InitClass() = default;
    virtual void Init() {}
};

class BehaviourInit : public engine::Component {
public:
    virtual void Init() {}
};

class AssetInit : public engine::Asset {};

/// A plain object with a first step that may already ask for the instance.
template <class T> class SingletonInit : public InitClass {
public:
    static T* instance() {
        T* one = engine::Single<T>();
        if (one && !one->initialised_) {
            one->initialised_ = true;
            static_cast<SingletonInit&>(*one).Init();
        }
        return one;
    }
    static T* Instance() { return instance(); }

private:
    bool initialised_ = false;
};

/// A component: the one that a scene holds, or else one on a new object that outlives all scenes. None while the
/// application ends.
template <class T, class Base = engine::Component> class BehaviourSingleton : public Base {
public:
    static engine::Ref<T> Instance() {
        static engine::PerRun<engine::Ref<T>> known;
        if (*known) return *known;
        const std::string name = TypeName(typeid(T));
        if (engine::Application::Current().IsQuitting()) {
            engine::Log::Warning(
                "[Singleton] Instance '{}' already destroyed on application quit. Won't create again - returning null.",
                name);
            return {};
        }
        const std::vector<engine::Ref<T>> found = engine::FindAll<T>();
        if (found.empty()) {
            const engine::Ref<engine::Object> object = engine::NewObject(name);
            object->KeepAcrossScenes();
            known = object->template Add<T>();
            static_cast<BehaviourSingleton&>(**known).Created();
            engine::Log::Info(
                "[Singleton] An instance of {0} is needed in the scene, so '{0}' was created, kept across scenes.",
                name);
        } else {
            known = found.front();
            if (found.size() > 1)
                engine::Log::Error(
                    "[Singleton] Something went really wrong  - there should never be more than 1 singleton! "
                    "Reopenning the scene might fix it.");
            else
                engine::Log::Info("[Singleton] Using instance already created: {}", (*known)->Name());
        }
        return *known;
    }
    static engine::Ref<T> instance() { return Instance(); }

protected:
    /// Runs once on an instance that was made because no scene held one.
    virtual void Created() {}
};

template <class T> class BehaviourSingletonInit : public BehaviourSingleton<T, BehaviourInit> {
protected:
    void Created() override { this->Init(); }
};

/// A component that comes and goes with its scene, or on request. A second one that wakes destroys its own object.
template <class T> class DestroyableSingleton : public engine::Component {
public:
    static engine::Ref<T> Instance() {
        if (!*_instance) _instance = engine::FindFirst<T>();
        CreateInstance();
        return *_instance;
    }
    static void CreateInstance() {
        if (!*_instance) _instance = engine::NewObject(TypeName(typeid(T)) + " (Singleton)")->template Add<T>();
    }

    void Awake() override {
        if (!*_instance) _instance = static_cast<T*>(this);
        if (_instance.Value().Get() != this) engine::Destroy(engine::Ref<engine::Object>(&GetObject()));
    }

    // --- the game itself calls none of these ---
    static void DestroyInstance() {
        if (const engine::Ref<T> one = std::exchange(*_instance, nullptr))
            engine::Destroy(engine::Ref<engine::Object>(&one->GetObject()));
    }

private:
    inline static engine::PerRun<engine::Ref<T>> _instance;
};

/// A database or record of settings, loaded once by its full type name. None when there is no such file.
template <class T> class AssetSingleton : public engine::Asset {
public:
    static engine::Ref<T> instance() {
        struct Loaded {
            bool tried = false;
            engine::Ref<T> asset;
        };
        static engine::PerRun<Loaded> loaded;
        if (!loaded->tried) {
            loaded->tried = true;
            engine::Log::Info("Loading singleton from {}", TypeName(typeid(T)));
            loaded->asset = LoadAsset<T>(TypeName(typeid(T)));
            if (loaded->asset) static_cast<AssetSingleton&>(*loaded->asset).UpdateData();
        }
        return loaded->asset;
    }

protected:
    /// Where a database builds what it looks things up in.
    virtual void UpdateData() {}
};

/// A record of settings, loaded by its short type name; one with all values at their defaults when there is no file.
template <class T> class SingleAsset : public engine::Asset {
public:
    static engine::Ref<T> Instance() {
        static engine::PerRun<engine::Ref<T>> known;
        const std::string name = TypeName(typeid(T));
        if (!*known) known = engine::Assets::Get<T>(name.substr(name.rfind('.') + 1));
        if (!*known) known = engine::Make<T>();
        return *known;
    }
};
