#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Fields.h"
#include "game/persistence/records/ProtoModels.h"
#include "game/shared/match3/ChipType.h"

/// Used during a level.
ENUM(PowerupType, int, Hammer, Serrated, Spring, Dice)

/// Chosen before a level.
ENUM(BoosterType, int, BombBooster, DiscoBooster, VerticalRocketBooster, SeekingMissle,
     VerticalOrHorizontalRocketBooster)

/// A booster that is offered or given.
struct BoosterConfig {
    FIELDS(BoosterConfig, engine::Record, boosterType)
    BoosterType boosterType = BoosterType::BombBooster;

    /// The powerup that it puts on a classic board; either rocket by chance.
    static QzMatch3::ChipType BoosterToChipType(BoosterType type);
    QzMatch3::ChipType chipType() const { return BoosterToChipType(boosterType); }

    /// The stage record numbers the boosters in its own way.
    static ProtoModels::BoosterType BoosterToProtoType(BoosterType type) {
        if (type == BoosterType::BombBooster) return ProtoModels::BoosterType::BombBooster;
        if (type == BoosterType::DiscoBooster) return ProtoModels::BoosterType::DiscoBooster;
        return ProtoModels::BoosterType::VericalRocketBooster;
    }
};
