#include "engine/core/Random.h"
#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/element/BlastViews.h"
#include "game/Match3Core/element/SpecialPieceBehaviour.h"
#include "game/Match3Core/runtime/RenderManager.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/runtime/Tuning.h"
#include "game/Match3Core/runtime/UpdateManager.h"

namespace Match3Core {

using engine::Random;
using engine::Ref;
using engine::Routine;

namespace {

constexpr float gather = Rays::lifetime / 1.5f;  // from the last ray to the strike

/// Keeps a piece out of everything else until its own hit.
void Keep(const Ref<Element>& piece, bool held) {
    piece->SetMoving(held);
    piece->removed = held;
}

/// A ray has reached the piece: a special piece takes its place, and waits for its turn to go off. A bramble over it
/// takes the ray instead.
void Convert(Board& board, Cell& cell, ElementType type) {
    if (!cell.element) return;
    if (type == ElementType::RandomVorHBomb)
        type = Random::Play().Chance(0.5f) ? ElementType::HorizontalBomb : ElementType::VerticalBomb;
    Keep(cell.element, false);
    DealElementTool::RemoveElement(board, {.cell = &cell,
                                           .delay = Tuning().DropdelayTime,
                                           .ChangeToBomb = type,
                                           .RemoveFrom = ElementType::ColorBomb,
                                           .isCollect = true});
    if (cell.element && cell.element->type == type) Keep(cell.element, true);
}

Routine Blast(Board& board, Cell& self, CellList cells, bool grassFlag, ElementType type) {
    const bool converts = type != ElementType::None;
    RemoveElementListMessage hits{.board = &board, .delayTime = converts ? 0.05f : 0};
    for (Cell* cell : cells)
        if (!converts || !cell->HaveBramble())
            hits.list.push_back({.cell = cell,
                                 .grassFlag = cell->isHavaGrass || grassFlag,
                                 .RemoveFrom = ElementType::ColorBomb,
                                 .isCollect = true,
                                 .dealType = converts ? ElementDealType::None : ElementDealType::Match});

    const float end = Rays::between * float(cells.size()) + gather;
    size_t reached = 0;
    for (float time = 0; time <= end; time += UpdateManager::step) {
        const auto nextArrival = [&] { return Rays::between * float(reached + 1) + Rays::travel; };
        while (converts && reached < cells.size() && time > nextArrival()) Convert(board, *cells[reached++], type);
        co_await engine::NextFrame();
    }

    if (self.element) Keep(self.element, false);
    self.isBlocked = false;
    DealElementTool::RemoveElementList({.list = {{.cell = &self,
                                                  .showAnim = false,
                                                  .grassFlag = grassFlag,
                                                  .delay = 0.2f,
                                                  .isCollect = true,
                                                  .dealType = ElementDealType::ColorBomb}},
                                        .board = &board});
    for (Cell* cell : cells)
        if (cell->element) cell->element->removed = false;
    if (converts)  // the turn must not end while their cells are shut
        hits.action = [&board, cells, hold = std::make_shared<Hold>(board.movingCount, "colour")] {
            for (Cell* cell : cells)
                if (std::exchange(cell->isBlocked, false)) DropAndMoveTool::CheckUpDrop(board, *cell);
        };
    DealElementTool::RemoveElementList(std::move(hits));
}

}  // namespace

void DealElementTool::RemoveColor(Board& board, int color, Cell& colorSelf, bool grassFlag, ElementType type) {
    if (colorSelf.element) Keep(colorSelf.element, true);
    HideUntilHit(colorSelf.element);
    MessageDispatcher::SendMessage(MessageDispatcherType::PlayerCanPlay, false);

    CellList cells;
    board.EachInArea([&](Cell& cell) {
        if (cell.empty || !cell.element || cell.element->color != color || cell.IsElemCanNotTriggerTheColorBomb())
            return;
        if (type != ElementType::None) cell.isBlocked = true;  // nothing falls away before it goes off
        cell.element->exploded = false;
        Keep(cell.element, true);
        cells.push_back(&cell);
    });
    Payload::ColorBombExplode rays{.selfPos = colorSelf.Middle(), .board = &board, .type = type};
    for (const Cell* cell : cells) rays.elementList.push_back(cell->element);
    RenderManager::AddMessageToRenderList(RenderMessageType::ColorBombExplode, std::move(rays), ShowColorBomb);
    UpdateManager::Instance().Start(Blast(board, colorSelf, std::move(cells), grassFlag, type));
}

class ColorBombBehaviour : public SpecialPieceBehaviour {
    void GoOff(Board& board, Cell& cell, const MatchState& hit) override {
        const bool given = hit.triggerColor >= ElementType::Standard_0 && hit.triggerColor <= ElementType::Standard_6;
        const int color = given ? hit.triggerColor : int(GetHaveElementAndCellTool::GetRandomColorInBoard(board));
        DealElementTool::RemoveColor(board, color, cell, hit.grassFlag);
    }
    std::pair<const char*, int> Entrance() const override { return {"show", 1}; }
    void Init() override { element->color = -1; }  // of no colour
};
BEHAVIOUR(ColorBombBehaviour)

}  // namespace Match3Core
