#pragma once
#include "game/persistence/economy/BoosterConfig.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/economy/SingleCurrencyPrice.h"
#include "game/shared/singleton/Singleton.h"

namespace QzMatch3 {

/// What a stage can start with: config/QzMatch3.BoostersDB.json.
struct BoostersDB : AssetSingleton<BoostersDB> {
    struct BoosterDefinition {
        FIELDS(BoosterDefinition, engine::Record, type, name, description, picture, buyQuantity, buyPrice)
        BoosterType type = BoosterType::BombBooster;
        std::string name, description, picture;
        int buyQuantity = 3;
        SingleCurrencyPrice buyPrice;  // that of the other levels: there is one stock

        int64_t ownedCount() const { return PlayerInventory::instance()->OwnedCount(type); }
        void SetOwnedCount(int64_t count) const {
            PlayerInventory::instance()->SetOwned(type, std::max<int64_t>(count, 0));
        }

        // --- the game itself calls none of these ---
        int64_t usedCount() const { return PlayerInventory::instance()->UsedCount(type); }
        void SetUsedCount(int64_t count) const { PlayerInventory::instance()->SetUsedCount(type, count); }
    };
    FIELDS(BoostersDB, engine::Record, boosters)
    std::vector<BoosterDefinition> boosters;

    const BoosterDefinition* GetBoosterDefinition(BoosterType type) const;

protected:
    void UpdateData() override;
};

}  // namespace QzMatch3
