#pragma once

#include <optional>

#include "engine/render/Sprite.h"
#include "game/Match3Core/runtime/ElementType.h"
#include "game/persistence/economy/BoosterConfig.h"

namespace Match3Core {

struct UserData;

/// Each kind of booster: its texts, its price, and where the player's are counted.
struct BoosterOffer {
    DropType type;
    const char* title;   // a key of the level screens' texts; with "Details" it names the explanation
    const char* reward;  // the explanation of a gift
    int price, gift;     // its entries in the lists of prices and of gifts
    int32_t UserData::* count;
    std::optional<BoosterType> booster{};  // the inventory knows it as one of these two, or not at all
    std::optional<PowerupType> powerup{};

    static const BoosterOffer* Find(DropType type);
    static const BoosterOffer* Find(BoosterType type);
    static const BoosterOffer* Find(PowerupType type);
    /// Of three, on every kind of board.
    int Price() const;
    int Owned() const;
    void Give(int number) const;
    engine::Ref<engine::Sprite> Picture() const;
};

}  // namespace Match3Core
