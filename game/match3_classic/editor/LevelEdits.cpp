/*
 * Reshapes levels and fills them. Growing, trimming and inserting or removing lines share one
 * path: Resize takes the old cells out and leaves an empty board, then a CopyWithOffset function
 * puts them back shifted, along with what is tied to their positions. The other functions change
 * the level's lists in place. None of them raises versionIndex, which is left to the caller.
 */
#include "game/match3_classic/editor/LevelEdits.h"

#include "game/match3_classic/model/Match3Settings.h"
#include "game/match3_classic/model/PopulateBoard.h"

namespace QzMatch3 {

namespace {
// Holds for TrimLevel only; RemoveRow and RemoveCol go on down to a single line.
constexpr int smallestSide = 3;
using Slots = std::vector<LevelDefinition::SlotDefinition>;

IntVector2 SizeOf(const LevelDefinition& level) { return {level.size.width, level.size.height}; }

/// Leaves an empty board of that size, and answers the cells that it had.
Slots Resize(LevelDefinition& level, IntVector2 size) {
    // The slots are emptied and the size is set before EnsureSizeAndInit, so that no old cell
    // stays at its old place on the new board.
    Slots saved = std::exchange(level.slots, {});
    level.size = {size.x, size.y};
    level.EnsureSizeAndInit();
    return saved;
}

/// Puts the cells back. What lies to the right of and above `from` moves, with all that belongs to it; what then stands
/// beside the board is dropped.
void CopyWithOffsetBounds(Slots saved, LevelDefinition& level, IntVector2 offset, IntVector2 from) {
    const auto move = [&](IntVector2& at) {
        // Both coordinates have to reach `from`. For a column inserted at 2, `from` is (2,
        // anywhere) and the offset (1, 0): a cell at x = 1 stays, one at x = 2 goes to 3, and
        // column 2 is left empty.
        if (at.x >= from.x && at.y >= from.y) at = at + offset;
    };
    const auto moveAll = [&](auto& things) {
        for (auto& one : things) move(one.position);
        // GetSlot is asked about the new board, so the level must have its new size before
        // anything is moved.
        std::erase_if(things, [&](const auto& one) { return !level.GetSlot(one.position); });
    };
    moveAll(saved);
    for (auto& cell : saved) {
        // Copied out first, because the cell that holds it is given away in the same call.
        const IntVector2 position = cell.position;
        level.SetSlot(position, std::move(cell));
    }
    moveAll(level.generatorSetups);
    moveAll(level.burriedElements.elements);
    moveAll(level.monsterElements.elements);
    for (auto& lesson : level.tutorialMatches) {
        move(lesson.slotToSwipe);
        move(lesson.exchangeSlot);
        for (IntVector2& slot : lesson.matchingSlots) move(slot);
        for (IntVector2& slot : lesson.forceTutorialInfo.highlightSlot) move(slot);
    }
}

// The smallest int, so every coordinate passes the comparison and that axis sets no limit.
constexpr int anywhere = std::numeric_limits<int>::min();

// Of everything, of the columns from `index` on, and of the rows.
void CopyWithOffset(Slots saved, LevelDefinition& level, IntVector2 offset) {
    CopyWithOffsetBounds(std::move(saved), level, offset, {anywhere, anywhere});
}
void CopyWithOffsetX(Slots saved, LevelDefinition& level, IntVector2 offset, int index) {
    CopyWithOffsetBounds(std::move(saved), level, offset, {index, anywhere});
}
void CopyWithOffsetY(Slots saved, LevelDefinition& level, IntVector2 offset, int index) {
    CopyWithOffsetBounds(std::move(saved), level, offset, {anywhere, index});
}

// Has to run before the shift. When row 2 is removed, whatever still stood in it would move down
// with the rows above and land on row 1.
template <class IsThere> void TakeOut(LevelDefinition& level, IsThere isThere) {
    std::erase_if(level.slots, isThere);
    std::erase_if(level.generatorSetups, isThere);
}
}  // namespace

void LevelEdits::GrowLevel(LevelDefinition& level, IntVector2 cells) {
    // Twice the cells in size but once in offset leaves equal margins: {1, 0} makes a 9 by 9 board
    // 11 by 9, and the cell at (0, 0) moves to (1, 0).
    CopyWithOffset(Resize(level, SizeOf(level) + 2 * cells), level, cells);
}

bool LevelEdits::AddRow(LevelDefinition& level, int index) {
    // The new row takes the place of `index`, and the old one moves up with those above it. Index
    // 0 thus adds a row at the bottom, while none can be added above the top row, since index ==
    // height is refused.
    if (index < 0 || index >= level.size.height) return false;
    CopyWithOffsetY(Resize(level, SizeOf(level) + IntVector2::up), level, IntVector2::up, index);
    return true;
}
bool LevelEdits::AddCol(LevelDefinition& level, int index) {
    if (index < 0 || index >= level.size.width) return false;
    CopyWithOffsetX(Resize(level, SizeOf(level) + IntVector2::right), level, IntVector2::right, index);
    return true;
}
bool LevelEdits::RemoveRow(LevelDefinition& level, int index) {
    if (index < 0 || index >= level.size.height || level.size.height == 1) return false;
    TakeOut(level, [&](const auto& one) { return one.position.y == index; });
    // With five rows and index 2, rows 3 and 4 become 2 and 3 on a board of four.
    CopyWithOffsetY(Resize(level, SizeOf(level) + IntVector2::down), level, IntVector2::down, index);
    return true;
}
bool LevelEdits::RemoveCol(LevelDefinition& level, int index) {
    if (index < 0 || index >= level.size.width || level.size.width == 1) return false;
    TakeOut(level, [&](const auto& one) { return one.position.x == index; });
    CopyWithOffsetX(Resize(level, SizeOf(level) + IntVector2::left), level, IntVector2::left, index);
    return true;
}

void LevelEdits::TrimLevel(LevelDefinition& level) {
    // Starts inside out, with `first` past the board and `last` before it, so the first filled
    // cell sets both.
    IntVector2 first = SizeOf(level), last{-1, -1};
    for (const auto& cell : level.slots) {
        if (cell.slotType == SlotType::Empty) continue;
        first = {std::min(first.x, cell.position.x), std::min(first.y, cell.position.y)};
        last = {std::max(last.x, cell.position.x), std::max(last.y, cell.position.y)};
    }
    // With no filled cell `last` is still -1 and `first` the whole size; from zero, both sides
    // come to 0 and are raised to 3.
    if (last.x < 0) first = IntVector2::zero;
    // Filled columns 2 to 6 give 6 - 2 + 1 = 5, and the shift by -first brings column 2 to 0.
    const IntVector2 size{std::max(last.x - first.x + 1, smallestSide), std::max(last.y - first.y + 1, smallestSide)};
    // An equal size means no shift either: a lone piece in the middle of a 3 by 3 board stays
    // there.
    if (size != SizeOf(level)) CopyWithOffset(Resize(level, size), level, -first);
}

void LevelEdits::ClearLevel(LevelDefinition& level) {
    level.slots.clear();
    level.burriedElements.elements.clear();
    level.tutorialMatches.clear();
    level.generatorSetups.clear();
    // The size was not touched, so the cells are made anew for a board as large as before.
    level.EnsureSizeAndInit();
}

void LevelEdits::PopulateBoardRandom(LevelDefinition& level) {
    RandomProvider chance;
    PopulateBoard populate;
    PopulateBoard::Params params{{}, Match3Settings::instance().maxPotentialMatchesAtStart, &chance};
    // Colours are numbered from 0, so a colorCount of 4 offers 0, 1, 2 and 3.
    for (int color = 0; color < level.colorCount(); ++color) params.availableColors.push_back(ItemColor(color));
    populate.RandomPopulate(level, params);
    for (auto& cell : level.slots) {
        const auto* drawn = populate.board.GetSlot(cell.position);
        // The draw happens on the populator's own board, and only cells still marked RandomChip
        // take their colour from it. Whatever the designer has fixed stays as it is.
        if (cell.slotType == SlotType::Empty || cell.chipType != ChipType::RandomChip || !drawn || !drawn->isGenerated)
            continue;
        cell.chipType = ChipType::Chip;
        cell.itemColor = drawn->itemColor;
    }
}

void LevelEdits::AddGeneratorSetup(LevelDefinition& level, IntVector2 position) {
    bool isThere = false;
    for (GeneratorSetup& setup : level.generatorSetups) {
        // The search goes on after a hit, so if several setups share the position, each gets a
        // chip.
        if (setup.position != position) continue;
        setup.chips.emplace_back();
        isThere = true;
    }
    if (!isThere) level.generatorSetups.push_back({position, {{}}});
}

bool LevelEdits::RemoveGeneratorSetup(LevelDefinition& level, IntVector2 position) {
    bool isThere = false;
    std::erase_if(level.generatorSetups, [&](GeneratorSetup& setup) {
        if (setup.position != position) return false;
        isThere = true;
        // A setup that loses its last chip stays as an empty one until the next call: with two
        // chips it takes three calls to be rid of it, and all three answer true.
        if (setup.chips.empty()) return true;
        setup.chips.pop_back();
        return false;
    });
    return isThere;
}

}  // namespace QzMatch3
