/*
 * Finds the pairs of neighbouring pieces that set each other off, names their combined effect and
 * scores it. Fill collects the pairs from the board, and FilterCombines picks those whose
 * combineType is the one asked for. The type is worked out anew from the two cells at each
 * question, so the list must be filled again once pieces have moved.
 */
#include "game/Match3Core/levels/PowerUpCombines.h"

#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/levels/PowerUpActivations.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

// Both cells must still hold a piece, as they did when Fill listed them.
int PowerUpCombine::Count(ElementType type) const {
    return (powerupSlot->element->type == type) + (exchangeSlot->element->type == type);
}

int PowerUpCombine::CountStandard() const {
    return powerupSlot->element->IsStandard() + exchangeSlot->element->IsStandard();
}

CombineType PowerUpCombine::combineType() const {
    const int flying = Count(ElementType::FlyBomb), area = Count(ElementType::AreaBomb),
              color = Count(ElementType::ColorBomb);
    // Both directions count as rockets, so a horizontal with a vertical one makes 2 and gives
    // DoubleRocket.
    const int rockets = Count(ElementType::HorizontalBomb) + Count(ElementType::VerticalBomb);

    // Equal pairs are settled first, so the mixed tests below need only ask whether a kind is
    // there at all.
    if (flying == 2) return CombineType::DoubleFlyBomb;
    if (rockets == 2) return CombineType::DoubleRocket;
    if (area == 2) return CombineType::DoubleAreaBomb;
    if (color == 2) return CombineType::DoubleColorBomb;
    if (color && CountStandard()) return CombineType::ColorBombColor;
    if (color && flying) return CombineType::ColorBombFlyBomb;
    if (color && rockets) return CombineType::DiscoBallRocket;
    if (color && area) return CombineType::DiscoBallBomb;
    if (flying && rockets) return CombineType::RocketSeekingMissle;
    if (area && rockets) return CombineType::RocketBomb;
    if (flying && area) return CombineType::BombSeekingMissle;
    return CombineType::Unknown;
}

ActionScore PowerUpCombine::GetActionScore(Board& board) const {
    // Other combinations get a flat 5 without a look at the board; a double fly bomb starts at 3
    // and adds the targets around the cell it is swapped into.
    if (combineType() != CombineType::DoubleFlyBomb) return {.goalsCount = 5};
    ActionScore score{.goalsCount = 3};
    for (Cell* cell :
         GetHaveElementAndCellTool::GetAreaOfEffect(board, ElementType::FlyBomb, exchangeSlot->row, exchangeSlot->col))
        score += TargetTool::CountCellTarget(*cell, false);
    return score;
}

void PowerUpCombines::Fill(Board& board) {
    combines.clear();
    board.EachInArea([&](Cell& cell) {
        if (!IsValidPowerupInSlot(cell)) return;
        const bool isColorBomb = cell.element->type == ElementType::ColorBomb;
        for (Cell* near : OpenNeighbours(cell)) {
            if (!near->element || near->Blocked()) continue;
            const bool goesOff = near->element->IsBomb() && !near->element->IsIceCube();
            // A colour bomb also pairs with a piece that is no bomb, if that piece is waiting for
            // a match; other bombs need a second bomb outside an ice cube.
            if (!goesOff && !(isColorBomb && near->element->isWaitForMatch)) continue;
            combines.push_back({&cell, near});
            // A colour bomb is listed here only as the first of the pair, the place from which its
            // effect starts.
            if (!isColorBomb) combines.push_back({near, &cell});
        }
    });
    DebugUtils::Log(DebugType::Other, "PowerUpCombines: {0}", combines.size());
}

const std::vector<PowerUpCombine>& PowerUpCombines::FilterCombines(CombineType type) {
    filteredCombines.clear();
    std::ranges::copy_if(combines, std::back_inserter(filteredCombines),
                         [&](const PowerUpCombine& combine) { return combine.combineType() == type; });
    return filteredCombines;
}

}  // namespace Match3Core
