#pragma once

#include <span>
#include <string>

#include "game/Match3Core/levels/LevelData.h"
#include "game/Match3Core/runtime/Direction.h"

namespace Match3Core {

/// Paths, groups, belts or walkers' ways of a board while they are drawn: each has a number, and they keep the order in
/// which they were begun.
class NumberedWays {
public:
    struct Way {
        int number;
        std::vector<Pos> cells;
    };
    std::vector<Way> ways;

    /// Numbers them from 1.
    template <class Record> void Load(const std::vector<Record>& records) {
        ways.clear();
        for (const Record& record : records) ways.push_back({int(ways.size()) + 1, record.v});
    }
    template <class Record> void SaveTo(std::vector<Record>& records) const {
        records.clear();
        for (const Way& way : ways) records.push_back({way.cells});
    }
    /// Puts the cell at the end of a way. The way that it lies on already goes whole; if it is this one, that is all.
    void SetPathElement(int number, Pos cell);

private:
    static bool Has(const Way& way, Pos cell);
};

/// What a click does to the records of a board. The same click once more takes it back.
namespace BoardDraft {
constexpr Pos nowhere{-1, -1};  // the corner of an area that is not marked yet
inline bool Same(const Pos& one, const Pos& two) { return one.x == two.x && one.y == two.y; }

BoardData CreateEmptyBoard(int width, int height);

void ToggleWall(BoardData& board, Pos cell, int side);  // up, down, left, right
void NextIceCube(BoardData& board, Pos cell);           // none, thin, thick
void ToggleRingTarget(BoardData& board, Pos cell);

/// Writes what the piece on a cell needs to know: the colours (from 0) of a petard's fuses or a bottle's marks, a car's
/// count, the least and most of a bag's bombs. On any other cell a curtain begins: columns, rows, and one or two pairs
/// of goal and count. Without numbers the record goes. Answers what is wrong with them.
std::string SetRecord(BoardData& board, Pos cell, std::span<const int> numbers);
/// The same the other way round.
std::vector<int> RecordAt(const BoardData& board, Pos cell);

/// Areas run from their top left corner; records whose piece is gone go too.
void Finish(BoardData& board);
}  // namespace BoardDraft

}  // namespace Match3Core
