/*
 * Chooses one move to suggest from the combines, activations and matches that the board lists.
 * ChooseHint is the way in: the level's suggestMoveType sends it to a random pick, to the best
 * score of all, to a plain match that helps a goal, or to a contest between one finalist from each
 * Select method. The Scored functions pair a move's score with a pointer to it, and IsBetter ranks
 * the pairs. Since those pointers lead into the board's own lists, an answer must be used before
 * the lists are rebuilt.
 */
#include "game/match3_classic/game/HintSelection.h"

#include "engine/core/Random.h"
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

namespace {
using CombineType = PowerupCombines::CombineType;
using MatchType = PotentialMatches::MatchType;

/// The strongest first.
constexpr CombineType combineTypeToFind[] = {
    CombineType::DoubleDiscoBall,        CombineType::DiscoBallBomb,       CombineType::DiscoBallRocket,
    CombineType::DiscoBallSeekingMissle, CombineType::RocketBomb,          CombineType::DoubleBomb,
    CombineType::DoubleRocket,           CombineType::DoubleSeekingMissle, CombineType::BombSeekingMissle,
    CombineType::RocketSeekingMissle,    CombineType::DiscoBallColor};

/// The first of the best.
template <class List, class Score> auto BestOf(const List& list, Score score) {
    // An empty list gives its end, which must not be dereferenced, so callers check for that
    // first. On a tie the earlier one stays.
    auto best = list.begin();
    for (auto one = list.begin(); one != list.end(); ++one)
        if (HintSelection::IsBetter(score(*best), score(*one))) best = one;
    return best;
}

// Two ways to make one score of all that a new powerup could do.
void TakeIfBetterInOneThing(ActionScore& kept, const ActionScore& next) {
    // The whole score is replaced, not merged: {3 goals, 1 obstacle} followed by {0, 2} leaves {0,
    // 2}. The outcome can thus depend on the order of the activations.
    if (next.goalsCount > kept.goalsCount || next.obstaclesDestroyed > kept.obstaclesDestroyed) kept = next;
}
void TakeMostOfEach(ActionScore& kept, const ActionScore& next) {
    // The same pair, {3, 1} and {0, 2}, gives {3, 2} here, which no single activation need reach.
    kept.goalsCount = std::max(kept.goalsCount, next.goalsCount);
    kept.obstaclesDestroyed = std::max(kept.obstaclesDestroyed, next.obstaclesDestroyed);
}

/// A powerup counts with the best that it could do from where it will stand.
PotentialMatch Scored(Match3Game& game, const PotentialMatches::CompoundSlotsSet& match,
                      void (*weigh)(ActionScore& kept, const ActionScore& next)) {
    // The address of `match` is kept, so it must be an element of the board's list and not a
    // temporary. The same holds for the two overloads below.
    PotentialMatch scored{.actionScore = match.GetActionScore(game, game.goals), .potentialMatch = &match};
    if (scored.actionScore.powerupsCreated < 1) return scored;
    ActionScore& next = scored.powerupCreatedScore;
    // A disco ball gets a fixed, high score in place of one worked out from its activations.
    if (match.createdPowerup() == ChipType::DiscoBall) {
        next = {.goalsCount = 20, .obstaclesDestroyed = 20};
        return scored;
    }
    for (const auto& activation : PowerupActivations::CreatePotentialActivations(
             match.createdPowerup(), *game.GetSlot(match.positionOfSlotMissingForMatch())))
        weigh(next, activation.GetActionScore(game, game.goals));
    return scored;
}

PotentialMatch Scored(Match3Game& game, const PowerupCombines::PowerupCombine& combine) {
    return {.actionScore = combine.GetActionScore(game, game.goals), .powerupCombine = &combine};
}
PotentialMatch Scored(Match3Game& game, const PowerupActivations::PowerupActivation& activation) {
    return {.actionScore = activation.GetActionScore(game, game.goals), .powerupActivation = &activation};
}
}  // namespace

PotentialMatch HintSelection::ChooseHint() {
    // The scores are worked out with game.goals, so its slot data is filled first. The Select
    // methods don't fill it themselves and rely on this call.
    game.goals.FillSlotData(game);
    const SuggestMoveType type = game.level.suggestMoveType;
    if (type == SuggestMoveType::GoodOnFirstAndLast2) {
        // Falling gingerbread men are not counted, so a level with only these left to collect has
        // `left` at 0 and gets the best move.
        int left = 0;
        for (const GoalBase* goal : game.goals.GetActiveGoals())
            if (goal->config.chipType != ChipType::FallingGingerbreadMan) left += goal->RemainingCount();
        // The random pick is for the middle of a level. When userMovesCount is 1, or fewer than
        // three moves or goal items remain, control falls through to the best move.
        if (game.board->userMovesCount != 1 && left >= 3 && game.MovesRemaining() >= 3) {
            const Candidates all = FillPotentialMatchesWithScore(true, true, true);
            // With a powerup move and six matches there are seven candidates, and the powerup move
            // is just one of them, however strong.
            return all.empty() ? PotentialMatch() : all[size_t(engine::Random::Effects().Range(0, int(all.size())))];
        }
    }
    if (type == SuggestMoveType::Normal || type == SuggestMoveType::GoodOnFirstAndLast2)
        return GetBestPotentialMatchAction();
    if (type == SuggestMoveType::MatchesWithoutPowerupCreate) return GetMatchingPotentialMatchAction();
    // Every other type compares at most three finalists. If all three methods find nothing, the
    // list is empty and so is the answer.
    Candidates chosen;
    if (const auto* combine = SelectPowerupCombine()) chosen.push_back(Scored(game, *combine));
    if (const auto* activation = SelectPowerupActivation()) chosen.push_back(Scored(game, *activation));
    // This doesn't go through Scored, so powerupCreatedScore stays at its default: what a new
    // powerup could do later is not counted for the match.
    if (const auto* match = SelectPotentialMatch())
        chosen.push_back({.actionScore = match->GetActionScore(game, game.goals), .potentialMatch = match});
    return GetBestPotentialMatch(chosen);
}

HintSelection::Candidates HintSelection::FillPotentialMatchesWithScore(bool addPowerupCombines,
                                                                       bool addPowerupActivations,
                                                                       bool onlyBestPowerups) {
    game.goals.FillSlotData(game);
    Candidates list;
    if (addPowerupCombines)
        for (const auto& combine : game.board->powerupCombines.combines) list.push_back(Scored(game, combine));
    if (addPowerupActivations)
        for (const auto& activation : game.board->powerupActivations.powerups) list.push_back(Scored(game, activation));
    // This must happen before the matches are added, since it reduces whatever is in the list to
    // one entry.
    if (onlyBestPowerups && !list.empty()) list = {GetBestPotentialMatch(list)};
    for (const auto& match : game.board->potentialMatches.matchesList)
        list.push_back(Scored(game, match, TakeIfBetterInOneThing));
    return list;
}

PotentialMatch HintSelection::GetBestPotentialMatch(const Candidates& list) const {
    if (list.empty()) return {};
    const PotentialMatch* best = &list.front();
    for (const PotentialMatch& one : list)
        if (IsBetter(*best, one)) best = &one;
    // The answer is a copy, so it outlives a candidate list that was only a temporary, as in
    // GetBestPotentialMatchAction.
    return *best;
}

PotentialMatch HintSelection::GetBestPotentialMatchAction() {
    return GetBestPotentialMatch(FillPotentialMatchesWithScore(true, true, false));
}

// True only if b is strictly better, so in the searches an equal move doesn't displace an earlier
// one. The last move is judged by what it does at once: goals first, then obstacles, then
// powerups. Then 3 goals with no obstacles beat 2 goals with 5.
bool HintSelection::IsBetter(const PotentialMatch& a, const PotentialMatch& b) const {
    if (game.MovesRemaining() >= 2)  // later moves count, too
        if (const int before = a.ScoreWithPowerupScore(3, 2), after = b.ScoreWithPowerupScore(3, 2); before != after)
            return after > before;
    if (a.actionScore.goalsCount != b.actionScore.goalsCount)
        return b.actionScore.goalsCount > a.actionScore.goalsCount;
    if (a.actionScore.obstaclesDestroyed != b.actionScore.obstaclesDestroyed)
        return b.actionScore.obstaclesDestroyed > a.actionScore.obstaclesDestroyed;
    // If either makes no powerup, the count decides. If both make some, the count is ignored, and
    // what the new powerups could do decides: one strong powerup can beat two weak ones.
    if (a.actionScore.powerupsCreated < 1 || b.actionScore.powerupsCreated < 1)
        return b.actionScore.powerupsCreated > a.actionScore.powerupsCreated;
    return IsBetter(a.powerupCreatedScore, b.powerupCreatedScore);
}

PotentialMatch HintSelection::GetMatchingPotentialMatchAction() {
    game.goals.FillSlotData(game);
    Candidates list;
    for (const auto& match : game.board->potentialMatches.matchesList)
        list.push_back(Scored(game, match, TakeMostOfEach));
    // The first match that fits is taken, in the board's order, without comparing scores.
    for (const PotentialMatch& match : list)
        if (match.actionScore.goalsCount > 0 && match.actionScore.powerupsCreated < 1) return match;
    // Only when no such match exists do the powerup moves join. The matches stay in the list, and
    // all are ranked by actionScore alone, so powerupCreatedScore has no say.
    for (const auto& combine : game.board->powerupCombines.combines) list.push_back(Scored(game, combine));
    for (const auto& activation : game.board->powerupActivations.powerups) list.push_back(Scored(game, activation));
    return list.empty() ? PotentialMatch() : *BestOf(list, [](const PotentialMatch& one) { return one.actionScore; });
}

const PowerupCombines::PowerupCombine* HintSelection::SelectPowerupCombine() {
    // The order of types decides, not the score: the first combine of the strongest type present
    // wins.
    for (const CombineType type : combineTypeToFind)
        for (const auto* combine : game.board->powerupCombines.FilterCombines(type)) {
            // A disco ball with a plain chip has to earn its place: the chip must be able to form
            // colour matches, and at least one slot that its colour would destroy must help to
            // complete a goal. Otherwise the next combine is tried.
            if (type != CombineType::DiscoBallColor) return combine;
            const Chip* chip = combine->exchangeSlot->chip();
            if (!chip || !chip->canFormColorMatches()) continue;
            for (const Slot* slot : game.SlotsInDiscoBallDestroy(chip->itemColor, false))
                if (game.goals.IsDestroyingSlotCompleatingAGoal(slot, true)) return combine;
        }
    return nullptr;
}

const PowerupActivations::PowerupActivation* HintSelection::SelectPowerupActivation() {
    const auto& all = game.board->powerupActivations.powerups;
    // `&*` turns the iterator into the address of the board's own element, which stays valid after
    // this returns.
    return all.empty() ? nullptr : &*BestOf(all, [&](const auto& one) { return one.GetActionScore(game, game.goals); });
}

const PotentialMatches::CompoundSlotsSet* HintSelection::SelectPotentialMatch() {
    std::vector<MatchType> matchTypeToFind;
    switch (game.level.suggestMoveType) {
        case SuggestMoveType::BombsFirst: matchTypeToFind = {MatchType::Bomb}; break;
        case SuggestMoveType::HorizontalVerticalMissleFirst: matchTypeToFind = {MatchType::Rocket}; break;
        case SuggestMoveType::SeekingMissleFirst: matchTypeToFind = {MatchType::SeekingMissle}; break;
        case SuggestMoveType::PreferBombs:
            matchTypeToFind = {MatchType::DiscoBall, MatchType::Bomb, MatchType::Rocket, MatchType::SeekingMissle};
            break;
        default: break;
    }
    // The usual order follows the level's wishes, so those come first but exclude nothing.
    // BombsFirst searches Bomb, DiscoBall, CompleatingGoals, SeekingMissle, Rocket, Bomb. A type
    // is reached a second time only if it had no match the first time, so the repeat changes
    // nothing.
    for (MatchType type : {MatchType::DiscoBall, MatchType::CompleatingGoals, MatchType::SeekingMissle,
                           MatchType::Rocket, MatchType::Bomb})
        matchTypeToFind.push_back(type);
    const PotentialMatches& potential = game.board->potentialMatches;
    for (const MatchType type : matchTypeToFind) {
        const auto found = type == MatchType::CompleatingGoals ? potential.FilterForTypeCompleatingGoals(game)
                                                               : potential.FilterForType(type);
        // The first type with a match ends the search, and scores only choose within that type.
        if (!found.empty())
            return *BestOf(found, [&](const auto* one) { return one->GetActionScore(game, game.goals); });
    }
    const auto& all = potential.matchesList;
    // No type had a match, so any listed move will do.
    return all.empty() ? nullptr : &all[size_t(engine::Random::Effects().Range(0, int(all.size())))];
}

}  // namespace QzMatch3
