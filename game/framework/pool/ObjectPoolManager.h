#pragma once

#include <deque>

#include "engine/core/Fields.h"
#include "engine/core/World.h"
#include "game/framework/core/FrameworkModule.h"
#include "game/framework/pool/ReferencePool.h"

class AssetObjectPool;

/// The rows of long lists. Each is made from the layout "rows/" and its name.
ENUM(PoolType, int, LeaderboardItem, QuestItem, RewardPanelItem)

struct PoolAttribute {
    int DefaultCapacity = 0;  // idle rows that there is room for from the start
    int MaxSize = 0;          // and at most

    static PoolAttribute Of(PoolType poolType);
};

/// The idle rows of one kind.
class InstancePool : public IReference {
public:
    void Init(PoolType type, const engine::Ref<engine::Object>& root);

    /// A shown row; the one that has rested longest comes first. Without a parent it stands below the pool's root.
    engine::Ref<engine::Object> Get(const engine::Ref<engine::Object>& parent = {});
    /// Hides the row and keeps it; what would be too many is destroyed.
    void Release(const engine::Ref<engine::Object>& row);
    engine::Ref<engine::Object> Create(const engine::Ref<engine::Object>& parent);
    const engine::Ref<engine::Object>& GetTemplate();
    int IdleCount() const { return int(poolItems.size()); }

    void Clear() override { *this = {}; }

    // --- the game itself calls none of these ---
    /// A row takes no time to make, so nobody has to wait for it here either.
    engine::Ref<engine::Object> CreateAsync(const engine::Ref<engine::Object>& parent) { return Create(parent); }

private:
    PoolType poolType{};
    int maxSize = 0;
    engine::Ref<engine::Object> templateRow, poolRoot;
    std::vector<engine::Ref<engine::Object>> poolItems;
};

/// Keeps rows that lists have no use for now, so that scrolling makes no new ones; and the cache of loaded assets.
class ObjectPoolManager : public FrameworkModule {
    FIELDS(ObjectPoolManager, engine::Component)

    /// A shown row, below the pool's own object until it is moved.
    engine::Ref<engine::Object> Get(PoolType poolType) { return GetPool(poolType).Get(); }
    template <class T> engine::Ref<T> Get(PoolType poolType) {
        const engine::Ref<engine::Object> row = Get(poolType);
        return row ? row->Get<T>() : nullptr;
    }
    /// Where there is no pool of that kind, the row is destroyed.
    void Release(PoolType poolType, const engine::Ref<engine::Object>& row);

    InstancePool& GetPool(PoolType poolType);  // made at its first use
    InstancePool& CreatePool(PoolType poolType);

    const std::shared_ptr<AssetObjectPool>& AssetPool();

    int Priority() const override { return ModulePriority::ObjectPool; }
    void OnInit() override { AssetPool(); }
    void Shutdown() override;

    // --- the game itself calls none of these ---
    /// Forgets the pool; its rows stay as they are.
    void RemovePool(PoolType poolType) { m_Pools.erase(poolType); }

private:
    std::shared_ptr<AssetObjectPool> m_AssetPool;
    std::map<PoolType, Pooled<InstancePool>> m_Pools;
};
