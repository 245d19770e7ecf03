#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/runtime/Rules.h"
#include "tests/game/Match3Core/runtime/BoardUnderTest.h"

namespace Match3Core {

/// The tutorials of the first levels point at certain cells: what they teach has to come about there, whatever falls
/// in.

namespace {
struct Step {
    IntVector2 from, to;  // the same for a piece that is tapped twice
    ElementType made = ElementType::None;
    IntVector2 at{};  // where it comes to rest
};
struct Lesson {
    int level;
    std::vector<Step> steps;
};
const Lesson lessons[] = {
    {1, {{{2, 5}, {2, 4}}, {{4, 1}, {3, 1}}}},
    {2,
     {{{1, 7}, {1, 6}, ElementType::FlyBomb, {1, 5}},
      {{1, 5}, {1, 5}},
      {{3, 2}, {4, 2}, ElementType::FlyBomb, {4, 2}}}},
    {3,
     {{{3, 7}, {4, 7}, ElementType::HorizontalBomb, {4, 5}},
      {{4, 5}, {4, 5}},
      {{4, 2}, {4, 1}, ElementType::VerticalBomb, {4, 1}}}},
    {4,
     {{{8, 6}, {8, 5}, ElementType::AreaBomb, {8, 3}},
      {{8, 3}, {8, 3}},
      {{0, 5}, {1, 5}, ElementType::AreaBomb, {1, 3}}}},
    {5,
     {{{5, 3}, {5, 2}, ElementType::ColorBomb, {5, 2}},
      {{5, 2}, {5, 1}},
      {{5, 1}, {5, 0}, ElementType::ColorBomb, {5, 0}}}},
};

/// Plays a lesson; answers what went wrong.
std::string Play(const Lesson& lesson, LevelData level, uint64_t seed) {
    engine::Random::Play().Seed(seed);
    const auto logic = engine::Make<Match3Logic>(std::move(level));
    Board& board = *logic->currentBoard;
    logic->StartLogic();
    for (size_t i = 0; i < lesson.steps.size(); ++i) {
        const Step& step = lesson.steps[i];
        const auto& piece = board.GetCell(step.from)->element;
        const int moves = logic->TotleMoveCount();
        if (step.from == step.to)
            piece->ProcessDoubleClick();
        else
            DealElementTool::RequestSwitch({&board, piece, board.GetCell(step.to)->element, true, Direction::Mix});
        for (int t = 0; t < 60 * 30 && !(logic->isUserCanPlay && logic->TotleMoveCount() > moves); ++t)
            logic->updates.Step();
        if (logic->TotleMoveCount() != moves + 1) return fmt::format("step {} did nothing", i + 1);
        const auto& made = board.GetCell(step.at)->element;
        if (step.made != ElementType::None && (!made || made->type != step.made))
            return fmt::format("step {} made nothing", i + 1);
    }
    return {};
}
}  // namespace

TEST(TaughtLevels, HoldWhatTheirTutorialsPointAt) {
    for (const Lesson& lesson : lessons)
        for (uint64_t seed = 1; seed <= 5; ++seed) {
            engine::Application app;
            const auto level = LevelFile::Load(lesson.level);
            ASSERT_TRUE(level);
            EXPECT_EQ(Play(lesson, *level, seed), "") << "level " << lesson.level << ", seed " << seed;
        }
}

}  // namespace Match3Core
