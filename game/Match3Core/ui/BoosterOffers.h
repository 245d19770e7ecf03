#pragma once
#include <optional>

#include "game/Match3Core/runtime/ElementType.h"
#include "game/persistence/economy/BoosterConfig.h"

namespace Match3Core {

struct UserData;

/// Each kind of booster: its texts, its price, and where the player's are counted.
struct BoosterOffer {
    DropType type;
    const char* title;   // a key of the level screens' texts; with "Details" it names the explanation
    const char* reward;  // the same for a gift
    int price;           // its entry in the list of prices
    std::optional<BoosterType> booster;
    std::optional<PowerupType> powerup;
    int32_t UserData::* count;  // of boosters that the inventory does not know

    static const BoosterOffer* Find(DropType type);
    void Give(int number) const;
};

}  // namespace Match3Core
