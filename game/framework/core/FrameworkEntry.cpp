#include "game/framework/core/FrameworkEntry.h"

#include "game/framework/core/FrameworkException.h"
#include "game/framework/core/KnownType.h"
#include "game/framework/log/FrameworkLog.h"
#include "game/framework/pool/ReferencePool.h"

using namespace engine;

void FrameworkModule::Awake() { FrameworkEntry::RegisterModule(this); }

void FrameworkEntry::RegisterModule(const Ref<IFrameworkModule>& module) {
    if (!module) throw FrameworkException("Framework module is invalid.");
    if (!Find(typeid(*module)).Identity()) Insert(module);
}

Ref<IFrameworkModule> FrameworkEntry::Find(std::type_index type) {
    for (const auto& module : *modules_)
        if (typeid(*module) == type) return module;
    return {};
}

void FrameworkEntry::Insert(const Ref<IFrameworkModule>& module) {
    Modules& modules = *modules_;
    const auto after = std::find_if(modules.begin(), modules.end(),
                                    [&](const auto& other) { return other->Priority() > module->Priority(); });
    modules.insert(after, module);
}

Ref<IFrameworkModule> FrameworkEntry::GetModule(std::type_index type) {
    if (const Ref<IFrameworkModule> found = Find(type); found.Identity()) return found;
    if (ComponentClass::Find(TypeName(type))) return {};  // only a scene brings these
    const KnownType* known = KnownType::Find(type);
    if (!known || !known->makeManaged) throw std::runtime_error("Can not create module '" + TypeName(type) + "'.");
    const Ref<IFrameworkModule> made = known->makeManaged().As<IFrameworkModule>();
    if (!made) throw std::bad_cast();
    Insert(made);
    return made;
}

// A module that comes during a walk takes part from the next on.

void FrameworkEntry::Init() {
    for (const auto& module : Modules(*modules_)) module->OnInit();
}

void FrameworkEntry::Update(float elapseSeconds, float realElapseSeconds) {
    static PerRun<Modules> walked;
    if (walked->size() != modules_->size()) walked = *modules_;  // modules come, but never go one by one
    for (const auto& module : *walked)
        if (module) module->OnUpdate(elapseSeconds, realElapseSeconds);
}

void FrameworkEntry::Shutdown() {
    // The scene is being torn down: modules may already read as none, but their code still has to tidy up.
    for (const auto& module : Modules(*modules_)) module->Shutdown();
    modules_->clear();
    ReferencePool::ClearAll();
    FrameworkLog::SetLogHelper(nullptr);
}
