#pragma once
#include <optional>
#include <vector>

#include "engine/core/Random.h"
#include "game/Match3Core/runtime/Board.h"
#include "game/Match3Core/runtime/Messages.h"

namespace Match3Core {

/// Rules that several kinds of pieces share.
namespace ProcessTool {

// --- places, in the board's space ---
/// Of a cell that may lie off the board; rules ask a cell for its Middle.
inline engine::Vec3 GetPosition(const Board& board, int row, int col) {
    return {board.offsetx + col * Board::CellSize, board.offsety + row * Board::CellSize, 0};
}
/// One cell before it, for a piece that arrives in that direction; the origin for a diagonal.
engine::Vec3 GetPositionByDirection(const Board& board, int row, int col, Direction dir);

// --- hits ---
/// A piece was removed: what stands beside it and minds that takes a hit.
void ProcessRound(Board& board, Cell& cell, const std::optional<BombInfo>& bomb, ElementType type);
/// Lays grass into a cell that has none.
void ProcessGrass(Board& board, Cell& cell);

// --- lists ---

/// Keeps the first of equal items.
template <class List> List& DelReapet(List& mtList) {
    for (auto item = mtList.begin(); item != mtList.end(); ++item)
        mtList.erase(std::remove(item + 1, mtList.end(), *item), mtList.end());
    return mtList;
}
/// Mixes by the game's chance, so that a level can be played again move by move.
template <class Item> std::vector<Item>& ListRandom(std::vector<Item>& myList) {
    engine::Random::Play().Shuffle(myList);
    return myList;
}

// --- things that are collected ---
void ProcessJewel(Board& board, Cell& cell);  // at the end of its way
void ProcessButterFly(Board& board, const engine::Ref<Element>& butterfly);
void ProcessCat(Board& board, Cell& cell);
/// How many columns and rows a large collectable takes; nothing for other kinds.
IntVector2 SizeOfCollectable(int type);
/// Large collectables whose floor is gone.
void GetIceCollectNum(Board& board);

// --- questions about the area in play ---
bool CheckAllGrassFinished(Board& board);
bool CheckButterIsNone(Board& board);
std::vector<Cell*> GetTreasures(Board& board);
/// Cells with a free colour piece, for things that are thrown there; they stay reserved until their thing lands.
std::vector<Cell*> GetTargetCellList(Board& board, int targetNum);

// --- clouds and juice that spread at a turn's end ---
void GetCloudCount(Board& board);
Cell* GetWhiteCloudTarget(Board& board);
std::vector<Cell*> GetBlackCloudTarget(Board& board);
Cell* GetJuiceTarget(Board& board);

}  // namespace ProcessTool
}  // namespace Match3Core
