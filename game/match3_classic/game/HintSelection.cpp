#include "game/match3_classic/game/HintSelection.h"

#include "engine/core/Random.h"

namespace QzMatch3 {

namespace {
using CombineType = PowerupCombines::CombineType;
using MatchType = PotentialMatches::MatchType;

/// The strongest first.
constexpr CombineType combineOrder[] = {
    CombineType::DoubleDiscoBall,        CombineType::DiscoBallBomb,       CombineType::DiscoBallRocket,
    CombineType::DiscoBallSeekingMissle, CombineType::RocketBomb,          CombineType::DoubleBomb,
    CombineType::DoubleRocket,           CombineType::DoubleSeekingMissle, CombineType::BombSeekingMissle,
    CombineType::RocketSeekingMissle,    CombineType::DiscoBallColor};

/// The first of the best.
template <class List, class Score> auto BestOf(const List& list, Score score) {
    auto best = list.begin();
    for (auto one = list.begin(); one != list.end(); ++one)
        if (score(*one) > score(*best)) best = one;
    return best;
}

// Two ways to make one score of all that a new powerup could do.
void TakeIfBetterInOneThing(ActionScore& kept, const ActionScore& next) {
    if (next.goalsCount > kept.goalsCount || next.obstaclesDestroyed > kept.obstaclesDestroyed) kept = next;
}
void TakeMostOfEach(ActionScore& kept, const ActionScore& next) {
    kept.goalsCount = std::max(kept.goalsCount, next.goalsCount);
    kept.obstaclesDestroyed = std::max(kept.obstaclesDestroyed, next.obstaclesDestroyed);
}
}  // namespace

PotentialMatch HintSelection::Choose() {
    game_.goals.FillSlotData(game_);
    const SuggestMoveType type = game_.level.suggestMoveType;
    if (type == SuggestMoveType::GoodOnFirstAndLast2) {
        int left = 0;
        for (const GoalBase* goal : game_.goals.GetActiveGoals())
            if (goal->config.chipType != ChipType::FallingGingerbreadMan) left += goal->RemainingCount();
        if (board_.userMovesCount != 1 && left >= 3 && game_.MovesRemaining() >= 3) {
            const Matches all = FillPotentialMatchesWithScore(true, true, true);
            return all.empty() ? PotentialMatch() : all[size_t(engine::Random::Effects().Range(0, int(all.size())))];
        }
    }
    if (type == SuggestMoveType::Normal || type == SuggestMoveType::GoodOnFirstAndLast2)
        return GetBestPotentialMatchAction();
    if (type == SuggestMoveType::MatchesWithoutPowerupCreate) return GetMatchingPotentialMatchAction();
    Matches chosen;
    if (const auto* combine = SelectPowerupCombine()) chosen.push_back(Scored(*combine));
    if (const auto* activation = SelectPowerupActivation()) chosen.push_back(Scored(*activation));
    if (const auto* match = SelectPotentialMatch())
        chosen.push_back({.actionScore = match->GetActionScore(game_, game_.goals), .potentialMatch = match});
    return GetBestPotentialMatch(chosen);
}

/// A powerup counts with the best that it could do from where it will stand.
PotentialMatch HintSelection::Scored(const PotentialMatches::CompoundSlotsSet& match, Weigh weigh) {
    PotentialMatch scored{.actionScore = match.GetActionScore(game_, game_.goals), .potentialMatch = &match};
    if (scored.actionScore.powerupsCreated < 1) return scored;
    ActionScore& next = scored.powerupCreatedScore;
    if (match.createdPowerup() == ChipType::DiscoBall) {
        next = {.goalsCount = 20, .obstaclesDestroyed = 20};
        return scored;
    }
    for (const auto& activation : PowerupActivations::CreatePotentialActivations(
             match.createdPowerup(), *game_.GetSlot(match.positionOfSlotMissingForMatch())))
        weigh(next, activation.GetActionScore(game_, game_.goals));
    return scored;
}

HintSelection::Matches HintSelection::FillPotentialMatchesWithScore(bool addPowerupCombines, bool addPowerupActivations,
                                                                    bool onlyBestPowerups) {
    game_.goals.FillSlotData(game_);
    Matches list;
    if (addPowerupCombines)
        for (const auto& combine : board_.powerupCombines.combines) list.push_back(Scored(combine));
    if (addPowerupActivations)
        for (const auto& activation : board_.powerupActivations.powerups) list.push_back(Scored(activation));
    if (onlyBestPowerups && !list.empty()) list = {GetBestPotentialMatch(list)};
    for (const auto& match : board_.potentialMatches.matchesList) list.push_back(Scored(match, TakeIfBetterInOneThing));
    return list;
}

PotentialMatch HintSelection::GetBestPotentialMatch(const Matches& list) const {
    if (list.empty()) return {};
    const PotentialMatch* best = &list.front();
    for (const PotentialMatch& one : list)
        if (IsBetter(*best, one)) best = &one;
    return *best;
}

bool HintSelection::IsBetter(const PotentialMatch& a, const PotentialMatch& b) const {
    if (game_.MovesRemaining() >= 2)  // later moves count, too
        if (const int before = a.ScoreWithPowerupScore(3, 2), after = b.ScoreWithPowerupScore(3, 2); before != after)
            return after > before;
    if (a.actionScore.goalsCount != b.actionScore.goalsCount)
        return b.actionScore.goalsCount > a.actionScore.goalsCount;
    if (a.actionScore.obstaclesDestroyed != b.actionScore.obstaclesDestroyed)
        return b.actionScore.obstaclesDestroyed > a.actionScore.obstaclesDestroyed;
    if (a.actionScore.powerupsCreated < 1 || b.actionScore.powerupsCreated < 1)
        return b.actionScore.powerupsCreated > a.actionScore.powerupsCreated;
    return b.powerupCreatedScore > a.powerupCreatedScore;
}

PotentialMatch HintSelection::GetMatchingPotentialMatchAction() {
    game_.goals.FillSlotData(game_);
    Matches list;
    for (const auto& match : board_.potentialMatches.matchesList) list.push_back(Scored(match, TakeMostOfEach));
    for (const PotentialMatch& match : list)
        if (match.actionScore.goalsCount > 0 && match.actionScore.powerupsCreated < 1) return match;
    for (const auto& combine : board_.powerupCombines.combines) list.push_back(Scored(combine));
    for (const auto& activation : board_.powerupActivations.powerups) list.push_back(Scored(activation));
    return list.empty() ? PotentialMatch() : *BestOf(list, [](const PotentialMatch& one) { return one.actionScore; });
}

const PowerupCombines::PowerupCombine* HintSelection::SelectPowerupCombine() {
    for (const CombineType type : combineOrder)
        for (const auto* combine : board_.powerupCombines.FilterCombines(type)) {
            if (type != CombineType::DiscoBallColor) return combine;
            const Chip* chip = combine->exchangeSlot->chip();
            if (!chip || !chip->canFormColorMatches()) continue;
            for (const Slot* slot : game_.SlotsInDiscoBallDestroy(chip->itemColor, false))
                if (game_.goals.IsDestroyingSlotCompleatingAGoal(slot, true)) return combine;
        }
    return nullptr;
}

const PowerupActivations::PowerupActivation* HintSelection::SelectPowerupActivation() {
    const auto& all = board_.powerupActivations.powerups;
    return all.empty() ? nullptr
                       : &*BestOf(all, [&](const auto& one) { return one.GetActionScore(game_, game_.goals); });
}

const PotentialMatches::CompoundSlotsSet* HintSelection::SelectPotentialMatch() {
    std::vector<MatchType> order;
    switch (game_.level.suggestMoveType) {
        case SuggestMoveType::BombsFirst: order = {MatchType::Bomb}; break;
        case SuggestMoveType::HorizontalVerticalMissleFirst: order = {MatchType::Rocket}; break;
        case SuggestMoveType::SeekingMissleFirst: order = {MatchType::SeekingMissle}; break;
        case SuggestMoveType::PreferBombs:
            order = {MatchType::DiscoBall, MatchType::Bomb, MatchType::Rocket, MatchType::SeekingMissle};
            break;
        default: break;
    }
    for (MatchType type : {MatchType::DiscoBall, MatchType::CompleatingGoals, MatchType::SeekingMissle,
                           MatchType::Rocket, MatchType::Bomb})
        order.push_back(type);
    const PotentialMatches& potential = board_.potentialMatches;
    for (const MatchType type : order) {
        const auto found = type == MatchType::CompleatingGoals ? potential.FilterForTypeCompleatingGoals(game_)
                                                               : potential.FilterForType(type);
        if (!found.empty())
            return *BestOf(found, [&](const auto* one) { return one->GetActionScore(game_, game_.goals); });
    }
    const auto& all = potential.matchesList;
    return all.empty() ? nullptr : &all[size_t(engine::Random::Effects().Range(0, int(all.size())))];
}

}  // namespace QzMatch3
