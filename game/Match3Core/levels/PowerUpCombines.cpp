#include "game/Match3Core/levels/PowerUpCombines.h"

#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

CombineType PowerUpCombine::combineType() const {
    const auto count = [&](auto is) { return is(*powerupSlot->element) + is(*exchangeSlot->element); };
    const auto kind = [&](ElementType type) { return count([=](const Element& piece) { return piece.type == type; }); };
    const int flying = kind(ElementType::FlyBomb), area = kind(ElementType::AreaBomb),
              color = kind(ElementType::ColorBomb);
    const int rockets = kind(ElementType::HorizontalBomb) + kind(ElementType::VerticalBomb);
    const int plain = count([](const Element& piece) { return piece.IsStandard(); });

    if (flying == 2) return CombineType::DoubleFlyBomb;
    if (rockets == 2) return CombineType::DoubleRocket;
    if (area == 2) return CombineType::DoubleAreaBomb;
    if (color == 2) return CombineType::DoubleColorBomb;
    if (color && plain) return CombineType::ColorBombColor;
    if (color && flying) return CombineType::ColorBombFlyBomb;
    if (color && rockets) return CombineType::DiscoBallRocket;
    if (color && area) return CombineType::DiscoBallBomb;
    if (flying && rockets) return CombineType::RocketSeekingMissle;
    if (area && rockets) return CombineType::RocketBomb;
    if (flying && area) return CombineType::BombSeekingMissle;
    return CombineType::Unknown;
}

ActionScore PowerUpCombine::GetActionScore(Board& board) const {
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
        if (!cell.element || cell.Blocked() || !cell.element->IsBomb()) return;
        const bool isColorBomb = cell.element->type == ElementType::ColorBomb;
        for (Direction side : {Direction::Left, Direction::Right, Direction::Up, Direction::Down}) {
            Cell* near =
                cell.BlockByWall(side) ? nullptr : GetHaveElementAndCellTool::GetCell(board, side, cell.row, cell.col);
            if (!near || !near->element || near->Blocked()) continue;
            const bool goesOff = near->element->IsBomb() && !near->element->IsIceCube();
            if (!goesOff && !(isColorBomb && near->element->isWaitForMatch)) continue;
            combines.push_back({&cell, near});
            if (!isColorBomb) combines.push_back({near, &cell});
        }
    });
}

const PowerUpCombine* PowerUpCombines::Find(CombineType type) const {
    for (const PowerUpCombine& combine : combines)
        if (combine.combineType() == type) return &combine;
    return nullptr;
}

}  // namespace Match3Core
