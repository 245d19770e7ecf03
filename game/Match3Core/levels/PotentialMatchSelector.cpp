#include "game/Match3Core/levels/PotentialMatchSelector.h"

#include <algorithm>
#include <tuple>

#include "engine/core/Random.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

using engine::Ref;

namespace {

/// More goals first, then more obstacles, then more new special pieces.
auto Rank(const ActionScore& score) {
    return std::tuple(score.goalsCount, score.obstaclesDestroyed, score.powerupsCreated);
}

/// The best of a list; of equal ones the first.
template <class List> auto BestOf(const List& moves, Board& board) -> decltype(&moves[0]) {
    decltype(&moves[0]) best = nullptr;
    ActionScore bestScore;
    for (const auto& move : moves) {
        const ActionScore score = move.GetActionScore(board);
        if (best && Rank(score) <= Rank(bestScore)) continue;
        best = &move;
        bestScore = score;
    }
    return best;
}

}  // namespace

const PowerUpCombine* PotentialMatchSelector::SelectPowerUpCombine() const {
    using enum CombineType;
    for (CombineType type : {DoubleColorBomb, DiscoBallBomb, DiscoBallRocket, ColorBombFlyBomb, RocketBomb,
                             DoubleAreaBomb, DoubleRocket, DoubleFlyBomb, BombSeekingMissle, RocketSeekingMissle})
        if (const PowerUpCombine* found = powerUpCombines.Find(type)) return found;
    return nullptr;
}

const PowerUpActivation* PotentialMatchSelector::SelectPowerUpActivation(Board& board) const {
    return BestOf(powerUpActivations.powerups, board);
}

const CompoundSlotsSet* PotentialMatchSelector::SelectPotentialMatch(Board& board) {
    for (MatchType type : {MatchType::ColorBomb, MatchType::CompleatingGoals, MatchType::FlyBomb, MatchType::Rocket,
                           MatchType::AreaBomb}) {
        const auto& found = type == MatchType::CompleatingGoals ? potentialMatches.FilterForTypeCompleatingGoals(board)
                                                                : potentialMatches.FilterForType(type);
        if (const CompoundSlotsSet* best = BestOf(found, board)) return best;
    }
    // Hints are only looked at: they must not use up the chances of play.
    const auto& all = potentialMatches.matchesList;
    return all.empty() ? nullptr : &engine::Random::Effects().Pick(all);
}

PotentialMatchSelector::PotentialMatch PotentialMatchSelector::FindBestMatch(Board& board) {
    powerUpActivations.Fill(board);
    powerUpCombines.Fill(board);
    potentialMatches.FindPotentialMatches(board);

    PotentialMatch best;
    bool found = false;
    const bool earlyMoves = Match3Logic::Instance()->TotleMoveCount() <= 1;
    const auto rank = [&](const ActionScore& score) {
        return std::tuple(earlyMoves ? 0 : score.GoalsAndObstaclesScore(2), score.goalsCount, score.obstaclesDestroyed,
                          score.powerupsCreated);
    };
    const auto offer = [&](const PotentialMatch& move) {
        if (found && rank(move.actionScore) <= rank(best.actionScore)) return;
        best = move;
        found = true;
    };
    if (const auto* combine = SelectPowerUpCombine()) offer({combine->GetActionScore(board), combine});
    if (const auto* activation = SelectPowerUpActivation(board))
        offer({activation->GetActionScore(board), nullptr, activation});
    if (const auto* match = SelectPotentialMatch(board)) offer({match->GetActionScore(board), nullptr, nullptr, match});
    return best;
}

RemoveCheckInfo PotentialMatchSelector::GetTargetMatchList(Board& board) {
    const PotentialMatch best = FindBestMatch(board);
    RemoveCheckInfo move{.board = &board};
    const auto add = [&](const Ref<Element>& piece) {
        if (!piece || std::ranges::find(move.list, piece) != move.list.end()) return;
        move.list.push_back(piece);
        move.totalWeight += piece->GetWeight();
    };
    if (best.potentialMatch) {
        for (const SlotsSet* set : best.potentialMatch->slotsSets())
            for (IntVector2 slot : set->sameColorSlots()) add(board.GetCell(slot)->element);
        move.owner = board.GetCell(best.potentialMatch->swipeSlot)->element;
        move.other = board.GetCell(best.potentialMatch->gap)->element;
        add(move.owner);
    } else if (best.powerupActivation || best.powerupCombine) {
        const Cell* from =
            best.powerupActivation ? best.powerupActivation->powerupSlot : best.powerupCombine->powerupSlot;
        const Cell* to =
            best.powerupActivation ? best.powerupActivation->exchangeSlot : best.powerupCombine->exchangeSlot;
        move.owner = from->element;
        if (to) move.other = to->element;
        add(move.owner);
        add(move.other);
    }
    return move;
}

void PotentialMatchSelector::Attend(Match3Logic& logic) { logic.potentialMatchSelector = this; }

}  // namespace Match3Core
