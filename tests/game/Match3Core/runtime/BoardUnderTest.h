#pragma once
#include <string>

#include "engine/core/Application.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

/// A level drawn as text, played without a picture, and read back as text. Cells are separated by blanks:
///   g p c b r y v   colours        F - | A C   special pieces (flying, row, column, area, colour)
///   .  an empty cell   #  a hole   ?  any colour   J  a jewel   x  a crate   s  what enters at the top (it matches
///   nothing)
/// Pieces fall from the top of each column to its bottom.
class BoardUnderTest {
public:
    explicit BoardUnderTest(std::string_view drawing, void (*change)(LevelData&) = nullptr);

    /// Pieces as they were made: an obstacle that has lost layers shows it in its `color` only.
    std::string Drawing() const;
    /// Lets everything fall and match until the player may act again; false when that does not happen.
    bool Settle(float atMost = 60);
    void Run(float seconds);

    /// Column from the left, row from the bottom.
    Cell& At(int col, int row) { return board().At(row, col); }
    Board& board() { return *logic->currentBoard; }
    void Swap(int col, int row, Direction direction);
    void Press(int col, int row);

    static LevelData LevelOf(std::string_view drawing);
    static std::string Tidy(std::string_view drawing);  // as Drawing writes it

    engine::Ref<Match3Logic> logic;

private:
    std::string drawing_;
};

}  // namespace Match3Core
