/*
 * Counts what a level asks for against what has been collected, and rates how much hitting each
 * slot would help. Goals keep no numbers of their own: they work out what remains from the
 * counters, which Init fills at the start and OnPickupGoal raises later. Ratings come from
 * slotData_, a snapshot indexed like the board's slots. Init empties it, so the ratings that use
 * it are zero until FillSlotData runs. The missile searches refill it themselves, while
 * FreshActionScoreForDestroyingSlot reads the board directly.
 */
#include "game/match3_classic/model/Match3Goals.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/model/GrowingElementChip.h"

namespace QzMatch3 {

// --- a goal ---

int CollectItemsGoal::CountAtStart() const {
    // A goal that collects everything has no fixed number, so its target is whatever Init counted
    // for that kind.
    return config.isCollectAllPresentAtStart() ? goals.Total(chipTypeDef()).countAtStart : config.collectCount;
}
int CollectItemsGoal::RemainingCount() const { return CountAtStart() - goals.Total(chipTypeDef()).count; }

// Plain chips and pots are worth 1 and other wanted pieces 2, so a missile prefers the latter when
// all else is equal. FallingGingerbreadMan gets 0 here because hitting its slot is not what brings
// it down; MarkWayOfFallingPickup rates the slots on its way instead.
int CollectItemsGoal::ScoreForSlot(const Slot& slot) const {
    if (config.chipType == ChipType::FallingGingerbreadMan || IsComplete() ||
        !slot.IsCompatibleWithPickupGoal(chipTypeDef()))
        return 0;
    const bool isPot = config.chipType == ChipType::GrowingElementPiece && slot.GetSlotComponent<GrowingElementChip>();
    return config.chipType == ChipType::Chip || isPot ? 1 : 2;
}

// --- all of them ---

void Match3Goals::Init(const LevelDefinition& level, Match3Game& game) {
    // Everything from an earlier level goes first, since the counting below adds to whatever the
    // counters already hold. Pointers handed out by GetActiveGoal or GetActiveGoals end here too.
    goals.clear();
    chipTypeCounters_.clear();
    slotData_.clear();
    goalsDefinition = level.goals;
    for (const GoalConfig& goal : goalsDefinition.goals) goals.push_back(Create(goal));
    // These are taken from the level's list and added to those the board itself reports below.
    GetChipTypeCounter({ChipType::FallingGingerbreadMan}).countAtStart +=
        int(level.extraFallingElements.fallingElementsList.size());
    for (Slot* slot : game.GetAllPlayingSlots()) slot->AddToGoalsAtStart(*this);
    game.board->burriedElements.AddToGoalsAtStart(*this);
    game.board->monsterElements.AddToGoalsAtStart(*this);
    game.board->carpet.AddToGoalsAtStart(*this);
}

namespace {
bool IsForAnyColor(const ChipTypeDef& kind) {
    return ChipTypeDef::HasColor(kind.chipType) && kind.itemColor == ItemColor::AnyColor;
}
// The second test keeps the AnyColor counter apart from that of a single colour, even where
// IsEqual accepts the pair.
bool IsSame(const ChipTypeDef& one, const ChipTypeDef& other) {
    return one.IsEqual(other) && IsForAnyColor(one) == IsForAnyColor(other);
}
}  // namespace

// Finds the counter or adds one at zero, so a kind needs no registration. Adding may move the
// vector's contents, so don't hold the returned reference across another call.
ChipTypeCounter& Match3Goals::GetChipTypeCounter(const ChipTypeDef& kind) {
    for (ChipTypeCounter& counter : chipTypeCounters_)
        if (IsSame(counter.chipTypeDef, kind)) return counter;
    return chipTypeCounters_.emplace_back(kind);
}
ChipTypeCounter Match3Goals::Total(const ChipTypeDef& kind) const {
    ChipTypeCounter total{kind};
    for (const ChipTypeCounter& counter : chipTypeCounters_) {
        // AnyColor takes in every counter its kind matches, and any other kind only its own. With
        // red at 3, blue at 4 and AnyColor at 1, the total for AnyColor is 8 and for red 3.
        if (IsForAnyColor(kind) ? !kind.IsEqual(counter.chipTypeDef) : !IsSame(kind, counter.chipTypeDef)) continue;
        total.count += counter.count;
        total.countAtStart += counter.countAtStart;
    }
    return total;
}
GoalBase* Match3Goals::GetActiveGoal(const ChipTypeDef& kind) const {
    GoalBase* forAnyColor = nullptr;
    for (const auto& goal : goals) {
        if (!goal->IsPartOfGoal(kind) || goal->IsComplete()) continue;
        if (!IsForAnyColor(goal->chipTypeDef())) return goal.get();
        // The first match for any colour is only remembered, because a goal for the exact colour
        // may still follow in the list.
        if (!forAnyColor) forAnyColor = goal.get();
    }
    return forAnyColor;
}
std::vector<GoalBase*> Match3Goals::GetActiveGoals() const {
    std::vector<GoalBase*> active;
    for (const auto& goal : goals)
        if (!goal->IsComplete()) active.push_back(goal.get());
    return active;
}
bool Match3Goals::isAllGoalsComplete() const {
    // A level without goals counts as complete, as all_of is true for an empty list.
    return std::all_of(goals.begin(), goals.end(), [](const auto& goal) { return goal->IsComplete(); });
}
void Match3Goals::OnPickupGoal(GoalBase* goal) {
    // The pickup is booked under the goal's kind, not the piece's: a red chip taken for an
    // AnyColor goal raises the AnyColor counter. Null, which GetActiveGoal gives when nobody wants
    // the piece, is ignored.
    if (goal) ++GetChipTypeCounter(goal->chipTypeDef()).count;
}

// --- what a hit is worth ---

bool Match3Goals::SlotData::IsDestroyable(int additionalLevelsDown) const {
    // Asks the slot as it is now, not as it was at the last fill, so locks added since then count.
    // With a blocker level of 2 and one hit on its way, 0 more levels pass (2 >= 1) but 2 more
    // don't (2 < 3). An unblocked slot without such locks passes for 0.
    return slot && !slot->isDestroySuspended() &&
           slot->maxBlockerLevel() >= additionalLevelsDown + slot->IsAboutToBeDestroyedLocksCount();
}

void Match3Goals::FillSlotData(Match3Game& game) {
    slotData_.resize(game.board->slots.size());
    for (size_t i = 0; i < slotData_.size(); ++i) {
        // The whole entry is replaced, so no score survives from the previous fill. Gaps in the
        // board keep an entry with a null slot, which holds the indexes in step with the board.
        SlotData& data = slotData_[i] = {.slot = game.board->slots[i].get()};
        if (!data.slot) continue;
        for (const auto& goal : goals) {
            const int score = goal->ScoreForSlot(*data.slot);
            data.score += score;
            // Kept apart as well as summed, so that ActionScoreForDestroyingSwitchingSlots can
            // take the slot's own chip out of the score.
            if (goal->config.chipType == ChipType::Chip) data.chipScore += score;
        }
        data.carpetScore = game.board->carpet.IsPossibleToAddCarpet(data.slot->position);
        data.blockingLevel = data.slot->totalBlockerLevel();
        data.isAvailableToSelect = data.score > 0;
    }
    // Needs a second pass: the way of a pickup leads through other slots, whose entries the loop
    // above would reset.
    for (const auto& slot : game.board->slots)
        if (slot && slot->chip() && slot->chip()->isFallingPickupElement())
            MarkWayOfFallingPickup(slot.get(), slot->chip()->GoalKind());
}

void Match3Goals::MarkWayOfFallingPickup(Slot* from, const ChipTypeDef& kind) {
    const IntVector2 size = from->game.board->size;
    const int reach = std::max(size.x, size.y);
    for (const auto& goal : goals) {
        if (!goal->IsPartOfGoal(kind)) continue;
        int distance = 0;
        // The count of steps also ends the walk if the way should lead round in a circle.
        for (Slot* slot = from; slot && distance < size.x * size.y;
             slot = slot->NextSlotToPushToWithoutSandflow(), ++distance) {
            const Chip* chip = slot->chip();
            const int blockers = slot->totalBlockerLevelForFalling();
            // Slots with nothing to clear are passed over, yet still count as a step.
            if (blockers <= 0 && !(chip && (chip->chipType == ChipType::Chip || chip->isPickupElement()))) continue;
            SlotData& data = slotData_[size_t(slot->game.board->Index(slot->position))];
            ++data.score;
            data.isAvailableToSelect = true;
            // Nearer slots are worth more: on a 9 by 7 board reach is 9, so a slot 3 steps on gets
            // 6, and from 9 steps on it stays at 0. Where several ways cross, the nearest pickup
            // decides.
            data.fallingPickupScore = std::max(data.fallingPickupScore, reach - distance);
            // The first blocker is marked, but nothing behind it.
            if (blockers > 0) break;
        }
    }
}

const Match3Goals::SlotData* Match3Goals::DataOf(const Slot* slot) const {
    return slot && !slotData_.empty() ? &slotData_[size_t(slot->game.board->Index(slot->position))] : nullptr;
}

namespace {
// Adds up only those neighbours that a match beside them would hit.
template <class Score> ActionScore WithNeighbours(const Slot* slot, Score scoreOf) {
    ActionScore score;
    for (const Slot* neighbour : slot->neigbourSlots())
        if (neighbour->isDestroyedByMatchingNextTo()) score += scoreOf(neighbour);
    return score;
}
}  // namespace

ActionScore Match3Goals::ActionScoreForDestroyingSlot(const Slot* slot, bool isHavingCarpet,
                                                      bool includeNeighbours) const {
    const SlotData* data = DataOf(slot);
    if (!data) return {};
    ActionScore score;
    // Each part is yes or no, however high the scores are: goalsCount is at most 2 for the slot
    // itself, one for the goals and one for the carpet.
    if (data->IsDestroyable(0))
        score = {.goalsCount = data->isAvailableToSelect + (isHavingCarpet && data->carpetScore > 0),
                 .obstaclesDestroyed = data->blockingLevel > 0};
    if (includeNeighbours)
        score += WithNeighbours(slot, [&](const Slot* n) { return ActionScoreForDestroyingSlot(n, false); });
    return score;
}

ActionScore Match3Goals::ActionScoreForDestroyingSwitchingSlots(const Slot* exchangeSlot, const Slot* slotToSwipe,
                                                                bool isHavingCarpet, bool includeNeighbours) const {
    const SlotData* data = DataOf(exchangeSlot);
    const SlotData* swiped = DataOf(slotToSwipe);
    if (!data || !swiped) return {};
    ActionScore score;
    // The slot's own chip leaves and the swiped one takes its place. With a score of 3, of which 1
    // is for chips, and a swiped chip worth 0, 0 + 3 - 1 = 2 still helps a goal; with a score of
    // 1, all for chips, nothing is left.
    if (data->IsDestroyable(0))
        score = {.goalsCount = (swiped->chipScore + data->score - data->chipScore > 0) +
                               (isHavingCarpet && data->carpetScore > 0),
                 .obstaclesDestroyed = data->blockingLevel > 0};
    if (includeNeighbours)
        score += WithNeighbours(exchangeSlot, [&](const Slot* n) { return ActionScoreForDestroyingSlot(n, false); });
    return score;
}

ActionScore Match3Goals::FreshActionScoreForDestroyingSlot(const Slot* slot) const {
    if (!slot || goals.empty()) return {};
    // Counts all blocker levels, where the ratings from the snapshot count a blocked slot just
    // once.
    ActionScore score{.obstaclesDestroyed = slot->totalBlockerLevel()};
    for (const auto& goal : goals) score.goalsCount += slot->IsCompatibleWithPickupGoal(goal->chipTypeDef());
    return score;
}

bool Match3Goals::IsDestroyingSlotCompleatingAGoal(const Slot* slot, bool includeNeighbours) const {
    const auto is = [&](const Slot* one) {
        const SlotData* data = DataOf(one);
        return data && data->isAvailableToSelect && data->IsDestroyable(0);
    };
    if (!slot || is(slot) || !includeNeighbours) return slot && is(slot);
    return std::any_of(slot->neigbourSlots().begin(), slot->neigbourSlots().end(),
                       [&](const Slot* n) { return n->isDestroyedByMatchingNextTo() && is(n); });
}

// --- where a missile goes ---

bool Match3Goals::IsCarpetNear(const Slot& slot) const {
    return slot.canCarpetSpreadFromHere() || std::any_of(slot.neigbourSlots().begin(), slot.neigbourSlots().end(),
                                                         [](const Slot* n) { return n->canCarpetSpreadFromHere(); });
}

auto Match3Goals::PotentialSlotsForSeekingMissle(Match3Game& game, bool isCarpetNear) -> std::vector<const SlotData*> {
    // Filled anew for each search. The pointers returned lead into slotData_, so they last only
    // until the next fill or Init.
    FillSlotData(game);
    std::vector<const SlotData*> found;
    for (const SlotData& data : slotData_)
        if ((data.isAvailableToSelect || (isCarpetNear && data.carpetScore > 0)) && data.IsDestroyable(0))
            found.push_back(&data);
    return found;
}

/// Those that are blocked as much as the last blocked one.
Slots Match3Goals::PotentialSlotsForSeekingMissleJustBlockers() const {
    // The last one in board order sets the level, not the highest: levels 2, 3, 0, 2 pick the two
    // slots with 2. Without blockers the list is empty.
    int lastBlocking = 0;
    for (const SlotData& data : slotData_)
        if (data.blockingLevel > 0) lastBlocking = data.blockingLevel;
    Slots found;
    for (const SlotData& data : slotData_)
        if (data.blockingLevel > 0 && data.blockingLevel == lastBlocking) found.push_back(data.slot);
    return found;
}

const Slots& Match3Goals::BestOf(const std::vector<SlotWithScore>& candidates) {
    Slots& best = bestSlotsForSeekingMissle_;
    // Must come before the maximum, which may not be taken of an empty list. The result can itself
    // be empty, so callers have to allow for that.
    if (candidates.empty()) return best = PotentialSlotsForSeekingMissleJustBlockers();
    const int bestScore = std::ranges::max(candidates, {}, &SlotWithScore::score).score;
    best.clear();
    // All slots that tie for the best score are kept, leaving the choice among them to the caller.
    for (const SlotWithScore& candidate : candidates)
        if (candidate.score == bestScore) best.push_back(candidate.slot);
    return best;
}

const Slots& Match3Goals::BestSlotsForSeekingMissle(Match3Game& game, const Slot& originSlot) {
    const bool isCarpetNear = IsCarpetNear(originSlot);
    std::vector<SlotWithScore> candidates;
    for (const SlotData* data : PotentialSlotsForSeekingMissle(game, isCarpetNear))
        candidates.push_back({data->slot, data->TotalScore(isCarpetNear) + data->fallingPickupScore});
    return BestOf(candidates);
}

const Slots& Match3Goals::BestSlotsForSeekingMissleWithChip(Match3Game& game, const Slot& originSlot,
                                                            ChipType otherChipType) {
    const bool isCarpetNear = IsCarpetNear(originSlot);
    std::vector<SlotWithScore> candidates;
    for (const SlotData* center : PotentialSlotsForSeekingMissle(game, isCarpetNear)) {
        // The missile's own slot is no target for the piece it carries.
        if (center->slot == &originSlot) continue;
        ActionScore score;
        for (const Slot* slot : game.GetAreaOfEffect(otherChipType, center->slot->position)) {
            // DataOf can be dereferenced unchecked because the search above has just filled the
            // snapshot.
            const SlotData& data = *DataOf(slot);
            score.goalsCount += data.TotalScore(isCarpetNear) + center->fallingPickupScore;
            // A blocked slot that already scores for a goal isn't counted again as an obstacle.
            score.obstaclesDestroyed += data.score == 0 && slot->totalBlockerLevel() > 0;
        }
        candidates.push_back({center->slot, score.GoalsAndObstaclesScore(2)});
    }
    return BestOf(candidates);
}

}  // namespace QzMatch3
