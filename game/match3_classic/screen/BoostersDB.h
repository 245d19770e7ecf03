#pragma once
#include "game/persistence/economy/BoosterConfig.h"
#include "game/persistence/economy/SingleCurrencyPrice.h"

namespace QzMatch3 {

/// What a stage can start with: config/BoostersDB.json.
struct BoostersDB : engine::Asset {
    struct BoosterDefinition {
        FIELDS(BoosterDefinition, engine::Record, type, name, description, picture, buyQuantity, buyPrice)
        BoosterType type = BoosterType::BombBooster;
        std::string name, description, picture;
        int buyQuantity = 3;
        SingleCurrencyPrice buyPrice;
    };
    FIELDS(BoostersDB, engine::Record, boosters)
    std::vector<BoosterDefinition> boosters;

    static const BoostersDB& instance();
    const BoosterDefinition* GetBoosterDefinition(BoosterType type) const;
};

}  // namespace QzMatch3
