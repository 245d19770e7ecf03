/*
 * Keeps copies of effects ready, so that showing one seldom means building it. Each number has a
 * pool with two lists: Spawn takes the front copy of the waiting list and files it as handed out,
 * and DeSpawn puts it back at the end. The objType on a copy carries its pool's number, by which a
 * returned object finds its way home, and a count of uses, by which a late timer sees that the
 * copy has moved on. Ins sets everything up at its first call.
 */
#include "game/Match3Core/runtime/PoolManager.h"

#include "engine/core/Application.h"
#include "engine/core/World.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/ElementConfig.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/objType.h"

namespace Match3Core {

using engine::Object;
using engine::Ref;

// --- one pool ---

namespace {
/// Lets its particles fly once, unseen: the memory for them is then there when it is first shown.
void Rehearse(Object& effect) {
    for (const auto& particles : effect.GetAllInChildren<engine::ParticleSystem>(true)) {
        particles->Play();
        // With a delay of 0.5 and a duration of 2, the system is advanced 2.5 seconds and one
        // step. The step makes even a burst without delay or duration run.
        const float births = particles->loop ? particles->life.y : particles->duration;  // 0 for a single burst
        particles->Advance(particles->delay + births + UpdateManager::step);
        particles->Stop();
        particles->Pause();
        particles->Clear();
    }
}
}  // namespace

OnePrefabPool::OnePrefabPool(int name, Template prefab, Ref<Object> parent, int num)
    : name(name), PrefabForInstantiateNum(num), Prefab(std::move(prefab)), CollectionObj(std::move(parent)) {
    PrefabDeActiveList.reserve(num);
    Fill(num);
}

// The number is a level to reach, not an amount to add: with 3 waiting, Fill(5) makes 2 and
// Fill(2) none.
void OnePrefabPool::Fill(int num) {
    while (int(PrefabDeActiveList.size()) < num) {
        if (!PrefabCollection) PrefabCollection = engine::NewObject("", CollectionObj);
        const Ref<Object> copy = Prefab(*PrefabCollection);
        // A template that gives nothing would otherwise keep this loop going for ever.
        if (!copy) return;
        PrefabCollection->name = copy->name + "_Collection";
        copy->SetActive(false);
        Rehearse(*copy);
        copy->Add<objType>()->Remember(name);
        PrefabDeActiveList.push_back(copy);
    }
}

Ref<Object> OnePrefabPool::Spawn(Object* parent, bool isActive) {
    // A waiting copy may have been destroyed meanwhile; its empty reference is dropped here,
    // before anyone gets it.
    while (!CheckListIsNull(PrefabDeActiveList) && !PrefabDeActiveList.front()) {
        DebugUtils::Log(DebugType::Other, "{}       PrefabDeActiveList[0] is null ", name);
        PrefabDeActiveList.erase(PrefabDeActiveList.begin());
    }
    if (CheckListIsNull(PrefabDeActiveList)) Fill(growth);
    if (CheckListIsNull(PrefabDeActiveList)) return {};
    const Ref<Object> copy = PrefabActiveList.emplace_back(std::move(PrefabDeActiveList.front()));
    PrefabDeActiveList.erase(PrefabDeActiveList.begin());
    copy->Get<objType>()->Show();
    copy->SetParent(parent);
    copy->SetActive(isActive);
    return copy;
}

// A copy that is not handed out is ignored, so returning one twice cannot list it twice and give
// it to two users. An empty reference only clears the empty entries from the active list.
void OnePrefabPool::DeSpawn(const Ref<Object>& prefabToPool) {
    if (!std::erase(PrefabActiveList, prefabToPool) || !prefabToPool) return;
    prefabToPool->SetActive(false);
    prefabToPool->StopRoutines();
    prefabToPool->SetParent(PrefabCollection.Get());
    PrefabDeActiveList.push_back(prefabToPool);
}

// --- all of them ---

PoolManager& PoolManager::Ins() {
    PoolManager& pools = *engine::Single<PoolManager>();
    // Init must come before the loading, because each pool added takes poolObjParent as the root
    // of its copies.
    if (!pools.poolObjParent.Identity()) {
        pools.Init();
        ElementConfig::Instance().LoadPoolObject();
    }
    return pools;
}

void PoolManager::Init() {
    ClearDic();
    poolObjParent = engine::NewObject("PoolObjParent");
    poolObjParent->SetActive(false);  // copies wake when they are first used
    poolObjParent->KeepAcrossScenes();
}

void PoolManager::AddObjPool(int name, OnePrefabPool::Template prefab, int num) {
    if (HasPool(name)) return engine::Log::Error("The effect {} is described twice.", name);
    // The first name is the key, the second goes to the pool's constructor, which makes its copies
    // at once.
    PoolScriptsDic.try_emplace(name, name, std::move(prefab), poolObjParent, num);
}

void PoolManager::Replenish() {
    // Pools that have grown past their first number keep the surplus.
    for (auto& [name, pool] : PoolScriptsDic) pool.Fill(pool.PrefabForInstantiateNum);
}

void PoolManager::Prepare(int name, int num) {
    if (const auto pool = PoolScriptsDic.find(name); pool != PoolScriptsDic.end()) pool->second.Fill(num);
}

Ref<Object> PoolManager::SpawnEffect(int name, const Ref<Object>& parent, bool isActive) {
    const auto pool = PoolScriptsDic.find(name);
    if (pool == PoolScriptsDic.end()) {
        DebugUtils::LogError(DebugType::Battle, "{0} PoolObject not found", name);
        return engine::NewObject("", parent);
    }
    const Ref<Object> copy = pool->second.Spawn(parent.Get(), isActive);
    const Match3Logic* logic = Match3Logic::Instance();
    // PauseEffect reaches only copies already handed out, so one spawned during a pause is stopped
    // here.
    if (copy && logic && logic->updates.isPause()) copy->Get<objType>()->Pause();
    return copy;
}

Ref<Object> PoolManager::SpawnEffect(int name, bool isActive) {
    return PoolScriptsDic.at(name).Spawn(nullptr, isActive);
}

void PoolManager::Return(const Ref<Object>& obj) {
    const Ref<objType> copy = obj->Get<objType>();
    const auto pool = copy ? PoolScriptsDic.find(copy->type) : PoolScriptsDic.end();
    if (pool == PoolScriptsDic.end()) return Destroy(obj);
    pool->second.DeSpawn(obj);
}

void PoolManager::DeSpawnEffect(const Ref<Object>& obj, float time, std::function<void()> action) {
    if (!obj) return;
    const Ref<objType> copy = obj->Get<objType>();
    // The count of uses is taken now and compared when time is up: if it was 3 and is 4 by then,
    // the copy serves someone else and stays out. The action may itself destroy the object, hence
    // the second check; if the object is gone beforehand, the action does not run.
    UpdateManager::Instance().AddTimer(time - UpdateManager::step,
                                       [this, obj, copy, use = copy ? copy->uses : 0, action = std::move(action)] {
                                           if (!obj) return;
                                           if (action) action();
                                           if (obj && (!copy || copy->uses == use)) Return(obj);  // else: another's now
                                       });
}

void PoolManager::DeSpawnAllEffect() {
    for (auto& [name, pool] : PoolScriptsDic)
        while (!pool.PrefabActiveList.empty()) {
            // Held by value, because DeSpawn erases the entry from this very list; that also ends
            // the loop.
            const Ref<Object> copy = pool.PrefabActiveList.back();
            if (copy->name == "DX_MToB") DebugUtils::Log(DebugType::Other, "#####");  // a leftover move still flew
            pool.DeSpawn(copy);
        }
}

void PoolManager::PauseEffect() {
    for (auto& [name, pool] : PoolScriptsDic)
        for (const Ref<Object>& copy : pool.PrefabActiveList)
            if (copy) copy->Get<objType>()->Pause();
}

void PoolManager::PlayEffect() {
    for (auto& [name, pool] : PoolScriptsDic)
        for (const Ref<Object>& copy : pool.PrefabActiveList)
            if (copy) copy->Get<objType>()->Play();
}

}  // namespace Match3Core
