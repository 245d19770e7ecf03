/*
 * Reduces a piece or a goal to a type and a colour for comparison. Create drops a colour that the
 * type does not use, and IsEqual ignores it again, since the fields can also be set directly.
 */
#pragma once
#include "game/match3_classic/model/LevelDefinition.h"

namespace QzMatch3 {

/// A kind of piece that can be collected. Only chips and monsters are told apart by colour.
struct ChipTypeDef {
    ChipType chipType = ChipType::Unknown;
    ItemColor itemColor = ItemColor::Uncolored;

    static constexpr bool HasColor(ChipType chipType) {
        return chipType == ChipType::Chip || chipType == ChipType::MonsterBlocker;
    }
    static constexpr ChipTypeDef Create(ChipType chipType, ItemColor itemColor) {
        return {chipType, HasColor(chipType) ? itemColor : ItemColor::Uncolored};
    }
    static constexpr ChipTypeDef Create(const GoalConfig& goal) { return Create(goal.chipType, goal.itemColor); }
    // The wildcard works from either side, so this is not transitive: two different colours both
    // match AnyColor but not each other.
    static constexpr bool IsColorCompatible(ItemColor a, ItemColor b) {
        return a == ItemColor::AnyColor || b == ItemColor::AnyColor || a == b;
    }
    constexpr bool IsEqual(const ChipTypeDef& other) const {
        return chipType == other.chipType && (!HasColor(chipType) || IsColorCompatible(itemColor, other.itemColor));
    }
};

}  // namespace QzMatch3
