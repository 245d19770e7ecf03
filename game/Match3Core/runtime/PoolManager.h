#pragma once
#include <functional>
#include <map>
#include <vector>

#include "engine/core/Object.h"

namespace Match3Core {

/// The copies of one effect: some wait, hidden, and the others are handed out.
class OnePrefabPool {
public:
    /// Makes a copy below an object.
    using Template = std::function<engine::Ref<engine::Object>(engine::Object& parent)>;

    OnePrefabPool(int name, Template prefab, engine::Ref<engine::Object> parent, int num);

    const int name;
    const int PrefabForInstantiateNum;
    using Copies = std::vector<engine::Ref<engine::Object>>;
    Copies PrefabDeActiveList;  // taken from its front
    Copies PrefabActiveList;

    /// Makes copies until so many wait.
    void Fill(int num);
    /// None when its template gives no copies.
    engine::Ref<engine::Object> Spawn(engine::Object* parent, bool isActive);
    void DeSpawn(const engine::Ref<engine::Object>& prefabToPool);
    static bool CheckListIsNull(const Copies& list) { return list.empty(); }

    // --- the game itself calls none of these ---
    /// One more would need more memory.
    static bool CheckListIsFull(const Copies& list) { return list.size() == list.capacity(); }

private:
    static constexpr int growth = 4;

    Template Prefab;
    engine::Ref<engine::Object> CollectionObj, PrefabCollection;
};

/// The board's effects, made ahead and used again. They are known by numbers: those of PoolType, the codes of pieces,
/// and others that config/effects.json gives. The pools outlive levels.
class PoolManager {
public:
    /// With the pools of ElementConfig.
    static PoolManager& Ins();

    std::map<int, OnePrefabPool> PoolScriptsDic;
    engine::Ref<engine::Object> poolObjParent;

    void Init();
    void ClearDic() { PoolScriptsDic.clear(); }
    void AddObjPool(int name, OnePrefabPool::Template prefab, int num);
    bool HasPool(int name) const { return PoolScriptsDic.contains(name); }
    /// Makes up for copies that went with a level, and sees to it that so many of an effect wait.
    void Replenish();
    void Prepare(int name, int num);

    /// An empty object of no pool, with a report, for a number without one.
    engine::Ref<engine::Object> SpawnEffect(int name, const engine::Ref<engine::Object>& parent, bool isActive);
    /// At the top of the scene. A number without a pool throws.
    engine::Ref<engine::Object> SpawnEffect(int name, bool isActive);
    /// After so many seconds of the board's clock; `action` comes first. What belongs to no pool is destroyed.
    void DeSpawnEffect(const engine::Ref<engine::Object>& obj, float time, std::function<void()> action = {});
    void DeSpawnAllEffect();

    /// Effects stand still with the board.
    void PauseEffect();
    void PlayEffect();

private:
    void Return(const engine::Ref<engine::Object>& obj);
};

}  // namespace Match3Core
