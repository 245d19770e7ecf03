/*
 * Turns a level definition into a board that can be played. CreateBoard prepares the level, seeds
 * the random source and draws the colours, then builds the slots, links them, and adds what works
 * across slots. The view and the input come last and are left out where there is no container or
 * HUD. The order matters, since links can only join slots that exist and the draw needs both seed
 * and colours.
 */
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/game/SlotPieces.h"
#include "game/match3_classic/input/PlayerInput.h"
#include "game/match3_classic/model/ConveyorBelts.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/views/ClassicBoardView.h"

namespace QzMatch3 {

// Only settings for plain chips name colours, and each colour is taken once, in the order of the
// settings. If none is named, the first colorCount values of ItemColor serve: a count of 4 gives 0
// to 3.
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
    // A given seed makes the draws repeatable; otherwise the clock provides one. The seed in use
    // goes into the stats, whichever it was.
    board->randomProvider.SetSeed(initParams.randomSeed.value_or(int(engine::Clock::Now())));
    board->gameStats.initialSeed = board->randomProvider.seed();
    board->availableColors = ColorsOfLevel();
    board->populateBoard.RandomPopulate(
        level, {board->availableColors, settings().maxPotentialMatchesAtStart, &board->randomProvider});

    LevelDefinition::ConveyorBelts belts = level.GetConveyorBelts();
    for (const auto& definition : level.slots) {
        // An empty conveyor space that no belt runs through gets no slot and stays a hole in the
        // board.
        const bool isGapBesideBelts =
            definition.chipType == ChipType::EmptyConveyorSpace && !belts.IsPartOfConveyor(definition.position);
        if (definition.slotType != SlotType::Empty && !isGapBesideBelts) BuildSlot(definition);
    }
    aiPlayer.Init(*this);
    board->burriedElements.Init(*this, level, belts);
    board->carpet.Init(*this, level);
    board->monsterElements.Init(*this, level);
    LinkSlots();
    // Each belt is moved out of belts here, so whatever reads them, such as the test for gaps and
    // burriedElements, has to come before.
    for (auto& belt : belts.conveyorBeltList)
        board->boardComponents.push_back(std::make_unique<ConveyorBeltBoardComponent>(*this, std::move(belt)));
    goals.Init(level, *this);
    extraFallingChips = ExtraFallingChips(level.extraFallingElements);
    auto bubbles = std::make_unique<BubblesBoardComponent>(*this);
    // The plain pointer is taken while bubbles still owns the component; after the move below it
    // would be null. The shuffle uses it to stop the spread.
    board->bubblesBoardComponent = bubbles.get();
    board->Add(std::move(bubbles));

    SetHasBounceOnAllChips(false);  // not while it scrolls in

    // The model is complete at this point, so a game without a container can run with nothing to
    // see.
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
    // The smaller scale is used, so that the board fits both ways. With cells of size 1, a board
    // of 9 by 7 counts as 9.5 by 7.5; in a room of 19 by 30 the scales are 2 and 4, and 2 is
    // taken.
    const engine::Vec2 scales = room / (board->size.ToVector2() * slotPhysicalSize.x + 0.5f);
    boardContainer->SetLocalScale({engine::Vec2(std::min(scales.x, scales.y)), 1});
    boardContainer->SetLocalPosition(engine::Vec3(engine::Vec2(area.Position()), 0) + offset);
}

void Match3Game::BuildSlot(const LevelDefinition::SlotDefinition& definition) {
    // The slot has to be on the board before the next line looks it up there.
    board->SetSlot(definition.position, std::make_unique<Slot>(*this, definition));
    Slot& slot = *GetSlot(definition.position);
    slot.generatorSlotSettings = level.GetGeneratorSlotSettings(definition.generatorSettings.slotGeneratorSetupIndex);

    // A slot that a monster occupies gets no piece of its own but still gets its covers.
    if (!definition.IsMonsterInSlot(level)) SlotPieces::BuildPiece(slot, definition);
    SlotPieces::BuildCovers(slot, definition);
}

/// Everything that leads from slot to slot, and the order in which slots are stepped.
void Match3Game::LinkSlots() {
    for (const GeneratorSetup& setup : level.generatorSetups)
        if (Slot* slot = GetSlot(setup.position)) slot->generatorSetup = &setup;
    for (const LevelDefinition::Portal& portal : level.GetAllPortals()) {
        if (!portal.isValid()) continue;
        Slot* entrance = GetSlot(portal.entranceSlot->position);
        Slot* exit = GetSlot(portal.exitSlot->position);
        // A portal counts only if both of its ends were built as slots.
        if (entrance && exit) entrance->portalDestinationSlots.push_back(exit);
    }
    const Slots all = GetAllPlayingSlots();
    for (Slot* slot : all) {
        slot->FindNeighbours();
        if (!level.GetSlot(slot->position)->gravitySettings.canJumpWithGravity) continue;
        for (Slot* landing : slot->gravity.FindSlotsToWhichCanJumpTo(*slot)) {
            // Each jump is noted at both ends, so a slot knows where it leads and what may arrive.
            slot->jumpDestinationSlots.push_back(landing);
            landing->jumpOriginSlots.push_back(slot);
        }
    }
    // A second pass, because a slot's jumpOriginSlots are complete only after all slots went
    // through the first.
    for (Slot* slot : all) {
        slot->FillIncomingGravitySlots();
        slot->SetMaxDistanceToEnd();
    }
    board->sortedSlotsUpdateList = all;
    // Slots with a smaller distance are stepped first. The sort is stable, so equal ones keep the
    // board's order and the same level is stepped in the same order each time: distances 2, 0, 1,
    // 0 become 0, 0, 1, 2 with the two zeros as they were.
    std::stable_sort(board->sortedSlotsUpdateList.begin(), board->sortedSlotsUpdateList.end(),
                     [](const Slot* a, const Slot* b) { return a->maxDistanceToEnd < b->maxDistanceToEnd; });
}

}  // namespace QzMatch3
