/*
 * Decides which piece enters a cell that is being refilled. RandomCreateElement tries three
 * sources in turn: a spawner set on the cell, a queue prepared for its column or row, and a draw
 * among the colours by weight. The weights come from Match3Logic, where entry i stands for the
 * element type i + 1.
 */
#include "engine/core/Random.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core::GetHaveElementAndCellTool {

using engine::Random;

ElementType GetRandomColorInBoard() {
    const std::vector<int>& weights = Match3Logic::Instance()->GetProbabilityList();
    int sum = 0;
    for (int weight : weights) sum += std::max(0, weight);
    // With weights 2, 0 and 3 the sum is 5; a draw of 3 leaves 1 after the first entry and falls
    // below zero at the third, which gives type 3. Entries of zero or less are never chosen, and
    // if there are no others the result is Standard_0.
    int left = Random::Play().Range(1, sum + 1);
    for (size_t i = 0; i < weights.size(); ++i)
        if ((left -= std::max(0, weights[i])) <= 0 && weights[i] > 0) return ElementType(i + 1);
    return ElementType::Standard_0;
}

namespace {
ElementType Rocket() { return Random::Play().Chance(0.5f) ? ElementType::HorizontalBomb : ElementType::VerticalBomb; }

/// What a spawner gives; None when its number means nothing.
ElementType Spawned(int index) {
    const auto either = [](auto one, auto two) { return Random::Play().Chance(0.5f) ? one : two; };
    // Index 1 is missing because RandomCreateElement deals with the jewel itself; here it yields
    // None, and the next source is asked.
    switch (index) {
        case 2: return ElementType::FlyBomb;
        case 3: return Rocket();
        case 4: return ElementType::AreaBomb;
        case 5: return ElementType::ColorBomb;
        case 6: return ElementType::Shell;
        case 7: return either(ElementType::Shell, ElementType::FlyBomb);
        case 8: return Random::Play().Chance(0.5f) ? ElementType::FlyBomb : Rocket();
        case 9: return either(ElementType::AreaBomb, ElementType::FlyBomb);
        case 10: return either(ElementType::Shell, ElementType::ColorBomb);
        case 11:
        case 12: {
            // A single draw is used for all three outcomes, so that their shares are about a third
            // each.
            const float draw = Random::Play().Value();
            if (draw < 0.33f) return index == 11 ? ElementType::FlyBomb : ElementType::Shell;
            return draw < 0.66f ? Rocket() : ElementType::AreaBomb;
        }
        case 13: return ElementType::Treasure_1;
        default: return ElementType::None;
    }
}
}  // namespace

std::vector<int> RandomCreateElementList() {
    const std::vector<int>& weights = Match3Logic::Instance()->GetProbabilityList();
    std::vector<int> colors;
    for (size_t i = 0; i < weights.size(); ++i)
        if (weights[i] > 0) colors.push_back(int(i) + 1);
    return colors;
}

const Creater* isCanRandom(const Board& board, const Cell* cell) {
    // Once isFinish is set, spawners give nothing special any more.
    if (!cell || Match3Logic::Instance()->isFinish) return nullptr;
    for (const Creater& spawner : board.data.createrList)
        if (spawner.p.x == cell->col && spawner.p.y == cell->row) return &spawner;
    return nullptr;
}

ElementType RandomCreateElement(Board& board, const Cell* cell) {
    if (!cell) return GetRandomColorInBoard();
    if (const Creater* spawner = isCanRandom(board, cell)) {
        // The jewel ignores the spawner's probability, but comes only while none is on the board
        // and its goal is open.
        if (spawner->index == 1 && Match3Logic::Instance()->canDropJewel && board.JewelNum == 0 &&
            !TargetTool::isCollectFinish(ElementType::Jewel))
            return ElementType::Jewel;
        // The probability is a percentage: 30 lets draws below 0.3 through.
        if (Random::Play().Value() < float(spawner->probability) / 100)
            if (const ElementType type = Spawned(spawner->index); type != ElementType::None) return type;
    }
    if (!board.preDropElementTypes.empty()) {
        const bool upright = cell->pathDirection == Direction::Up || cell->pathDirection == Direction::Down;
        // Cells on a vertical path share a queue by column, the others by row.
        const auto queue = board.preDropElementTypes.find(upright ? cell->col : cell->row);
        if (queue != board.preDropElementTypes.end()) {
            const ElementType type = queue->second.front();
            queue->second.pop_front();
            // front() needs a queue with something in it, so a used up one is erased at once.
            if (queue->second.empty()) board.preDropElementTypes.erase(queue);
            return type;
        }
    }
    return GetRandomColorInBoard();
}

}  // namespace Match3Core::GetHaveElementAndCellTool
