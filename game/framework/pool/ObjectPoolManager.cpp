/*
 * Reuses interface rows instead of building them anew, and holds the shared asset cache. GetPool
 * makes the pool of a row type on first use; the pool's Get hands out an idle row or clones the
 * template, and Release hides a row and keeps it for later. Idle rows hang under the pool's root
 * object, which hangs under the manager.
 */
#include "game/framework/pool/ObjectPoolManager.h"

#include "engine/core/Layout.h"
#include "game/framework/pool/AssetObjectPool.h"
#include "game/framework/resource/LoadAsset.h"
#include "game/framework/ui/UIUtility.h"

using namespace engine;

REGISTER(ObjectPoolManager)

PoolAttribute PoolAttribute::Of(PoolType poolType) {
    switch (poolType) {
        case PoolType::LeaderboardItem: return {10, 20};
        case PoolType::QuestItem: return {8, 15};
        case PoolType::RewardPanelItem: return {10, 10};
    }
    // A type without a case above gets the defaults of PoolAttribute.
    return {};
}

void InstancePool::Init(PoolType type, const Ref<Object>& root) {
    const PoolAttribute sizes = PoolAttribute::Of(type);
    poolType = type;
    poolRoot = root;
    maxSize = sizes.MaxSize;
    poolItems.reserve(size_t(sizes.DefaultCapacity));
}

// Built on first use from the layout named after the type, such as "rows/QuestItem". If that does
// not load, the next call tries again.
const Ref<Object>& InstancePool::GetTemplate() {
    if (templateRow) return templateRow;
    if (const Ref<Layout> layout = LoadAsset<Layout>("rows/" + std::string(NameOf(poolType))))
        templateRow = World::Current().BuildLayout(*layout, poolRoot.Get());
    if (templateRow) templateRow->SetActive(false);
    return templateRow;
}

Ref<Object> InstancePool::Create(const Ref<Object>& parent) {
    return GetTemplate() ? Clone(templateRow, parent ? parent : poolRoot) : nullptr;
}

Ref<Object> InstancePool::Get(const Ref<Object>& parent) {
    // Rows can be destroyed while idle, and their references are then null.
    std::erase_if(poolItems, [](const Ref<Object>& row) { return !row; });
    if (poolItems.empty()) return Create(parent);
    const Ref<Object> row = poolItems.front();
    poolItems.erase(poolItems.begin());
    TransformExtension::SetParentEx(*row, (parent ? parent : poolRoot).Get());
    row->SetActive(true);
    return row;
}

void InstancePool::Release(const Ref<Object>& row) {
    // maxSize limits the idle rows, not those in use.
    if (!poolRoot || IdleCount() >= maxSize) return Destroy(row);
    row->SetActive(false);
    // Routines of the former use must not run on into the next one.
    row->StopRoutines();
    row->SetParent(poolRoot.Get());
    poolItems.push_back(row);
}

InstancePool& ObjectPoolManager::GetPool(PoolType poolType) {
    const auto pool = m_Pools.find(poolType);
    return pool == m_Pools.end() ? CreatePool(poolType) : *pool->second;
}

InstancePool& ObjectPoolManager::CreatePool(PoolType poolType) {
    Pooled<InstancePool>& pool = m_Pools[poolType];
    if (pool) return *pool;
    pool = ReferencePool::Acquire<InstancePool>();
    pool->Init(poolType, NewObject(std::string(NameOf(poolType)) + "_Pool", &GetObject()));
    return *pool;
}

void ObjectPoolManager::Release(PoolType poolType, const Ref<Object>& row) {
    if (!row) return;
    const auto pool = m_Pools.find(poolType);
    // No pool is made just to take a row back.
    pool == m_Pools.end() ? Destroy(row) : pool->second->Release(row);
}

const std::shared_ptr<AssetObjectPool>& ObjectPoolManager::AssetPool() {
    if (!m_AssetPool) m_AssetPool = std::make_shared<AssetObjectPool>();
    return m_AssetPool;
}

void ObjectPoolManager::Shutdown() {
    m_Pools.clear();
    // AssetPool() makes the cache if nobody has asked for it yet, so there is no null to check.
    AssetPool()->Release();
}
