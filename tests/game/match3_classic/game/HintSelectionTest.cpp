#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "game/match3_classic/game/HintSelection.h"
#include "tests/game/match3_classic/ClassicBoard.h"

namespace QzMatch3 {

namespace {
/// Red is asked for.
struct HintBoard : ClassicBoard {
    HintBoard(std::string_view drawing, SuggestMoveType type)
        : ClassicBoard(drawing, [](LevelDefinition& level) {
              WithoutGravity(level);
              level.goals = {20, {{.itemColor = ItemColor::Red, .collectCount = 50}}};
          }) {
        game->level.suggestMoveType = type;
        game->FindMoves();
    }

    std::string Hint() {
        const PotentialMatch hint = HintSelection(*game).ChooseHint();
        if (hint.powerupCombine) return "combine";
        if (hint.powerupActivation) return "activate";
        if (!hint.potentialMatch) return "none";
        return fmt::format("swap in row {}", hint.potentialMatch->positionOfSlotMissingForMatch().y);
    }
};
}  // namespace

TEST(HintSelection, EachKindOfLevelSuggestsItsKindOfMove) {
    using enum SuggestMoveType;
    constexpr auto redOrBlue = "r r g r\n# # # #\nb b g b";
    constexpr auto redOrDisco = "r r g r #\n# # # # #\n# # b # #\nb b g b b";
    constexpr auto redOrRockets = "r r g r\n# # # #\nr - | r";
    const struct {
        const char* board;
        SuggestMoveType type;
        const char* hint;
    } cases[] = {
        {redOrBlue, Normal, "swap in row 2"},
        {redOrDisco, Normal, "swap in row 0"},
        {redOrDisco, MatchesWithoutPowerupCreate, "swap in row 3"},
        {redOrRockets, MatchesWithoutPowerupCreate, "swap in row 2"},
        {redOrRockets, Normal, "combine"},
        {"r - | r", HorizontalVerticalMissleFirst, "combine"},
        {"# b # #\nb g b b", MatchesWithoutPowerupCreate, "swap in row 0"},
        {"r g\nb -", BombsFirst, "activate"},
        {"# b # #\nb g b b\n# # # #\ny y g #\n# y # #", BombsFirst, "swap in row 3"},
        {"r g\nb y", Normal, "none"},
        {"r g\nb y", BombsFirst, "none"},
        {"r g\nb y", GoodOnFirstAndLast2, "none"},
    };
    engine::Application app;
    for (const auto& one : cases) EXPECT_EQ(HintBoard(one.board, one.type).Hint(), one.hint) << one.board;
}

TEST(HintSelection, WithTheLastMoveOnlyGoalsCount) {
    engine::Application app;
    HintBoard board("r r g r", SuggestMoveType::Normal);
    const PotentialMatch forGoal{.actionScore = {.goalsCount = 1}}, clearing{.actionScore = {.obstaclesDestroyed = 3}};
    EXPECT_TRUE(HintSelection(*board.game).IsBetter(forGoal, clearing));
    board.game->Leave1Move();
    EXPECT_TRUE(HintSelection(*board.game).IsBetter(clearing, forGoal));
}

}  // namespace QzMatch3
