#pragma once
#include <deque>

#include "engine/core/Fields.h"
#include "engine/core/World.h"
#include "game/framework/core/FrameworkModule.h"

/// The rows of long lists. Each is made from the layout "rows/" and its name.
ENUM(PoolType, int, LeaderboardItem, QuestItem, RewardPanelItem)

/// Keeps rows that lists have no use for now, so that scrolling makes no new ones.
class ObjectPoolManager : public FrameworkModule {
    FIELDS(ObjectPoolManager, engine::Component)

    /// A shown row, below the pool's own object until it is moved. The one that has rested longest comes first.
    engine::Ref<engine::Object> Get(PoolType poolType);
    template <class T> engine::Ref<T> Get(PoolType poolType) {
        const engine::Ref<engine::Object> row = Get(poolType);
        return row ? row->Get<T>() : nullptr;
    }
    /// Hides the row and keeps it; what would be too many is destroyed.
    void Release(PoolType poolType, const engine::Ref<engine::Object>& row);

    int Priority() const override { return ModulePriority::ObjectPool; }

private:
    struct InstancePool {
        engine::Ref<engine::Object> poolRoot;
        engine::Ref<engine::Object> templateRow;
        std::deque<engine::Ref<engine::Object>> poolItems;  // idle
    };
    std::map<PoolType, InstancePool> m_Pools;
};
