#include "game/framework/pool/ObjectPoolManager.h"

#include "engine/core/Layout.h"

using namespace engine;

REGISTER(ObjectPoolManager)

namespace {

size_t MaxSize(PoolType poolType) {
    switch (poolType) {
        case PoolType::LeaderboardItem: return 20;
        case PoolType::QuestItem: return 15;
        case PoolType::RewardPanelItem: return 10;
    }
    return 0;
}

}  // namespace

Ref<Object> ObjectPoolManager::Get(PoolType poolType) {
    InstancePool& pool = m_Pools[poolType];
    const std::string name(NameOf(poolType));
    if (!pool.poolRoot) pool = {NewObject(name + "_Pool", &GetObject()), {}, {}};
    std::erase_if(pool.poolItems, [](const Ref<Object>& row) { return !row; });
    if (pool.poolItems.empty()) {
        if (!pool.templateRow) {
            pool.templateRow = MakeFromLayout("rows/" + name, pool.poolRoot.Get());
            if (!pool.templateRow) return {};
            pool.templateRow->SetActive(false);
        }
        return Clone(pool.templateRow, pool.poolRoot);
    }
    const Ref<Object> row = pool.poolItems.front();
    pool.poolItems.pop_front();
    row->SetActive(true);
    return row;
}

void ObjectPoolManager::Release(PoolType poolType, const Ref<Object>& row) {
    if (!row) return;
    const auto pool = m_Pools.find(poolType);
    if (pool == m_Pools.end() || !pool->second.poolRoot || pool->second.poolItems.size() >= MaxSize(poolType))
        return Destroy(row);
    row->SetActive(false);
    row->SetParent(pool->second.poolRoot.Get());
    row->SetLocalPosition({0, 0, 0});
    row->SetLocalAngles({0, 0, 0});
    row->SetLocalScale(1);
    pool->second.poolItems.push_back(row);
}
