#pragma once
#include "game/Match3Core/levels/LevelData.h"

namespace Match3Core {

/// What a click on a cell edits.
ENUM(EditMode, int, Pieces, Paths, Groups, Areas, Spawners, Belts, Walkers)

/// A level while it is being designed. The same click once more takes back what the first one did. Paths, groups,
/// areas, belts and walkers' ways are numbered from 1.
class LevelDraft {
public:
    LevelData level;
    int shown = 0;  // which of its boards

    BoardData& Board() { return level.boardData[shown]; }
    const BoardData& Board() const { return level.boardData[shown]; }

    /// New boards in place of all, or of the shown one: empty, with one path down each column.
    void SetBoards(int count, int width, int height);
    void SetSize(int width, int height);

    void TogglePiece(Pos cell, int code);
    /// Puts the cell at the end of a way. One that is on a way already takes that whole way away; `dragged`, over the
    /// way that is being drawn, it changes nothing.
    void AddToWay(EditMode kind, int number, Pos cell, bool dragged);
    /// The first click is one corner of the area, the second the other.
    void MarkArea(int number, Pos cell);
    void ToggleSpawner(int kind, int probability, Pos cell);

    /// The ways of a kind on the shown board; null for the other modes.
    std::vector<Path>* WaysOf(EditMode kind);
    /// Without numbers that are not in use.
    LevelData Finished() const;

    static bool IsMarked(const Pos& corner) { return corner.x >= 0; }
};

}  // namespace Match3Core
