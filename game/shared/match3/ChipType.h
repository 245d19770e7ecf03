#pragma once
#include "engine/core/Enum.h"

namespace QzMatch3 {

/// The kinds of pieces as the classic board, its levels and quests name them.
ENUM(ChipType, int, Chip, Bomb, RandomChip, HorizontalRocket, VerticalRocket, DiscoBall, SeekingMissle, EmptyChipSlot,
     Box, Chain, BunnyChip, CookiePickup, FallingGingerbreadMan, MagicHat, PickupGrass, BurriedElement, Carpet,
     IceOnChip, GrowingElement, GrowingElementPiece, EmptyConveyorSpace, MoreMovesChip, RockBlocker, BasketBlocker,
     Unknown, MonsterBlocker, MagicHatBomb, MagicHatSeekingMissle, MagicHatRocket, BasetBlockerWithBunny, BoxEmpty,
     BoxWithBurriedElement, MonsterChip, SnowRockBlocker)

ENUM(ItemColor, int, Red, Green, Blue, Yellow, Purple, Orange, AdditionalElement, Turqoise, Brown, Magenta, Gray,
     Unknown = 100, Uncolored, Universal, AnyColor, RandomColor)

}  // namespace QzMatch3
