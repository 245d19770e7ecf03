#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/input/PlayerInput.h"
#include "game/match3_classic/model/ConveyorBelts.h"
#include "game/match3_classic/model/GrowingElementChip.h"
#include "game/match3_classic/model/MagicHat.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/views/ClassicBoardView.h"

namespace QzMatch3 {

std::vector<ItemColor> Match3Game::ColorsOfLevel() const {
    std::vector<ItemColor> colors;
    for (const ChipSetting& setting : level.generationSettings.chipSettings) {
        if (setting.chipType != ChipType::Chip) continue;
        if (std::find(colors.begin(), colors.end(), setting.itemColor) == colors.end())
            colors.push_back(setting.itemColor);
        else
            engine::Log::Warning("DUPLICATE AVAILABLE COLORS");
    }
    if (colors.empty())
        for (int i = 0; i < std::max(level.numChips, 1); ++i) colors.push_back(ItemColor(i));
    return colors;
}

void Match3Game::CreateBoard(LevelDefinition newLevel, engine::Vec3 offset) {
    settings_ = &Match3Settings::instance();
    level = std::move(newLevel);
    level.EnsureSizeAndInit();
    level.ExchangeBurriedElementsForSmallOnes();
    board = std::make_unique<Match3Board>(IntVector2{level.size.width, level.size.height}, level.generationSettings);
    board->randomProvider.SetSeed(initParams.randomSeed.value_or(int(engine::Clock::Now())));
    board->gameStats.initialSeed = board->randomProvider.GetSeed();
    board->availableColors = ColorsOfLevel();
    board->populateBoard.RandomPopulate(
        level, {board->availableColors, settings().maxPotentialMatchesAtStart, &board->randomProvider});

    for (const auto& definition : level.slots) {
        const bool isGapBesideBelts =
            definition.chipType == ChipType::EmptyConveyorSpace && !definition.isConveyorDirectionSet();
        if (definition.slotType != SlotType::Empty && !isGapBesideBelts) BuildSlot(definition);
    }
    aiPlayer.Init(*this);
    board->burriedElements.Init(*this, level);
    board->carpet.Init(*this, level);
    board->monsterElements.Init(*this, level);
    LinkSlots();
    for (auto& belt : level.GetConveyorBelts().conveyorBeltList)
        board->boardComponents.push_back(std::make_unique<ConveyorBeltBoardComponent>(*this, std::move(belt)));
    goals.Init(level, *this);
    extraFallingChips = ExtraFallingChips(level.extraFallingElements);
    auto bubbles = std::make_unique<BubblesBoardComponent>(*this);
    board->bubblesBoardComponent = bubbles.get();
    board->Add(std::move(bubbles));

    SetHasBounceOnAllChips(false);  // not while it scrolls in

    if (!boardContainer) return;
    boardContainer->SetActive(isHudEnabled());
    FitIntoPlayArea(offset);
    if (const auto view = boardContainer->Get<ClassicBoardView>(); view && isHudEnabled()) view->Show(this);
    if (input && isHudEnabled()) input->Init(*this);
}

/// With a quarter of a cell to spare on every side.
void Match3Game::FitIntoPlayArea(engine::Vec3 offset) {
    if (!gameScreen || !gameScreen->gamePlayAreaContainer) return;
    const engine::Object& area = *gameScreen->gamePlayAreaContainer;
    const engine::Vec2 room = area.Size() * engine::Vec2(area.WorldScale());
    const engine::Vec2 scales = room / (board->size.ToVector2() * slotPhysicalSize.x + 0.5f);
    boardContainer->SetLocalScale({engine::Vec2(std::min(scales.x, scales.y)), 1});
    boardContainer->SetLocalPosition(engine::Vec3(engine::Vec2(area.Position()), 0) + offset);
}

void Match3Game::BuildSlot(const LevelDefinition::SlotDefinition& definition) {
    board->SetSlot(definition.position, std::make_unique<Slot>(*this, definition));
    Slot& slot = *GetSlot(definition.position);
    slot.generatorSlotSettings = level.GetGeneratorSlotSettings(definition.generatorSettings.slotGeneratorSetupIndex);

    if (!definition.IsMonsterInSlot(level)) BuildPiece(slot, definition);
    BuildCovers(slot, definition);
}

void Match3Game::BuildPiece(Slot& slot, const LevelDefinition::SlotDefinition& definition) {
    const ChipType chipType = definition.chipType;
    switch (chipType) {
        case ChipType::EmptyChipSlot: return;
        case ChipType::MagicHat: return slot.AddComponent(engine::Make<MagicHat>());
        case ChipType::MagicHatBomb:
        case ChipType::MagicHatSeekingMissle:
        case ChipType::MagicHatRocket:
            return slot.AddComponent(engine::Make<MagicHatBomb>(chipType, definition.magicHatItemsCount));
        case ChipType::GrowingElement: return slot.AddComponent(engine::Make<GrowingElementChip>(definition.itemColor));
        case ChipType::EmptyConveyorSpace: return slot.AddComponent(engine::Make<EmptyConveyorSpace>());
        case ChipType::RockBlocker:
        case ChipType::SnowRockBlocker:
            return slot.AddComponent(
                engine::Make<RockBlocker>(definition.itemLevel, chipType == ChipType::SnowRockBlocker));
        case ChipType::Bomb:
        case ChipType::HorizontalRocket:
        case ChipType::VerticalRocket:
        case ChipType::DiscoBall:
        case ChipType::SeekingMissle: CreatePowerupInSlot(slot, chipType); break;
        case ChipType::FallingGingerbreadMan: CreateFallingElement(slot, chipType); break;
        case ChipType::MoreMovesChip: board->hasMoreMoves = true; [[fallthrough]];
        case ChipType::BunnyChip:
        case ChipType::CookiePickup: CreateCharacterInSlot(slot, chipType, definition.itemLevel); break;
        default: {
            const bool isMonster = chipType == ChipType::MonsterChip;
            const auto& drawn = *board->populateBoard.board.GetSlot(definition.position);
            const bool hasColor =
                (isMonster || chipType == ChipType::Chip) && definition.itemColor < ItemColor::Unknown;
            CreateChipInSlot(slot, isMonster ? chipType : ChipType::Chip,
                             hasColor            ? definition.itemColor
                             : drawn.isGenerated ? drawn.itemColor
                                                 : board->RandomColor());
        }
    }
    slot.chip()->chipTag = definition.chipTag;
}

void Match3Game::BuildCovers(Slot& slot, const LevelDefinition::SlotDefinition& definition) {
    using Holder = NetMatchOrDestroyNextToLock;
    const bool isEmpty = definition.chipType == ChipType::EmptyChipSlot || definition.chipType == ChipType::Unknown;
    const bool hasBurried = level.burriedElements.HasElementsUnderPosition(definition.position);
    const ChipType boxLook = !isEmpty                                        ? ChipType::Box
                             : definition.colorSlateLevel == 1 && hasBurried ? ChipType::BoxWithBurriedElement
                                                                             : ChipType::BoxEmpty;
    if (definition.hasNet()) slot.AddComponent(engine::Make<Holder>(Holder::Net, 1, ChipType::Box));
    if (definition.hasBox()) slot.AddComponent(engine::Make<Holder>(Holder::Box, definition.boxLevel, boxLook));
    if (definition.hasChain())
        slot.AddComponent(engine::Make<Holder>(Holder::Chain, definition.chainLevel, ChipType::Chain));
    if (definition.hasBubbles) slot.AddComponent(engine::Make<BubblesPieceBlocker>());
    if (definition.hasSnowCover()) slot.AddComponent(engine::Make<SnowCover>());
    if (definition.hasBasket()) {
        if (definition.chipType == ChipType::EmptyChipSlot) slot.AddComponent(engine::Make<MovingElement>());
        slot.AddComponent(engine::Make<BasketBlocker>(definition.basketLevel));
    }
    if (definition.colorSlateLevel > 1 || (definition.colorSlateLevel == 1 && hasBurried))
        slot.AddComponent(engine::Make<SlotColorSlate>(definition.colorSlateLevel));
    if (definition.hasIce()) AddIceToSlot(slot, definition.iceLevel);
    if (definition.holeBlocker && definition.chipType != ChipType::EmptyConveyorSpace)
        slot.AddComponent(engine::Make<EmptyConveyorSpace>());
    const auto& walls = definition.wallSettings;
    for (const auto& [is, side] : {std::pair(walls.left, IntVector2::left),
                                   {walls.right, IntVector2::right},
                                   {walls.up, IntVector2::up},
                                   {walls.down, IntVector2::down}})
        if (is) slot.AddComponent(engine::Make<WallBlocker>(side));
}

/// Everything that leads from slot to slot, and the order in which slots are stepped.
void Match3Game::LinkSlots() {
    for (const GeneratorSetup& setup : level.generatorSetups)
        if (Slot* slot = GetSlot(setup.position)) slot->generatorSetup = &setup;
    for (const LevelDefinition::Portal& portal : level.GetAllPortals()) {
        if (!portal.isValid()) continue;
        Slot* entrance = GetSlot(portal.entranceSlot->position);
        Slot* exit = GetSlot(portal.exitSlot->position);
        if (entrance && exit) entrance->portalDestinationSlots.push_back(exit);
    }
    const Slots all = GetAllPlayingSlots();
    for (Slot* slot : all) {
        slot->FindNeighbours();
        if (!level.GetSlot(slot->position)->gravitySettings.canJumpWithGravity) continue;
        for (Slot* landing : slot->gravity.FindSlotsToWhichCanJumpTo(*slot)) {
            slot->jumpDestinationSlots.push_back(landing);
            landing->jumpOriginSlots.push_back(slot);
        }
    }
    for (Slot* slot : all) {
        slot->FillIncomingGravitySlots();
        slot->SetMaxDistanceToEnd();
    }
    board->sortedSlotsUpdateList = all;
    std::stable_sort(board->sortedSlotsUpdateList.begin(), board->sortedSlotsUpdateList.end(),
                     [](const Slot* a, const Slot* b) { return a->maxDistanceToEnd < b->maxDistanceToEnd; });
}

// --- pieces ---

engine::Ref<Chip> Match3Game::CreateChipInSlot(Slot& slot, ChipType chipType, ItemColor itemColor) {
    engine::Ref<Chip> chip = engine::Make<Chip>(chipType, itemColor);
    chip->transform.localPosition = slot.localPositionOfCenter();
    slot.AddComponent(chip);
    return chip;
}
engine::Ref<Chip> Match3Game::CreateCharacterInSlot(Slot& slot, ChipType chipType, int itemLevel) {
    engine::Ref<Chip> chip = CreatePowerupInSlot(slot, chipType);
    chip->itemLevel = itemLevel;
    return chip;
}
void Match3Game::AddIceToSlot(Slot& slot, int iceLevel) {
    if (slot.chip()) slot.AddComponent(engine::Make<IceBlocker>(iceLevel));
}

}  // namespace QzMatch3
