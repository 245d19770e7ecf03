/*
 * Colours a board in a working copy built from a level or a running game. RandomPopulate first
 * colours places that cannot match, then places with no coloured or free neighbour, among which it
 * sets up threes that are one swap from a match. The remaining places are coloured last, each
 * checked against what is there by then. If the free places allowed no such threes, PlantMoves
 * looks for moves on the finished colours and recolours some of their places. The steps share
 * `board` and `params_`, and hold pointers into `board.slots`, which must not grow or shrink
 * meanwhile.
 */
#include "game/match3_classic/model/PopulateBoard.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/model/MatchBuilder.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using V = IntVector2;

// --- the board to colour ---

PopulateBoard::BoardRepresentation::BoardRepresentation(const LevelDefinition& level)
    : size{level.size.width, level.size.height} {
    // GetSlot finds a place by its index, so the cells must come row by row, with x running
    // fastest.
    for (const auto& cell : level.slots) {
        RepresentationSlot& slot = slots.emplace_back();
        slot.position = cell.position;
        slot.isOutOfPlayArea = cell.slotType == SlotType::Empty;
        if (slot.isOutOfPlayArea) continue;
        slot.needsToBeGenerated = cell.needsToBeGenerated();
        slot.itemColor = cell.itemColor;
        slot.isFormingColorMatchesSuspended = cell.isFormingMatchesSuspended(level);
        slot.canMove = !cell.isMoveSuspended(level);
        slot.wallLeft = cell.wallSettings.left;
        slot.wallRight = cell.wallSettings.right;
        slot.wallUp = cell.wallSettings.up;
        slot.wallDown = cell.wallSettings.down;
    }
}

PopulateBoard::BoardRepresentation::BoardRepresentation(const Match3Game& game, bool generateFlowerChips)
    : size(game.board->size) {
    for (size_t i = 0; i < game.board->slots.size(); ++i) {
        RepresentationSlot& slot = slots.emplace_back();
        slot.position = game.board->PositionFromIndex(int(i));
        const Slot* from = game.board->slots[i].get();
        slot.isOutOfPlayArea = !from;
        if (!from) continue;
        // Walls are not copied here but asked for in each direction, so whatever blocks the path
        // between two slots counts as a wall.
        const auto isBlocked = [&](V direction) {
            return Slot::IsPathBlockedBetween(from, game.GetSlot(from->position + direction));
        };
        slot.canMove = !from->isSlotSwapSuspended();
        slot.wallLeft = isBlocked(V::left);
        slot.wallRight = isBlocked(V::right);
        slot.wallUp = isBlocked(V::up);
        slot.wallDown = isBlocked(V::down);
        const Chip* chip = from->chip();
        // Two empty slots must not pass for a pair, or a chip would get their "colour".
        slot.isFormingColorMatchesSuspended = !chip || !chip->canFormColorMatches();
        if (!chip) continue;
        slot.needsToBeGenerated = chip->chipType == ChipType::Chip && (!chip->hasGrowingElement || generateFlowerChips);
        slot.itemColor = chip->itemColor;
    }
}

PopulateBoard::RepresentationSlot* PopulateBoard::BoardRepresentation::GetSlot(IntVector2 p) {
    // Row by row: on a board 7 wide, (2, 3) is at index 2 + 7 * 3 = 23. The bounds are tested
    // first, since x = 7 would otherwise land in the next row.
    return p.x < 0 || p.y < 0 || p.x >= size.x || p.y >= size.y ? nullptr : &slots[size_t(p.x + size.x * p.y)];
}

// --- colours ---

void PopulateBoard::Color(RepresentationSlot& slot, ItemColor color) {
    slot.itemColor = color;
    slot.isGenerated = true;
}

// Ten shapes, each without the place itself: two lines with it in the middle, four with it at an
// end, and four squares with it at a corner. For the way right, the end line is (1, 0) and (2, 0).
const std::vector<std::vector<V>> PopulateBoard::MatchingCheck::matchingPositionsList = [] {
    constexpr V r = V::right, l = V::left, u = V::up, d = V::down;
    std::vector<MatchPositionList> shapes{{l, r}, {u, d}};
    for (const V way : {u, d, l, r}) shapes.push_back({way, way * 2});
    for (const V vertical : {u, d})
        for (const V horizontal : {r, l}) shapes.push_back({vertical, horizontal, vertical + horizontal});
    return shapes;
}();

// Gives the colour that would complete the shape at the origin. One place that is off the board,
// uncoloured or of a different colour than the others rules the shape out. The colour of the
// origin itself is not looked at.
auto PopulateBoard::MatchingCheck::Match(BoardRepresentation& board, IntVector2 originPos,
                                         const MatchPositionList& shape) -> MatchingResult {
    MatchingResult result;
    for (const V offset : shape) {
        const RepresentationSlot* slot = board.GetSlot(originPos + offset);
        if (!slot || !slot->canFormColorMatches()) return {};
        if (result.isMatching && slot->itemColor != result.itemColor) return {};
        result = {true, slot->itemColor};
    }
    return result;
}

// With two reds to the left and two blues above, {red, blue, green} shrinks to {green}. An empty
// result means that each colour given would make a match here.
PopulateBoard::Colors PopulateBoard::MatchingCheck::Check(BoardRepresentation& board, IntVector2 position,
                                                          Colors colors) {
    for (const MatchPositionList& shape : matchingPositionsList)
        if (const MatchingResult result = Match(board, position, shape); result.isMatching)
            std::erase(colors, result.itemColor);
    return colors;
}

// Places are judged in board order, and one found free at once counts as a neighbour for those
// after it. So no two free places touch: in an empty row of three, the first and third are free
// and the middle one is not.
bool PopulateBoard::HasColoredOrFreeNeighbour(const RepresentationSlot& slot) {
    return std::ranges::any_of(V::upDownLeftRight, [&](V direction) {
        const RepresentationSlot* neighbour = board.GetSlot(slot.position + direction);
        return neighbour && (neighbour->canFormColorMatches() || neighbour->isPositionInEmptyNeighbourhoodAtStart);
    });
}

bool PopulateBoard::RandomPopulate(BoardRepresentation representation, const Params& params) {
    board = std::move(representation);
    // RandomColor and the checks below read params_, so it must be set before the first colour is
    // drawn.
    params_ = params;
    std::vector<RepresentationSlot*> canNotFormMatches, canHaveAnyColor, mustEnsureNoMatching;
    for (RepresentationSlot& slot : board.slots) {
        if (!slot.needsToBeGenerated || slot.isOutOfPlayArea) continue;
        if (slot.isFormingColorMatchesSuspended) {
            canNotFormMatches.push_back(&slot);
            continue;
        }
        const bool isMatchCheckingRequired = HasColoredOrFreeNeighbour(slot);
        slot.isPositionInEmptyNeighbourhoodAtStart = !isMatchCheckingRequired;
        (isMatchCheckingRequired ? mustEnsureNoMatching : canHaveAnyColor).push_back(&slot);
    }
    // These never count in a match check, so any colour will do and their order does not matter.
    for (RepresentationSlot* slot : canNotFormMatches) Color(*slot, RandomColor(params.availableColors));

    // Places that touch no other take any colour, and some threes of them the same: one swap apart from a match.
    std::vector<PotentialMatch> templates;
    // A line or square through a free place also takes in a place beside it, which is still
    // uncoloured here. The check can therefore wait until that neighbour gets its colour.
    for (RepresentationSlot* slot : canHaveAnyColor) {
        Color(*slot, RandomColor(params.availableColors));
        AddTemplates(slot->position, templates);
    }
    QzUtil::Shuffle(templates, *params.randomProvider);
    for (size_t i = 0; i < std::min(templates.size(), size_t(params.maxPotentialMatches)); ++i) {
        const ItemColor color = RandomColor(params.availableColors);
        for (RepresentationSlot* slot : templates[i].slotsThatNeedToBeTheSame) slot->itemColor = color;
    }
    // Must come after the threes have their final colours, because each check trusts the colours
    // already on the board.
    for (RepresentationSlot* slot : mustEnsureNoMatching) ColorWithoutMatch(*slot);
    return !templates.empty() || PlantMoves();
}

void PopulateBoard::AddTemplates(IntVector2 at, std::vector<PotentialMatch>& templates) {
    const auto freeAt = [&](V position) {
        RepresentationSlot* slot = board.GetSlot(position);
        return slot && slot->isPositionInEmptyNeighbourhoodAtStart ? slot : nullptr;
    };
    // Looking only right and up meets each line once, from its left or lower end.
    for (const auto& [along, sides] : {std::pair(V::right, V::upDown), {V::up, V::leftRight}}) {
        // From (0, 0) to the right, the ends are (0, 0) and (2, 0), and the third place is (1, 1)
        // or (1, -1). Swapping the third with the middle (1, 0) completes the row, so the middle
        // must be in play and able to move.
        const RepresentationSlot* middle = board.GetSlot(at + along);
        RepresentationSlot* end = freeAt(at + along * 2);
        if (!middle || !end || middle->isOutOfPlayArea || !middle->canMove || middle->IsBlockedTo(*board.GetSlot(at)))
            continue;
        for (const V side : sides)
            if (RepresentationSlot* third = freeAt(at + along + side))
                templates.push_back({{board.GetSlot(at), end, third}});
    }
}

void PopulateBoard::ColorWithoutMatch(RepresentationSlot& slot) {
    // The slot is not marked as generated yet, so it counts for nothing while its neighbours are
    // checked below.
    Colors colors = ColorsWithoutMatch(slot);
    if (colors.empty()) {  // another colour for one neighbour may help
        // Only places up to two steps away in a straight line are tried, not the diagonal ones
        // that also belong to squares.
        for (const V offset : {V::up, V::down, V::left, V::right, V::up * 2, V::down * 2, V::left * 2, V::right * 2}) {
            RepresentationSlot* other = board.GetSlot(slot.position + offset);
            if (!other || !other->needsToBeGenerated || !other->canFormColorMatches()) continue;
            const Colors others = ColorsWithoutMatch(*other);
            // With fewer than two colours to choose from, this neighbour has no alternative, so
            // the next one is tried. The first one that has a choice ends the search.
            if (others.size() < 2) continue;
            other->itemColor = RandomColor(others);
            colors = ColorsWithoutMatch(slot);
            break;
        }
    }
    if (colors.empty()) return GenerateSlotInMatch(slot);
    Color(slot, RandomColor(colors));
}

// The last resort: the slot gets a colour even if that makes a ready match, so that no place is
// left without one.
void PopulateBoard::GenerateSlotInMatch(RepresentationSlot& slot) {
    engine::Log::Error("Can't generate slots that are free of matches");
    Color(slot, RandomColor(params_.availableColors));
}

// --- moves on a board that has no room for free places ---

bool PopulateBoard::PlantMoves() {
    std::vector<MatchBuilder::Match> moves;
    MatchBuilder matchBuilder(board, params_.availableColors);
    const auto find = [&](V first, V step) {
        matchBuilder.Init(first, step);
        matchBuilder.Find(moves);
    };
    // A line needs two more places after its start, so a row of 7 has starts 0 to 4.
    for (int y = 0; y < board.size.y; ++y)
        for (int x = 0; x + 2 < board.size.x; ++x) find({x, y}, V::right);
    for (int x = 0; x < board.size.x; ++x)
        for (int y = 0; y + 2 < board.size.y; ++y) find({x, y}, V::up);
    if (moves.empty()) return false;

    QzUtil::Shuffle(moves, *params_.randomProvider);
    std::vector<RepresentationSlot*> taken;
    int planted = 0;
    for (const MatchBuilder::Match& move : moves) {
        if (planted == params_.maxPotentialMatches) break;
        const auto slots = move.allSlots();
        // A move that shares a place with one already planted is passed over, as recolouring that
        // place could undo the earlier move.
        if (std::ranges::find_first_of(taken, slots) != taken.end()) continue;
        // Moves that cannot be coloured do not use up the limit.
        if (!TryToColorAlike(move.slots, move.availableColor)) continue;
        taken.insert(taken.end(), slots.begin(), slots.end());
        ++planted;
    }
    return true;
}

/// With the first of the colours that makes no ready match; without one they stay as they were.
bool PopulateBoard::TryToColorAlike(const std::array<RepresentationSlot*, 3>& slots, const Colors& colors) {
    const std::array cachedColor{slots[0]->itemColor, slots[1]->itemColor, slots[2]->itemColor};
    for (const ItemColor color : colors) {
        // All three get the colour before any is checked, so that a match they would form with
        // each other is seen too.
        for (RepresentationSlot* slot : slots) Color(*slot, color);
        const auto isInMatch = [&](const RepresentationSlot* slot) {
            // Only this one colour is offered, so an empty answer means that it makes a match at
            // that place.
            return MatchingCheck::Check(board, slot->position, {color}).empty();
        };
        if (std::ranges::none_of(slots, isInMatch)) return true;
    }
    // Each failed attempt has overwritten the colours, so the ones kept at the start are put back.
    for (size_t i = 0; i < slots.size(); ++i) slots[i]->itemColor = cachedColor[i];
    return false;
}

}  // namespace QzMatch3
