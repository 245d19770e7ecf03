#pragma once
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/economy/SingleCurrencyPrice.h"
#include "game/shared/singleton/Singleton.h"

namespace QzMatch3 {

/// What the player can use on a board beside moves: config/QzMatch3.PowerupsDB.json.
struct PowerupsDB : AssetSingleton<PowerupsDB> {
    struct PowerupDefinition {
        FIELDS(PowerupDefinition, engine::Record, type, name, description, buyQuanitty, unLockLevel, unLockReward,
               buyPrice)
        PowerupType type = PowerupType::Hammer;
        std::string name, description;
        int buyQuanitty = 3;
        int unLockLevel = 0;           // the first stage with it, from the table of unlock levels
        int unLockReward = 3;          // a gift on that stage
        SingleCurrencyPrice buyPrice;  // that of the other levels: there is one stock

        int64_t ownedCount() const { return PlayerInventory::instance()->OwnedCount(type); }
        void SetOwnedCount(int64_t count) const;  // never below 0
        int64_t usedCount() const { return PlayerInventory::instance()->UsedCount(type); }
        void SetUsedCount(int64_t count) const { PlayerInventory::instance()->SetUsedCount(type, count); }
        bool isUnlocked() const;
        bool isUnlockStage() const;  // the player stands on its first stage
    };
    FIELDS(PowerupsDB, engine::Record, powerups)
    std::vector<PowerupDefinition> powerups;

    const PowerupDefinition* Powerup(PowerupType type) const;

protected:
    void UpdateData() override;
};

}  // namespace QzMatch3
