#include "game/match3_classic/model/PopulateBoard.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using V = IntVector2;

bool PopulateBoard::RepresentationSlot::IsBlocked(IntVector2 direction) const {
    return (direction.x < 0 && wallLeft) || (direction.x > 0 && wallRight) || (direction.y < 0 && wallDown) ||
           (direction.y > 0 && wallUp);
}

// --- the board to colour ---

PopulateBoard::BoardRepresentation::BoardRepresentation(const LevelDefinition& level)
    : size{level.size.width, level.size.height} {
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
        const auto isBlocked = [&](V direction) {
            return Slot::IsPathBlockedBetween(from, game.GetSlot(from->position + direction));
        };
        slot.canMove = !from->isSlotSwapSuspended();
        slot.wallLeft = isBlocked(V::left);
        slot.wallRight = isBlocked(V::right);
        slot.wallUp = isBlocked(V::up);
        slot.wallDown = isBlocked(V::down);
        slot.isFormingColorMatchesSuspended = from->isSlotMatchingSuspended();
        const Chip* chip = from->chip();
        if (!chip) continue;
        slot.needsToBeGenerated = chip->chipType == ChipType::Chip && (!chip->hasGrowingElement || generateFlowerChips);
        slot.itemColor = chip->itemColor;
        slot.isFormingColorMatchesSuspended = !chip->canFormColorMatches();
    }
}

PopulateBoard::RepresentationSlot* PopulateBoard::BoardRepresentation::GetSlot(IntVector2 p) {
    return p.x < 0 || p.y < 0 || p.x >= size.x || p.y >= size.y ? nullptr : &slots[size_t(p.x + size.x * p.y)];
}

// --- colours ---

void PopulateBoard::Color(RepresentationSlot& slot, ItemColor color) {
    slot.itemColor = color;
    slot.isGenerated = true;
}

PopulateBoard::Colors PopulateBoard::MatchingCheck::Check(BoardRepresentation& board, IntVector2 position,
                                                          Colors colors) {
    static constexpr V r = V::right, l = V::left, u = V::up, d = V::down;
    static const std::vector<std::vector<V>> shapes = {// all lines and squares through the place
                                                       {l, r},        {u, d},       {u, u * 2},    {d, d * 2},
                                                       {l, l * 2},    {r, r * 2},   {u, r, u + r}, {u, l, u + l},
                                                       {d, r, d + r}, {d, l, d + l}};
    for (const auto& shape : shapes) {
        const RepresentationSlot* first = board.GetSlot(position + shape[0]);
        const auto matches = [&](V offset) {
            const RepresentationSlot* slot = board.GetSlot(position + offset);
            return slot && slot->canFormColorMatches() && slot->itemColor == first->itemColor;
        };
        if (first && std::all_of(shape.begin(), shape.end(), matches)) std::erase(colors, first->itemColor);
    }
    return colors;
}

bool PopulateBoard::RandomPopulate(BoardRepresentation representation, const Params& params) {
    board = std::move(representation);
    params_ = params;
    std::vector<RepresentationSlot*> canHaveAnyColor, mustEnsureNoMatching;
    for (RepresentationSlot& slot : board.slots) {
        if (!slot.needsToBeGenerated || slot.isOutOfPlayArea) continue;
        if (slot.isFormingColorMatchesSuspended) {
            Color(slot, RandomColor(params.availableColors));
            continue;
        }
        const bool hasNeighbour = std::any_of(V::upDownLeftRight.begin(), V::upDownLeftRight.end(), [&](V direction) {
            const RepresentationSlot* neighbour = board.GetSlot(slot.position + direction);
            return neighbour && (neighbour->canFormColorMatches() || neighbour->isPositionInEmptyNeighbourhoodAtStart);
        });
        slot.isPositionInEmptyNeighbourhoodAtStart = !hasNeighbour;
        (hasNeighbour ? mustEnsureNoMatching : canHaveAnyColor).push_back(&slot);
    }

    // Places that touch no other take any colour, and some threes of them the same: one swap apart from a match.
    std::vector<PotentialMatch> templates;
    for (RepresentationSlot* slot : canHaveAnyColor) {
        Color(*slot, RandomColor(params.availableColors));
        AddTemplates(slot->position, templates);
    }
    QzUtil::Shuffle(templates, *params.randomProvider);
    for (size_t i = 0; i < std::min(templates.size(), size_t(params.maxPotentialMatches)); ++i) {
        const ItemColor color = RandomColor(params.availableColors);
        for (RepresentationSlot* slot : templates[i].slotsThatNeedToBeTheSame) slot->itemColor = color;
    }
    for (RepresentationSlot* slot : mustEnsureNoMatching) ColorWithoutMatch(*slot);
    return !templates.empty() || PlantMoves();
}

void PopulateBoard::AddTemplates(IntVector2 at, std::vector<PotentialMatch>& templates) {
    const auto freeAt = [&](V position) {
        RepresentationSlot* slot = board.GetSlot(position);
        return slot && slot->isPositionInEmptyNeighbourhoodAtStart ? slot : nullptr;
    };
    for (const auto& [along, sides] : {std::pair(V::right, V::upDown), {V::up, V::leftRight}}) {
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
    Colors colors = ColorsWithoutMatch(slot);
    if (colors.empty()) {  // another colour for one neighbour may help
        for (const V offset : {V::up, V::down, V::left, V::right, V::up * 2, V::down * 2, V::left * 2, V::right * 2}) {
            RepresentationSlot* other = board.GetSlot(slot.position + offset);
            if (!other || !other->needsToBeGenerated || !other->canFormColorMatches()) continue;
            const Colors others = ColorsWithoutMatch(*other);
            if (others.size() < 2) continue;
            other->itemColor = RandomColor(others);
            colors = ColorsWithoutMatch(slot);
            break;
        }
    }
    if (colors.empty()) return GenerateSlotInMatch(slot);
    Color(slot, RandomColor(colors));
}

void PopulateBoard::GenerateSlotInMatch(RepresentationSlot& slot) {
    engine::Log::Error("Can't generate slots that are free of matches");
    Color(slot, RandomColor(params_.availableColors));
}

// --- moves on a board that has no room for free places ---

/// Collects the moves that other colours would make possible.
class PopulateBoard::MatchBuilder {
public:
    struct Match {
        std::array<RepresentationSlot*, 3> slots;  // to be of one colour: two that stay, and the one that is swapped in
        RepresentationSlot* movingSlot = nullptr;  // for this one
        Colors availableColor;
        bool Contains(const RepresentationSlot* slot) const {
            return slot == movingSlot || std::find(slots.begin(), slots.end(), slot) != slots.end();
        }
    };
    BoardRepresentation& board;
    const Colors& availableColors;
    std::vector<Match> matches;

    void Find(IntVector2 first, IntVector2 step);
};

bool PopulateBoard::PlantMoves() {
    MatchBuilder matchBuilder{board, params_.availableColors, {}};
    for (int y = 0; y < board.size.y; ++y)
        for (int x = 0; x + 2 < board.size.x; ++x) matchBuilder.Find({x, y}, V::right);
    for (int x = 0; x < board.size.x; ++x)
        for (int y = 0; y + 2 < board.size.y; ++y) matchBuilder.Find({x, y}, V::up);
    using Move = MatchBuilder::Match;
    std::vector<Move>& moves = matchBuilder.matches;
    if (moves.empty()) return false;

    QzUtil::Shuffle(moves, *params_.randomProvider);
    std::vector<const Move*> planted;
    for (const Move& move : moves) {
        if (int(planted.size()) == params_.maxPotentialMatches) break;
        const bool isTaken = std::any_of(planted.begin(), planted.end(), [&](const Move* other) {
            return other->Contains(move.movingSlot) ||
                   std::any_of(move.slots.begin(), move.slots.end(),
                               [&](const auto* slot) { return other->Contains(slot); });
        });
        if (isTaken) continue;
        const std::array before{move.slots[0]->itemColor, move.slots[1]->itemColor, move.slots[2]->itemColor};
        const bool isPlanted =
            std::any_of(move.availableColor.begin(), move.availableColor.end(), [&](ItemColor color) {
                for (RepresentationSlot* slot : move.slots) Color(*slot, color);
                return std::none_of(move.slots.begin(), move.slots.end(), [&](const auto* slot) {
                    return MatchingCheck::Check(board, slot->position, {color}).empty();
                });
            });
        if (isPlanted)
            planted.push_back(&move);
        else
            for (size_t i = 0; i < 3; ++i) move.slots[i]->itemColor = before[i];
    }
    return true;
}

/// Which two of three in a line could stay, while a neighbour of the third takes its place.
void PopulateBoard::MatchBuilder::Find(IntVector2 first, IntVector2 step) {
    const std::array window{board.GetSlot(first), board.GetSlot(first + step), board.GetSlot(first + step * 2)};
    const auto count = [&](auto is) {
        return std::count_if(window.begin(), window.end(), [&](const auto* slot) { return is(*slot); });
    };
    const auto colored = count([](const auto& slot) { return slot.canFormColorMatches(); });
    const auto movable = count([](const auto& slot) { return slot.canMove; });
    const auto uncolored = count([](const auto& slot) { return slot.canMove && !slot.canFormColorMatches(); });
    if (!(uncolored == 1 && colored == 2) && !(movable >= 1 && colored == 3)) return;

    std::array<bool, 3> wasGenerated;
    for (size_t i = 0; i < 3; ++i)
        wasGenerated[i] =
            std::exchange(window[i]->isGenerated, window[i]->isGenerated && !window[i]->needsToBeGenerated);
    std::array<Colors, 3> possible;
    for (size_t i = 0; i < 3; ++i) {
        const RepresentationSlot& slot = *window[i];
        if (slot.isFormingColorMatchesSuspended) continue;
        possible[i] = slot.needsToBeGenerated ? MatchingCheck::Check(board, slot.position, availableColors)
                                              : Colors{slot.itemColor};
    }
    for (size_t i = 0; i < 3; ++i) window[i]->isGenerated = wasGenerated[i];

    for (const auto& [one, other, moving] : {std::array<size_t, 3>{0, 1, 2}, {1, 2, 0}, {0, 2, 1}}) {
        RepresentationSlot& place = *window[moving];
        Colors shared;
        QzUtil::Intersection(possible[one], possible[other], shared);
        if (place.canFormColorMatches()) std::erase(shared, place.itemColor);
        if (shared.empty() || !place.canMove) continue;
        for (const V direction : V::upDownLeftRight) {
            RepresentationSlot* swipe = board.GetSlot(place.position + direction);
            if (!swipe || !swipe->canFormColorMatches() || !swipe->canMove || place.IsBlockedTo(*swipe) ||
                swipe == window[one] || swipe == window[other])
                continue;
            Colors colors = swipe->needsToBeGenerated ? MatchingCheck::Check(board, swipe->position, shared)
                                                      : Colors{swipe->itemColor};
            std::erase_if(colors,
                          [&](ItemColor c) { return std::find(shared.begin(), shared.end(), c) == shared.end(); });
            if (colors.empty()) continue;
            matches.push_back({{window[one], window[other], swipe}, &place, std::move(colors)});
            break;
        }
    }
}

}  // namespace QzMatch3
