#include "game/match3_classic/game/SlotPieces.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/model/Blockers.h"
#include "game/match3_classic/model/ConveyorBelts.h"
#include "game/match3_classic/model/GrowingElementChip.h"
#include "game/match3_classic/model/MagicHat.h"
#include "game/match3_classic/model/MovingElement.h"
#include "game/match3_classic/model/NetMatchOrDestroyNextToLock.h"

namespace QzMatch3 {

namespace {
using Holder = NetMatchOrDestroyNextToLock;

bool HasSlateOverBurriedElement(const LevelDefinition& level, const LevelDefinition::SlotDefinition& definition) {
    return definition.colorSlateLevel == 1 && level.burriedElements.HasElementsUnderPosition(definition.position);
}
}  // namespace

void SlotPieces::BuildPiece(Slot& slot, const SlotDefinition& definition) {
    const ChipType chipType = definition.chipType;
    switch (chipType) {
        case ChipType::EmptyChipSlot: return;
        case ChipType::MagicHat: return CreateMagicHat(slot);
        case ChipType::MagicHatBomb:
        case ChipType::MagicHatSeekingMissle:
        case ChipType::MagicHatRocket: return CreateMagicHatBomb(slot, definition);
        case ChipType::GrowingElement: return CreateGrowingElement(slot, definition.itemColor);
        case ChipType::EmptyConveyorSpace: return CreateEmptyConveyorSpace(slot);
        case ChipType::RockBlocker:
        case ChipType::SnowRockBlocker: return CreateRockBlocker(slot, definition);
        case ChipType::Bomb:
        case ChipType::HorizontalRocket:
        case ChipType::VerticalRocket:
        case ChipType::DiscoBall:
        case ChipType::SeekingMissle: CreatePowerupInSlot(slot, chipType); break;
        case ChipType::FallingGingerbreadMan: CreateFallingElement(slot, chipType); break;
        case ChipType::MoreMovesChip: CreateMoreMovesChip(slot, definition.itemLevel); break;
        case ChipType::BunnyChip:
        case ChipType::CookiePickup: CreateCharacterInSlot(slot, chipType, definition.itemLevel); break;
        default: {
            const bool isMonster = chipType == ChipType::MonsterChip;
            const auto& drawn = *slot.game.board->populateBoard.board.GetSlot(definition.position);
            const bool hasColor =
                (isMonster || chipType == ChipType::Chip) && definition.itemColor < ItemColor::Unknown;
            CreateChipInSlot(slot, isMonster ? chipType : ChipType::Chip,
                             hasColor            ? definition.itemColor
                             : drawn.isGenerated ? drawn.itemColor
                                                 : slot.game.board->RandomColor());
        }
    }
    slot.chip()->chipTag = definition.chipTag;
}

void SlotPieces::BuildCovers(Slot& slot, const SlotDefinition& definition) {
    if (definition.hasNet()) AddNetToSlot(slot);
    if (definition.hasBox()) AddBoxToSlot(slot, definition);
    if (definition.hasChain()) AddChainToSlot(slot, definition.chainLevel);
    if (definition.hasBubbles) AddBubblesToSlot(slot);
    if (definition.hasSnowCover()) AddSnowCoverToSlot(slot);
    if (definition.hasBasket()) AddBasketToSlot(slot, definition);
    if (definition.colorSlateLevel > 1 || HasSlateOverBurriedElement(slot.game.level, definition))
        AddSlotColorSlot(slot, definition.colorSlateLevel);
    if (definition.hasIce()) AddIceToSlot(slot, definition.iceLevel);
    if (definition.holeBlocker && definition.chipType != ChipType::EmptyConveyorSpace) CreateEmptyConveyorSpace(slot);
    AddWallToSlot(slot, definition);
}

engine::Ref<Chip> SlotPieces::CreateChipInSlot(Slot& slot, ChipType chipType, ItemColor itemColor) {
    engine::Ref<Chip> chip = engine::Make<Chip>(chipType, itemColor);
    chip->transform.localPosition = slot.localPositionOfCenter();
    slot.AddComponent(chip);
    return chip;
}
engine::Ref<Chip> SlotPieces::CreateCharacterInSlot(Slot& slot, ChipType chipType, int itemLevel) {
    engine::Ref<Chip> chip = CreatePowerupInSlot(slot, chipType);
    chip->itemLevel = itemLevel;
    return chip;
}
void SlotPieces::CreateMoreMovesChip(Slot& slot, int itemLevel) {
    slot.game.board->hasMoreMoves = true;
    CreateCharacterInSlot(slot, ChipType::MoreMovesChip, itemLevel);
}
void SlotPieces::CreateMagicHat(Slot& slot) { slot.AddComponent(engine::Make<MagicHat>()); }
void SlotPieces::CreateMagicHatBomb(Slot& slot, const SlotDefinition& definition) {
    slot.AddComponent(engine::Make<MagicHatBomb>(definition.chipType, definition.magicHatItemsCount));
}
void SlotPieces::CreateGrowingElement(Slot& slot, ItemColor itemColor) {
    slot.AddComponent(engine::Make<GrowingElementChip>(itemColor));
}
void SlotPieces::CreateEmptyConveyorSpace(Slot& slot) { slot.AddComponent(engine::Make<EmptyConveyorSpace>()); }
void SlotPieces::CreateConveyorBeltPlate(Slot& slot) { slot.AddComponent(engine::Make<ConveyorBeltPlate>()); }
void SlotPieces::CreateMovingElementInSlot(Slot& slot) { slot.AddComponent(engine::Make<MovingElement>()); }
void SlotPieces::AddBurriedElementSlot(Slot& slot) { slot.AddComponent(engine::Make<SlotBurriedElement>()); }
void SlotPieces::CreateRockBlocker(Slot& slot, const SlotDefinition& definition) {
    slot.AddComponent(
        engine::Make<RockBlocker>(definition.itemLevel, definition.chipType == ChipType::SnowRockBlocker));
}

// --- what covers them ---

void SlotPieces::AddNetToSlot(Slot& slot) { slot.AddComponent(engine::Make<Holder>(Holder::Net())); }
void SlotPieces::AddBoxToSlot(Slot& slot, const SlotDefinition& definition) {
    Holder::InitProperties box = Holder::Box(definition.boxLevel);
    if (definition.chipType == ChipType::EmptyChipSlot || definition.chipType == ChipType::Unknown)
        box.SetDisplayChipType(HasSlateOverBurriedElement(slot.game.level, definition) ? ChipType::BoxWithBurriedElement
                                                                                       : ChipType::BoxEmpty);
    slot.AddComponent(engine::Make<Holder>(box));
    slot.game.Vibrate();
}
void SlotPieces::AddChainToSlot(Slot& slot, int chainLevel) {
    slot.AddComponent(engine::Make<Holder>(Holder::Chain(chainLevel)));
    slot.game.Vibrate();
}
void SlotPieces::AddBubblesToSlot(Slot& slot) { slot.AddComponent(engine::Make<BubblesPieceBlocker>()); }
void SlotPieces::AddSnowCoverToSlot(Slot& slot) { slot.AddComponent(engine::Make<SnowCover>()); }
void SlotPieces::AddBasketToSlot(Slot& slot, const SlotDefinition& definition) {
    if (definition.chipType == ChipType::EmptyChipSlot) CreateMovingElementInSlot(slot);
    slot.AddComponent(engine::Make<BasketBlocker>(definition.basketLevel));
}
void SlotPieces::AddSlotColorSlot(Slot& slot, int slateLevel) {
    slot.AddComponent(engine::Make<SlotColorSlate>(slateLevel));
}
void SlotPieces::AddWallToSlot(Slot& slot, const SlotDefinition& definition) {
    const auto& walls = definition.wallSettings;
    for (const auto& [is, side] : {std::pair(walls.left, IntVector2::left),
                                   {walls.right, IntVector2::right},
                                   {walls.up, IntVector2::up},
                                   {walls.down, IntVector2::down}})
        if (is) slot.AddComponent(engine::Make<WallBlocker>(side));
}
void SlotPieces::AddIceToSlot(Slot& slot, int iceLevel) {
    if (slot.chip()) slot.AddComponent(engine::Make<IceBlocker>(iceLevel));
}

}  // namespace QzMatch3
