#pragma once
#include "game/match3_classic/model/Chip.h"
#include "game/match3_classic/model/LevelDefinition.h"

namespace QzMatch3 {

/// Makes whatever can lie in a slot, and puts it there.
namespace SlotPieces {
using SlotDefinition = LevelDefinition::SlotDefinition;
// All that a level lays into a slot.
void BuildPiece(Slot& slot, const SlotDefinition& definition);
void BuildCovers(Slot& slot, const SlotDefinition& definition);

engine::Ref<Chip> CreateChipInSlot(Slot& slot, ChipType chipType, ItemColor itemColor);
inline engine::Ref<Chip> CreatePowerupInSlot(Slot& slot, ChipType chipType) {
    return CreateChipInSlot(slot, chipType, ItemColor::Unknown);
}
engine::Ref<Chip> CreateCharacterInSlot(Slot& slot, ChipType chipType, int itemLevel);
inline engine::Ref<Chip> CreateFallingElement(Slot& slot, ChipType chipType) {
    return CreatePowerupInSlot(slot, chipType);
}
void CreateMoreMovesChip(Slot& slot, int itemLevel);
void CreateMagicHat(Slot& slot);
void CreateMagicHatBomb(Slot& slot, const SlotDefinition& definition);
void CreateGrowingElement(Slot& slot, ItemColor itemColor);
void CreateEmptyConveyorSpace(Slot& slot);
void CreateConveyorBeltPlate(Slot& slot);
void CreateMovingElementInSlot(Slot& slot);
void AddBurriedElementSlot(Slot& slot);
void CreateRockBlocker(Slot& slot, const SlotDefinition& definition);

// What covers them.
void AddNetToSlot(Slot& slot);
void AddBoxToSlot(Slot& slot, const SlotDefinition& definition);
void AddChainToSlot(Slot& slot, int chainLevel);
void AddBubblesToSlot(Slot& slot);
void AddSnowCoverToSlot(Slot& slot);
void AddBasketToSlot(Slot& slot, const SlotDefinition& definition);
void AddSlotColorSlot(Slot& slot, int slateLevel);
void AddWallToSlot(Slot& slot, const SlotDefinition& definition);  // on each side that has one
void AddIceToSlot(Slot& slot, int iceLevel);
}  // namespace SlotPieces

}  // namespace QzMatch3
