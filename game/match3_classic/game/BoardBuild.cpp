#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/input/PlayerInput.h"
#include "game/match3_classic/model/Blockers.h"
#include "game/match3_classic/model/ConveyorBelts.h"
#include "game/match3_classic/model/GrowingElementChip.h"
#include "game/match3_classic/model/MagicHat.h"
#include "game/match3_classic/model/MovingElement.h"
#include "game/match3_classic/model/NetMatchOrDestroyNextToLock.h"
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
        for (int i = 0; i < level.colorCount(); ++i) colors.push_back(ItemColor(i));
    return colors;
}

void Match3Game::CreateBoard(CreateBoardArguments arguments) {
    level = std::move(arguments.level);
    level.EnsureSizeAndInit();
    level.ExchangeBurriedElementsForSmallOnes();
    board = std::make_unique<Match3Board>(IntVector2{level.size.width, level.size.height}, level.generationSettings);
    board->randomProvider.SetSeed(initParams.randomSeed.value_or(int(engine::Clock::Now())));
    board->gameStats.initialSeed = board->randomProvider.seed();
    board->availableColors = ColorsOfLevel();
    board->populateBoard.RandomPopulate(
        level, {board->availableColors, settings().maxPotentialMatchesAtStart, &board->randomProvider});

    LevelDefinition::ConveyorBelts belts = level.GetConveyorBelts();
    for (const auto& definition : level.slots) {
        const bool isGapBesideBelts =
            definition.chipType == ChipType::EmptyConveyorSpace && !belts.IsPartOfConveyor(definition.position);
        if (definition.slotType != SlotType::Empty && !isGapBesideBelts) BuildSlot(definition);
    }
    aiPlayer.Init(*this);
    board->burriedElements.Init(*this, level, belts);
    board->carpet.Init(*this, level);
    board->monsterElements.Init(*this, level);
    LinkSlots();
    for (auto& belt : belts.conveyorBeltList)
        board->boardComponents.push_back(std::make_unique<ConveyorBeltBoardComponent>(*this, std::move(belt)));
    goals.Init(level, *this);
    extraFallingChips = ExtraFallingChips(level.extraFallingElements);
    auto bubbles = std::make_unique<BubblesBoardComponent>(*this);
    board->bubblesBoardComponent = bubbles.get();
    board->Add(std::move(bubbles));

    SetHasBounceOnAllChips(false);  // not while it scrolls in

    if (!boardContainer) return;
    boardContainer->SetActive(isHudEnabled());
    FitIntoPlayArea(arguments.offset);
    if (const auto view = boardContainer->Get<ClassicBoardView>(); view && isHudEnabled()) view->Show(this);
    if (!input || !isHudEnabled()) return;
    if (gameScreen) input->input = gameScreen->inputHandler;
    input->SetCamera(mainCamera);
    input->Init(*this);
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

namespace {
using Holder = NetMatchOrDestroyNextToLock;

bool HasSlateOverBurriedElement(const LevelDefinition& level, const LevelDefinition::SlotDefinition& definition) {
    return definition.colorSlateLevel == 1 && level.burriedElements.HasElementsUnderPosition(definition.position);
}
}  // namespace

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
    if (definition.hasNet()) AddNetToSlot(slot);
    if (definition.hasBox()) AddBoxToSlot(slot, definition);
    if (definition.hasChain()) AddChainToSlot(slot, definition.chainLevel);
    if (definition.hasBubbles) AddBubblesToSlot(slot);
    if (definition.hasSnowCover()) AddSnowCoverToSlot(slot);
    if (definition.hasBasket()) AddBasketToSlot(slot, definition);
    if (definition.colorSlateLevel > 1 || HasSlateOverBurriedElement(level, definition))
        AddSlotColorSlot(slot, definition.colorSlateLevel);
    if (definition.hasIce()) AddIceToSlot(slot, definition.iceLevel);
    if (definition.holeBlocker && definition.chipType != ChipType::EmptyConveyorSpace) CreateEmptyConveyorSpace(slot);
    AddWallToSlot(slot, definition);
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
void Match3Game::CreateMoreMovesChip(Slot& slot, int itemLevel) {
    board->hasMoreMoves = true;
    CreateCharacterInSlot(slot, ChipType::MoreMovesChip, itemLevel);
}
void Match3Game::CreateMagicHat(Slot& slot) { slot.AddComponent(engine::Make<MagicHat>()); }
void Match3Game::CreateMagicHatBomb(Slot& slot, const SlotDefinition& definition) {
    slot.AddComponent(engine::Make<MagicHatBomb>(definition.chipType, definition.magicHatItemsCount));
}
void Match3Game::CreateGrowingElement(Slot& slot, ItemColor itemColor) {
    slot.AddComponent(engine::Make<GrowingElementChip>(itemColor));
}
void Match3Game::CreateEmptyConveyorSpace(Slot& slot) { slot.AddComponent(engine::Make<EmptyConveyorSpace>()); }
void Match3Game::CreateConveyorBeltPlate(Slot& slot) { slot.AddComponent(engine::Make<ConveyorBeltPlate>()); }
void Match3Game::CreateMovingElementInSlot(Slot& slot) { slot.AddComponent(engine::Make<MovingElement>()); }
void Match3Game::AddBurriedElementSlot(Slot& slot) { slot.AddComponent(engine::Make<SlotBurriedElement>()); }
void Match3Game::CreateRockBlocker(Slot& slot, const SlotDefinition& definition) {
    slot.AddComponent(
        engine::Make<RockBlocker>(definition.itemLevel, definition.chipType == ChipType::SnowRockBlocker));
}

// --- what covers them ---

void Match3Game::AddNetToSlot(Slot& slot) { slot.AddComponent(engine::Make<Holder>(Holder::Net())); }
void Match3Game::AddBoxToSlot(Slot& slot, const SlotDefinition& definition) {
    Holder::InitProperties box = Holder::Box(definition.boxLevel);
    if (definition.chipType == ChipType::EmptyChipSlot || definition.chipType == ChipType::Unknown)
        box.SetDisplayChipType(HasSlateOverBurriedElement(level, definition) ? ChipType::BoxWithBurriedElement
                                                                             : ChipType::BoxEmpty);
    slot.AddComponent(engine::Make<Holder>(box));
    Vibrate();
}
void Match3Game::AddChainToSlot(Slot& slot, int chainLevel) {
    slot.AddComponent(engine::Make<Holder>(Holder::Chain(chainLevel)));
    Vibrate();
}
void Match3Game::AddBubblesToSlot(Slot& slot) { slot.AddComponent(engine::Make<BubblesPieceBlocker>()); }
void Match3Game::AddSnowCoverToSlot(Slot& slot) { slot.AddComponent(engine::Make<SnowCover>()); }
void Match3Game::AddBasketToSlot(Slot& slot, const SlotDefinition& definition) {
    if (definition.chipType == ChipType::EmptyChipSlot) CreateMovingElementInSlot(slot);
    slot.AddComponent(engine::Make<BasketBlocker>(definition.basketLevel));
}
void Match3Game::AddSlotColorSlot(Slot& slot, int slateLevel) {
    slot.AddComponent(engine::Make<SlotColorSlate>(slateLevel));
}
void Match3Game::AddWallToSlot(Slot& slot, const SlotDefinition& definition) {
    const auto& walls = definition.wallSettings;
    for (const auto& [is, side] : {std::pair(walls.left, IntVector2::left),
                                   {walls.right, IntVector2::right},
                                   {walls.up, IntVector2::up},
                                   {walls.down, IntVector2::down}})
        if (is) slot.AddComponent(engine::Make<WallBlocker>(side));
}
void Match3Game::AddIceToSlot(Slot& slot, int iceLevel) {
    if (slot.chip()) slot.AddComponent(engine::Make<IceBlocker>(iceLevel));
}

}  // namespace QzMatch3
