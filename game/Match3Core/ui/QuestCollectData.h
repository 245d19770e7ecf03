#pragma once
#include <vector>

#include "engine/core/Enum.h"

namespace QzMatch3 {

/// The kinds of pieces as quests and the classic board name them.
ENUM(ChipType, int, Chip, Bomb, RandomChip, HorizontalRocket, VerticalRocket, DiscoBall, SeekingMissle, EmptyChipSlot, Box, Chain,
     BunnyChip, CookiePickup, FallingGingerbreadMan, MagicHat, PickupGrass, BurriedElement, Carpet, IceOnChip, GrowingElement,
     GrowingElementPiece, EmptyConveyorSpace, MoreMovesChip, RockBlocker, BasketBlocker, Unknown, MonsterBlocker, MagicHatBomb,
     MagicHatSeekingMissle, MagicHatRocket, BasetBlockerWithBunny, BoxEmpty, BoxWithBurriedElement, MonsterChip, SnowRockBlocker)

ENUM(ItemColor, int, Red, Green, Blue, Yellow, Purple, Orange, AdditionalElement, Turqoise, Brown, Magenta, Gray, Unknown = 100,
     Uncolored, Universal, AnyColor, RandomColor)

}  // namespace QzMatch3

/// What was collected in a level, for quests.
struct QuestCollectData {
    struct ChipItem {
        int num = 0;
        QzMatch3::ItemColor itemColor = QzMatch3::ItemColor::Unknown;
        QzMatch3::ChipType chipType = QzMatch3::ChipType::Unknown;
    };
    std::vector<ChipItem> chipList;

    /// Pieces of one kind and colour add up.
    void Add(const ChipItem& item) {
        for (ChipItem& known : chipList)
            if (known.itemColor == item.itemColor && known.chipType == item.chipType) {
                known.num += item.num;
                return;
            }
        chipList.push_back(item);
    }
};
