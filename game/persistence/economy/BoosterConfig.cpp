#include "game/persistence/economy/BoosterConfig.h"

#include "engine/core/Random.h"

QzMatch3::ChipType BoosterConfig::BoosterToChipType(BoosterType type) {
    using QzMatch3::ChipType;
    switch (type) {
        case BoosterType::BombBooster: return ChipType::Bomb;
        case BoosterType::DiscoBooster: return ChipType::DiscoBall;
        case BoosterType::SeekingMissle: return ChipType::SeekingMissle;
        case BoosterType::VerticalOrHorizontalRocketBooster:
            return engine::Random::Play().Chance(0.5f) ? ChipType::VerticalRocket : ChipType::HorizontalRocket;
        default: return ChipType::VerticalRocket;
    }
}
