#include "game/Match3Core/element/Detailed.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/Listening.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

/// Waits until enough pieces of its colour were removed anywhere, then drives off and clears all on its way.
class CarBehaviour : public ElementBehaviour, public Detailed {
    void InitRenderer(const InitRenderInfo& made) override {
        constexpr Direction ways[] = {Direction::Up, Direction::Down, Direction::Left, Direction::Right};
        direction = ways[(made.color / 10 - 11) % 4];
        elementType = made.color % 10;
        const std::vector<int>& counts = made.board->data.carList;
        if (elementType <= int(counts.size())) elementCurrentNum = counts[elementType - 1];
    }
    void Init() override {
        removals.Begin([this](int color) {
            if (color != elementType || --elementCurrentNum > 0 || std::exchange(leaves, true)) return;
            UpdateManager::Instance().Start(
                Drive(element, direction, Hold(Match3Logic::Instance()->BlockCount, "car")));
        });
    }

    static engine::Routine Drive(Ref<Element> car, Direction direction, Hold hold) {
        co_await Wait(0.3f);
        if (!car) co_return;
        Board& board = *car->board;
        Cell& start = *car->GetCurrentCell();
        const engine::Vec3 from = car->position;
        int way = 0;
        for (Cell* cell = &start; (cell = GetHaveElementAndCellTool::GetCell(board, direction, cell->row, cell->col));
             ++way) {
            const bool open = cell->isTopElementClear();
            if (cell->empty || (open && !cell->element)) continue;
            cell->DestroyBlock = true;
            DealElementTool::RemoveElement(
                board,
                {.cell = cell, .delay = 0.2f, .dealType = open ? ElementDealType::VH3Bomb : ElementDealType::None});
        }
        for (float time = 0; time < 0.3f; time += UpdateManager::step) {
            car->Place(from + ToVector3(direction) * (float(way + 1) * Board::CellSize * time / 0.3f));
            co_await engine::NextFrame();
        }
        car->Destroy();
        if (start.element == car) start.SetElement({});
    }
    std::vector<Detail> Details() const override {
        if (leaves) return {};
        return {{.at = {0, 0}, .text = std::to_string(std::max(0, elementCurrentNum))}};
    }

    int elementType = 0;        // the colour that it counts
    int elementCurrentNum = 0;  // how many are left
    Direction direction = Direction::Left;
    bool leaves = false;
    RemovalCall removals;
};
BEHAVIOUR(CarBehaviour)

}  // namespace Match3Core
