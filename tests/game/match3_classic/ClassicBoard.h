#pragma once
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

/// A level drawn as text (signs: model/LevelDrawing.h), played without a picture, and read back as text:
///
///     ClassicBoard board("r g b*\n . r r");
///     board.Swap(0, 1, IntVector2::down);
///     board.Settle();
///     EXPECT_EQ(board.Drawing(), "...");
class ClassicBoard {
public:
    explicit ClassicBoard(std::string_view drawing, void (*change)(LevelDefinition&) = nullptr,
                          Match3GameParams params = {.isHudDissabled = true, .randomSeed = 1});

    /// For `change`: nothing falls.
    static void WithoutGravity(LevelDefinition& level) {
        for (auto& slot : level.slots) slot.gravitySettings = {.down = false};
    }

    /// The signs of the chips, without what else lies in the slots; rows end at line breaks.
    std::string Drawing() const;
    /// Steps until nothing moves any more; false when that does not happen in time.
    bool Settle(float atMost = 30);
    void Run(float seconds);
    void Step(int steps = 1);

    /// Column from the left, row from the bottom.
    Slot& At(int x, int y) { return *game->GetSlot({x, y}); }
    /// False when the rules refuse it.
    bool Swap(int x, int y, IntVector2 direction);

    engine::Ref<Match3Game> game;
    Match3Board& board;
};

}  // namespace QzMatch3
