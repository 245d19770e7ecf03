/*
 * Finds swaps that would complete three of one colour on a line of three places, counting the
 * colours that places still to be generated could take. Init loads the slots; Find rejects
 * unsuitable lines, gathers the colours possible on each place, then tries each pair as the two
 * that stay. A result points at the board's own slots and lists the colours that would work, but
 * assigns none.
 */
#include "game/match3_classic/model/MatchBuilder.h"

#include "game/shared/QzUtil.h"

namespace QzMatch3 {

void PopulateBoard::MatchBuilder::Init(IntVector2 first, IntVector2 step) {
    for (SlotCandidate& candidate : candidates_) {
        // The whole candidate is replaced, which also empties the colours left from an earlier
        // line.
        candidate = {board_.GetSlot(first)};
        first = first + step;
    }
}

void PopulateBoard::MatchBuilder::Find(std::vector<Match>& matches) {
    if (!IsUsable()) return;
    FindColorsOfCandidates();
    for (const MatchPattern& pattern : matchPatterns)
        if (std::optional<Match> match = MatchOf(pattern)) matches.push_back(std::move(*match));
}

bool PopulateBoard::MatchBuilder::IsUsable() const {
    int colored = 0, movable = 0, movableWithoutColor = 0;
    for (const SlotCandidate& candidate : candidates_) {
        if (!candidate.slot) return false;
        colored += candidate.slot->canFormColorMatches();
        movable += candidate.slot->canMove;
        movableWithoutColor += candidate.slot->canMove && !candidate.slot->canFormColorMatches();
    }
    return (movableWithoutColor == 1 && colored == 2) || (movable >= 1 && colored == 3);
}

/// The colours that they were given so far stand in nobody's way meanwhile.
void PopulateBoard::MatchBuilder::FindColorsOfCandidates() {
    // All three flags are lowered before the first check, since the check of one place may look at
    // the other two, and come back only after the last.
    for (SlotCandidate& candidate : candidates_) {
        candidate.originalIsGenerated = candidate.slot->isGenerated;
        if (candidate.slot->needsToBeGenerated) candidate.slot->isGenerated = false;
    }
    for (SlotCandidate& candidate : candidates_) {
        const RepresentationSlot& slot = *candidate.slot;
        // It keeps the empty list from Init, so no pair with it shares a colour, yet it can still
        // be the place that moves.
        if (slot.isFormingColorMatchesSuspended) continue;
        candidate.availableColors =
            PossibleAt(slot, slot.needsToBeGenerated ? availableColors_ : Colors{slot.itemColor});
    }
    for (SlotCandidate& candidate : candidates_) candidate.slot->isGenerated = candidate.originalIsGenerated;
}

PopulateBoard::Colors PopulateBoard::MatchBuilder::PossibleAt(const RepresentationSlot& slot,
                                                              const Colors& colors) const {
    if (slot.needsToBeGenerated) return MatchingCheck::Check(board_, slot.position, colors);
    return std::ranges::count(colors, slot.itemColor) ? Colors{slot.itemColor} : Colors();
}

auto PopulateBoard::MatchBuilder::MatchOf(const MatchPattern& pattern) const -> std::optional<Match> {
    const SlotCandidate &one = candidates_[pattern.match1Index], &other = candidates_[pattern.match2Index];
    RepresentationSlot& moving = *candidates_[pattern.movingIndex].slot;
    Colors shared;
    QzUtil::Intersection(one.availableColors, other.availableColors, shared);
    // If the moving piece had the shared colour itself, the line would match without a swap. With
    // red and blue shared and a blue piece moving, only red is left.
    if (moving.canFormColorMatches()) std::erase(shared, moving.itemColor);
    if (shared.empty() || !moving.canMove) return {};

    for (const IntVector2 direction : IntVector2::upDownLeftRight) {
        RepresentationSlot* swipeSlot = board_.GetSlot(moving.position + direction);
        // In the pattern {0, 2, 1} the middle one moves, so two of its neighbours are the slots
        // that stay.
        if (!swipeSlot || swipeSlot == one.slot || swipeSlot == other.slot) continue;
        if (!swipeSlot->canFormColorMatches() || !swipeSlot->canMove || moving.IsBlockedTo(*swipeSlot)) continue;
        // The first direction that leaves a colour wins, so a pattern yields at most one match.
        Colors swipeSlotAvailableColors = PossibleAt(*swipeSlot, shared);
        if (!swipeSlotAvailableColors.empty())
            return Match{{one.slot, other.slot, swipeSlot}, &moving, std::move(swipeSlotAvailableColors)};
    }
    return {};
}

}  // namespace QzMatch3
