/*
 * Searches the board for the move worth showing and can also carry it out. FindBestMatch refills
 * the three searches, takes one candidate each from the combinations of special pieces, the single
 * special pieces and the matches, and compares their scores. GetTargetMatchList turns the winner,
 * which only points into those searches, into a RemoveCheckInfo that holds the pieces themselves;
 * AutoMatch sends that move to the game.
 */
#include "game/Match3Core/levels/PotentialMatchSelector.h"

#include <algorithm>
#include <tuple>

#include "engine/core/Random.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

namespace {

// What a hint looks for, in this order. A colour bomb beside a plain piece counts as a single special piece.
constexpr CombineType combineTypeToFind[] = {CombineType::DoubleColorBomb,   CombineType::DiscoBallBomb,
                                             CombineType::DiscoBallRocket,   CombineType::ColorBombFlyBomb,
                                             CombineType::RocketBomb,        CombineType::DoubleAreaBomb,
                                             CombineType::DoubleRocket,      CombineType::DoubleFlyBomb,
                                             CombineType::BombSeekingMissle, CombineType::RocketSeekingMissle};
// CompleatingGoals is not a shape but a test of the score: a match of any shape that hits a goal
// comes after the colour bombs and before the other special pieces. Plain matches that hit no goal
// are left to the random pick.
constexpr MatchType matchTypeToFind[] = {MatchType::ColorBomb, MatchType::CompleatingGoals, MatchType::FlyBomb,
                                         MatchType::Rocket, MatchType::AreaBomb};

/// More goals first, then more obstacles, then more new special pieces.
auto Rank(const ActionScore& score) {
    // The tuple compares from left to right, so a later number counts only when the earlier ones
    // are equal: one goal and no obstacle beats no goal and five obstacles.
    return std::tuple(score.goalsCount, score.obstaclesDestroyed, score.powerupsCreated);
}

/// The best of a list; of equal ones the first.
template <class List> auto BestOf(const List& moves, Board& board) -> decltype(&moves[0]) {
    // Points into the given list, which must therefore stay unchanged while the answer is used;
    // null when the list is empty.
    decltype(&moves[0]) best = nullptr;
    ActionScore bestScore;
    for (const auto& move : moves) {
        const ActionScore score = move.GetActionScore(board);
        if (best && !PotentialMatchSelector::IsBetter(bestScore, score)) continue;
        best = &move;
        bestScore = score;
    }
    return best;
}

}  // namespace

// Strict: equal scores are not better, which is what lets the earlier candidate win a tie in
// BestOf and FindBestMatch.
bool PotentialMatchSelector::IsBetter(const ActionScore& a, const ActionScore& b) { return Rank(b) > Rank(a); }

bool PotentialMatchSelector::IsBetter(const PotentialMatch& a, const PotentialMatch& b) {
    // Goals weigh by factor 2 within each score, and the move itself three times as much as the
    // piece it makes: 4 for the move and 1 for the piece give 3 * 4 + 1 = 13.
    const int one = a.ScoreWithPowerupScore(3, 2), two = b.ScoreWithPowerupScore(3, 2);
    // The weighted sum decides only while more than one move is counted. Otherwise, or when the
    // sums are equal, goals and obstacles are compared in turn, and the new pieces' own scores
    // only if both moves make one and are level in goals and obstacles.
    if (Match3Logic::Instance()->TotleMoveCount() > 1 && one != two) return two > one;
    const ActionScore &first = a.actionScore, &second = b.actionScore;
    const bool bothMake = first.powerupsCreated > 0 && second.powerupsCreated > 0;
    if (!bothMake || first.goalsCount != second.goalsCount || first.obstaclesDestroyed != second.obstaclesDestroyed)
        return IsBetter(first, second);
    return IsBetter(a.powerupCreatedScore, b.powerupCreatedScore);
}

// The order of the types alone decides here; of one type the first found is taken, without a look
// at its score.
const PowerUpCombine* PotentialMatchSelector::SelectPowerUpCombine() {
    for (CombineType type : combineTypeToFind)
        if (const auto& found = powerUpCombines.FilterCombines(type); !found.empty()) return &found.front();
    return nullptr;
}

const PowerUpActivation* PotentialMatchSelector::SelectPowerUpActivation(Board& board) const {
    return BestOf(powerUpActivations.powerups, board);
}

const CompoundSlotsSet* PotentialMatchSelector::SelectPotentialMatch(Board& board) {
    for (MatchType type : matchTypeToFind) {
        // Must stay a reference: the answer points into the list that the filter returns, and a
        // copy would be gone by then. The next filter call empties that list, so the first hit is
        // returned at once.
        const auto& found = type == MatchType::CompleatingGoals ? potentialMatches.FilterForTypeCompleatingGoals(board)
                                                                : potentialMatches.FilterForType(type);
        if (const CompoundSlotsSet* best = BestOf(found, board)) return best;
    }
    // Hints are only looked at: they must not use up the chances of play.
    const auto& all = potentialMatches.matchesList;
    return all.empty() ? nullptr : &engine::Random::Effects().Pick(all);
}

// The answer points into the searches filled here, so it must be used before they are filled
// again. With no move on the board it is inactive.
PotentialMatchSelector::PotentialMatch PotentialMatchSelector::FindBestMatch(Board& board) {
    powerUpActivations.Fill(board);
    powerUpCombines.Fill(board);
    potentialMatches.FindPotentialMatches(board);

    potentialMatchesList.clear();
    if (const auto* combine = SelectPowerUpCombine())
        potentialMatchesList.push_back({combine->GetActionScore(board), combine});
    if (const auto* activation = SelectPowerUpActivation(board))
        potentialMatchesList.push_back({activation->GetActionScore(board), nullptr, activation});
    if (const auto* match = SelectPotentialMatch(board))
        potentialMatchesList.push_back({match->GetActionScore(board), nullptr, nullptr, match});

    PotentialMatch best;
    for (const PotentialMatch& move : potentialMatchesList) {
        engine::Log::Debug("{}==={}==={}==={}==={}", move.actionScore.ToDebugString(),
                           move.potentialMatch ? move.potentialMatch->ToString() : "",
                           move.powerupActivation ? engine::NameOf(move.powerupActivation->powerUpType) : "",
                           move.powerupCombine ? engine::NameOf(move.powerupCombine->combineType()) : "",
                           move.powerupCreatedScore.ToDebugString());
        // The first candidate is always taken. On a tie the earlier kind stays: combination, then
        // single special piece, then match.
        if (!best.isActive() || IsBetter(best, move)) best = move;
    }
    return best;
}

RemoveCheckInfo PotentialMatchSelector::GetTargetMatchList(Board& board) {
    const PotentialMatch best = FindBestMatch(board);
    RemoveCheckInfo move{.board = &board};
    // Sets of one swap can share cells, as where a row crosses a column; a piece is listed and
    // weighed only once.
    const auto add = [&](const Ref<Element>& piece) {
        if (!piece || std::ranges::find(move.list, piece) != move.list.end()) return;
        move.list.push_back(piece);
        move.totalWeight += piece->GetWeight();
    };
    if (best.potentialMatch) {
        for (const SlotsSet* set : best.potentialMatch->slotsSets())
            for (IntVector2 slot : set->sameColorSlots()) add(board.GetCell(slot)->element);
        // The owner is the piece that moves into the gap. The piece it pushes out goes only into
        // otherList, as it is not part of the match and must not add to the weight.
        move.owner = board.GetCell(best.potentialMatch->swipeSlot)->element;
        if (const auto& other = board.GetCell(best.potentialMatch->positionOfSlotMissingForMatch)->element)
            move.otherList.push_back(other);
        add(move.owner);
    } else if (best.powerupActivation || best.powerupCombine) {
        const Cell* from =
            best.powerupActivation ? best.powerupActivation->powerupSlot : best.powerupCombine->powerupSlot;
        const Cell* to =
            best.powerupActivation ? best.powerupActivation->exchangeSlot : best.powerupCombine->exchangeSlot;
        move.owner = from->element;
        // Without a cell to change places with, otherList stays empty, which marks a tap. Here the
        // other piece takes part, so it joins the list and its weight counts.
        if (to && to->element) move.otherList.push_back(to->element);
        add(move.owner);
        for (const Ref<Element>& other : move.otherList) add(other);
    }
    return move;
}

void RemoveCheckInfo::AutoMatch() const {
    const auto isThere = [](const Ref<Element>& piece) { return bool(piece); };
    // Does nothing once a piece of the move is gone, as the hint may be older than the board.
    if (!Match3Logic::Instance()->MovesLeft() || !owner || !std::ranges::all_of(list, isThere)) return;
    const Ref<Element> other = otherList.empty() ? nullptr : otherList.front();
    for (const Ref<Element>& piece : list) {
        if (piece->IsBomb())
            return UpdateManager::Instance().AddMessageToLogicUpdate(
                {LogicMessageType::ProcessDoubleClick, Payload::ProcessDoubleClick{board, piece}});
        if (piece == owner && other)
            return DealElementTool::RequestSwitch(
                {board, owner, other, true, GetHaveElementAndCellTool::GetDirToElements(*owner, *other)});
    }
}

void PotentialMatchSelector::Attend(Match3Logic& logic) { logic.potentialMatchSelector = this; }

}  // namespace Match3Core
