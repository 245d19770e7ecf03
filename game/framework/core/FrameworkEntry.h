#pragma once
#include <typeindex>
#include <vector>

#include "engine/core/Application.h"
#include "game/framework/core/FrameworkModule.h"

/// The registry of modules.
class FrameworkEntry {
public:
    /// A second module of the same class is ignored.
    static void RegisterModule(const engine::Ref<IFrameworkModule>& module);

    /// The module of exactly that class. One that is no component is made when it is first asked for.
    template <class T> static engine::Ref<T> GetModule() {
        static_assert(!std::is_abstract_v<T>, "modules are found by their own class, not by an interface");
        engine::Ref<T> found = Find(typeid(T)).template As<T>();
        if constexpr (!std::is_base_of_v<engine::Component, T>) {
            if (!found) {
                found = engine::Make<T>();
                Insert(found);
            }
        }
        return found;
    }

    static void Init();
    static void Update(float elapseSeconds, float realElapseSeconds);
    /// In the same order as everything else; the registry is empty afterwards.
    static void Shutdown();

    // --- the game itself calls none of these ---
    /// The module of a class that is known only at run time. Plain modules are made if they are a `KnownType`.
    static engine::Ref<IFrameworkModule> GetModule(std::type_index type);

private:
    using Modules = std::vector<engine::Ref<IFrameworkModule>>;
    static engine::Ref<IFrameworkModule> Find(std::type_index type);
    static void Insert(const engine::Ref<IFrameworkModule>& module);
    inline static engine::PerRun<Modules> modules_;
};

template <class T> engine::Ref<T> FrameworkModule::GetFrameworkModule() { return FrameworkEntry::GetModule<T>(); }
