/*
 * Sorts each kind of chip into the family whose view shows it on the board, with a plain switch
 * that keeps no state.
 */
#include "game/match3_classic/game/PieceType.h"

#include "game/match3_classic/model/Chip.h"

namespace QzMatch3 {

PieceType PieceTypeOf(ChipType kind) {
    switch (kind) {
        case ChipType::Box:
        case ChipType::BoxEmpty:
        case ChipType::BoxWithBurriedElement:
        case ChipType::Chain:
        case ChipType::BasketBlocker:
        case ChipType::IceOnChip:
        case ChipType::RockBlocker:
        case ChipType::SnowRockBlocker:
        case ChipType::BunnyChip:
        case ChipType::CookiePickup:
        case ChipType::MoreMovesChip: return PieceType::MultiLayerItem;
        case ChipType::PickupGrass: return PieceType::SlotColorSlate;
        case ChipType::BurriedElement: return PieceType::BurriedBunny;
        case ChipType::MonsterBlocker: return PieceType::MonsterElement;
        case ChipType::Carpet: return PieceType::CarpetSpread;
        // A kind not named above lands here without any warning, so a new one is shown as a
        // powerup or a plain chip until it gets a case of its own.
        default: return IsPowerup(kind) ? PieceType::PowerupChip : PieceType::Chip;
    }
}

}  // namespace QzMatch3
