#pragma once
#include "engine/core/Fields.h"
#include "engine/render/Sprite.h"
#include "game/shared/match3/ChipType.h"

namespace QzMatch3 {

/// The sprite that stands for a kind of piece in panels and previews.
struct ChipDisplaySettings {
    FIELDS(ChipDisplaySettings, engine::Record, chipType, itemColor, displaySprite)
    ChipType chipType = ChipType::Chip;
    ItemColor itemColor = ItemColor::Unknown;
    engine::Ref<engine::Sprite> displaySprite;
};

}  // namespace QzMatch3
