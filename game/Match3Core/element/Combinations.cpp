#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/runtime/Tuning.h"

namespace Match3Core {

using engine::Ref;
using engine::Routine;
using namespace DealElementTool;

namespace {

/// Two special pieces that were swapped. Their effect starts from the first one's cell.
struct Pair {
    Board& board;
    Ref<Element> elem1, elem2;
    bool grassFlag;
    Cell& cell1;
    Cell& cell2;

    int row() const { return cell1.row; }
    int col() const { return cell1.col; }
};

/// Takes the second piece off the board, quietly.
void RemovePartner(const Pair& pair) {
    RemoveElementList(
        {.list = {{.cell = &pair.cell2, .grassFlag = pair.cell2.isHavaGrass, .delay = 0.2f, .isCollect = true}},
         .board = &pair.board});
}

void HandleDoubleRocket(const Pair& pair) {
    PlaySound("boosters_rocket_double");
    PlaySound("sound_rocket");
    RemoveRow(pair.board, pair.row(), pair.col(), pair.grassFlag);
    RemoveCol(pair.board, pair.row(), pair.col(), pair.grassFlag);
}

/// Three rows, then three columns.
Routine ThreeLines(Board& board, int row, int col, bool grassFlag, Hold hold) {
    co_await Wait(0.6f);
    PlaySound("sound_rocket");
    for (int c : {col + 1, col, col - 1})
        if (board.IsInCurrentArea(row, c)) RemoveCol(board, row, c, grassFlag, ElementType::VH3Bomb);
    co_await Wait(1.4f);
}
void HandleRocketAndBomb(const Pair& pair) {
    RemovePartner(pair);
    RenderManager::AddMessageToRenderList(RenderMessageType::CombinAreaAndVHExplode,
                                          Payload::BombExplode{pair.elem1->position, &pair.board});
    PlaySound("boosters_rocket_bomb");
    PlaySound("sound_rocket");
    for (int row : {pair.row() + 1, pair.row(), pair.row() - 1})
        if (pair.board.IsInCurrentArea(row, pair.col()))
            RemoveRow(pair.board, row, pair.col(), pair.grassFlag, ElementType::VH3Bomb);
    UpdateManager::Instance().Start(
        ThreeLines(pair.board, pair.row(), pair.col(), pair.grassFlag, Hold(pair.board.movingCount, "three lines")));
}

void HandleDoubleAreaBomb(const Pair& pair) {
    RemoveArea(pair.board, pair.row(), pair.col(), Tuning().CombineAreaBombNum, pair.grassFlag);
}

void HandleDoubleFlyBomb(const Pair& pair) {
    FlyRemove(pair.board, pair.row(), pair.col(), pair.grassFlag);
    const int count = Tuning().CombineBeeBombNum * Match3Logic::Instance()->BeeLevel;
    FlyRemoveOneTarget(pair.board, pair.row(), pair.col(), count, ElementType::None, pair.grassFlag);
}

/// The first flying bomb carries the partner to its target.
template <ElementType carried> void FlyWith(const Pair& pair) {
    RemoveElementListMessage both{.board = &pair.board};
    for (Cell* cell : {&pair.cell1, &pair.cell2})
        both.list.push_back({.cell = cell, .force = true, .grassFlag = pair.grassFlag, .isCollect = true});
    RemoveElementList(std::move(both));
    const int launches = std::max(1, Match3Logic::Instance()->BeeLevel);
    for (int i = 0; i < launches; ++i)
        FlyRemoveOneTarget(pair.board, pair.row(), pair.col(), Tuning().BeeBombNum, i ? ElementType::None : carried,
                           pair.grassFlag);
}

/// The commonest colour turns into the partner's kind, the partner with it.
template <ElementType kind> void ColorBombWith(const Pair& pair) {
    const bool colorBombFirst = pair.elem1->type == ElementType::ColorBomb;
    const Ref<Element>& partner = colorBombFirst ? pair.elem2 : pair.elem1;
    partner->type = GetHaveElementAndCellTool::GetRandomColorInBoard(pair.board);
    partner->color = partner->type;
    RemoveColor(pair.board, partner->color, colorBombFirst ? pair.cell1 : pair.cell2, pair.grassFlag, kind);
}

void HandleDoubleColorBomb(const Pair& pair) {
    RemovePartner(pair);
    RemoveAll(pair.board, pair.row(), pair.col(), pair.grassFlag);
}

using Handler = void (*)(const Pair&);
constexpr Handler HandleFlyAndHRocket = FlyWith<ElementType::HorizontalBomb>;
constexpr Handler HandleFlyAndVRocket = FlyWith<ElementType::VerticalBomb>;
constexpr Handler HandleFlyAndAreaBomb = FlyWith<ElementType::AreaBomb>;
constexpr Handler HandleFlyAndColorBomb = ColorBombWith<ElementType::FlyBomb>;
constexpr Handler HandleRocketAndColorBomb = ColorBombWith<ElementType::RandomVorHBomb>;
constexpr Handler HandleAreaAndColorBomb = ColorBombWith<ElementType::AreaBomb>;

/// By the first piece's kind, then the second's: flying bomb, rocket across, rocket up, area bomb, colour bomb.
constexpr Handler _comboMap[5][5] = {
    {HandleDoubleFlyBomb, HandleFlyAndHRocket, HandleFlyAndVRocket, HandleFlyAndAreaBomb, HandleFlyAndColorBomb},
    {HandleFlyAndHRocket, HandleDoubleRocket, HandleDoubleRocket, HandleRocketAndBomb, HandleRocketAndColorBomb},
    {HandleFlyAndVRocket, HandleDoubleRocket, HandleDoubleRocket, HandleRocketAndBomb, HandleRocketAndColorBomb},
    {HandleFlyAndAreaBomb, HandleRocketAndBomb, HandleRocketAndBomb, HandleDoubleAreaBomb, HandleAreaAndColorBomb},
    {HandleFlyAndColorBomb, HandleRocketAndColorBomb, HandleRocketAndColorBomb, HandleAreaAndColorBomb,
     HandleDoubleColorBomb},
};

/// Each goes off as if it were alone; only the partner of a colour bomb does so later, with those of its colour.
void Report(const Ref<Element>& piece, const Ref<Element>& partner) {
    if (partner->type != ElementType::ColorBomb || piece->type == ElementType::ColorBomb)
        MessageDispatcher::SendMessage(MessageDispatcherType::BombTrigger, {piece->type, 1});
}

}  // namespace

void DealElementTool::CombineExplode(Board& board, const Ref<Element>& elem1, const Ref<Element>& elem2,
                                     bool grassFlag) {
    engine::Log::Debug("CombineExplode");
    for (const Ref<Element>& piece : {elem1, elem2}) {
        piece->exploded = true;  // neither goes off on its own any more
        HideUntilHit(piece);
    }
    if (!elem1->IsBomb() || !elem2->IsBomb())
        return engine::Log::Info("No defined interaction for these element types.");
    Report(elem1, elem2);
    Report(elem2, elem1);
    _comboMap[elem1->type - ElementType::FlyBomb][elem2->type - ElementType::FlyBomb](
        {board, elem1, elem2, grassFlag, board.At(elem1->row, elem1->col), board.At(elem2->row, elem2->col)});
}

}  // namespace Match3Core
