// For a hunt by hand, other levels and seeds: HUNT_LEVELS=1-300 HUNT_SEEDS=2-9 ./test PlayedLevels
#include <gtest/gtest.h>

#include <cstdlib>
#include <cstring>

#include "engine/core/ErrorWatch.h"
#include "engine/core/Random.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/levels/LevelNeeds.h"
#include "game/Match3Core/runtime/PieceTable.h"
#include "tests/game/Match3Core/runtime/ShownBoard.h"

namespace Match3Core {

using engine::Ref;

namespace {

// Both ends belong to the range; last below first means an empty one.
struct Span {
    int first, last;
    static Span FromEnvironment(const char* name, Span otherwise) {
        const char* value = std::getenv(name);
        if (!value) return otherwise;
        // The number ends at the dash, so 2-9 gives {2, 9}, while a plain 7 gives {7, 7}.
        const int first = std::atoi(value);
        const char* dash = std::strchr(value, '-');
        return {first, dash ? std::atoi(dash + 1) : first};
    }
};

// --- what must hold whenever the player may act ---

std::string FaultOf(const Element& piece, const Cell& cell) {
    // The first check that fails names the fault; an empty answer means that the piece is whole
    // and at rest.
    if (piece.row != cell.row || piece.col != cell.col) return "belongs to another cell";
    if (glm::distance(piece.position, cell.Middle()) > 0.01f) return "lies elsewhere";
    if (glm::length(piece.offset) > 0.01f) return "is drawn elsewhere";
    // The absolute value lets mirrored pieces pass, and a turned piece may have another size.
    if (glm::distance(glm::abs(piece.scale), engine::Vec3(1)) > 0.01f && piece.angle == 0) return "has another size";
    if (piece.hidden && piece.type != ElementType::Juice) return "is not seen";
    if (piece.window || piece.isInPortal) return "is clipped";
    const ElementResourceInfo* kind = PieceTable::Get().Find(piece.type);
    // Whatever its name says, this holds the object that shows the piece.
    const Ref<engine::Object>& view = piece.StandByBomb;
    if (!view && !kind->view.empty()) return "has lost its view";
    if (view && (!view->IsActive() || glm::length(view->LocalScale()) < 0.5f)) return "is not seen";
    const bool isPart =
        piece.type == ElementType::NoInit || piece.type == ElementType::Curtain;  // another one shows it
    if (!view && !isPart && !BoardView::PoseOf(piece).sprite) return "has no picture";
    if (piece.removed) return "is leaving";
    if (piece.moving()) return "moves";
    if (piece.exploded) return "went off";
    if (piece.isWaitForMatch || piece.isReadyToBomb) return "waits for a match";
    return "";
}

// The map must be the same one at each call for a board, because it remembers when a cell was
// first seen reserved. A cell found free is struck from it.
std::string FaultIn(const Board& board, std::map<const Cell*, double>& reservedSince) {
    constexpr double longestFlight = 3;
    const double now = UpdateManager::Instance().Now();
    for (int row = board.levelRowStart; row <= board.levelRowEnd; ++row)
        for (int col = board.levelColStart; col <= board.levelColEnd; ++col) {
            const Cell& cell = board.At(row, col);
            if (!cell.isBlocked) reservedSince.erase(&cell);
            // For a cell already in the map, emplace changes nothing and returns the old entry. A
            // cell first seen at 10.0 and still reserved at 13.5 has waited 3.5 seconds, which is
            // over the limit; at first sight the difference is 0.
            if (cell.isBlocked && now - reservedSince.emplace(&cell, now).first->second > longestFlight)
                return cell.PrintCellRowAndCol() + " stays reserved";
            if (!cell.CanDoDrop) return cell.PrintCellRowAndCol() + " stays shut";
            for (const Ref<Element>& piece : {cell.bottomElement, cell.element, cell.topElement, cell.lastElement})
                if (const std::string fault = piece ? FaultOf(*piece, cell) : ""; !fault.empty())
                    return fmt::format("{} {} {}", int(piece->type), cell.PrintCellRowAndCol(), fault);
        }
    return "";
}

bool IsTrack(int floor) { return floor >= ElementType::TransporterJiao && floor <= ElementType::CatBian; }

/// What is left of the level, as a level of its own.
LevelData Rest(const Match3Logic& logic) {
    LevelData rest = logic.levelData;
    // A goal may be overfulfilled, and its count is then raised to zero.
    for (auto& [goal, count] : *TargetTool::targetDic) rest.targetList[goal] = std::max(0, count);
    // The boards already played are dropped, so index 0 now means currMap. The loop below adds
    // currMap again to find the running board: with currMap 1, the second one left is
    // boardArray[2].
    rest.boardData.erase(rest.boardData.begin(), rest.boardData.begin() + logic.currMap);
    for (BoardData& data : rest.boardData) {
        const Board& board = *logic.boardArray[logic.currMap + (&data - rest.boardData.data())];
        // While jewels are still a goal, cells outside the areas to come are counted too.
        const bool comesBack = TargetTool::ElementInTargetState(ElementType::Jewel);
        data.catPathList.clear();  // swans and their houses are on the board
        for (int row = 0; row < data.height; ++row)
            for (int col = 0; col < data.width; ++col) {
                const Cell& cell = board.At(row, col);
                int& code = data.map[data.IndexOf(row, col)];
                int& ice = data.IceCubeMap[data.IndexOf(row, col)];
                // The ice is rewritten from the piece itself, even for cells whose code is left
                // alone below.
                ice = cell.element && cell.element->IsIceCube() ? int(ElementType::IceCube_0) : 0;
                if (code < 0) continue;
                code = 0;
                bool isAhead = comesBack;
                // Areas already passed do not count: a cell that lies in none from the current one
                // on is left at 0.
                for (int area = board.currArea; area < int(data.areaList.size()); ++area)
                    isAhead |= board.IsInArea(area, row, col);
                if (!isAhead) continue;
                // A cell's layers are summed into one code: a piece of colour 1 over a ground of
                // type 1000 gives 1001. Track is left out of the sum.
                for (const Ref<Element>& piece : {cell.bottomElement, cell.element, cell.topElement, cell.lastElement})
                    if (piece && !IsTrack(piece->type)) code += piece->color > 0 ? piece->color : int(piece->type);
            }
    }
    return rest;
}

// --- the players ---

struct Game {
    int level, seed;
    bool isSensible;  // it always does what helps most; the other one does what comes to hand
};

class Player {
public:
    Player(const Game& game, Match3Logic& logic) : logic_(logic), hand_(game.seed), isSensible_(game.isSensible) {}

    void Act() {
        Board& board = *logic_.currentBoard;
        if (isSensible_ || hand_.Chance(0.3f)) {
            // A true answer ends the turn without a press, so FindBestMove must have made the move
            // itself. The sensible player also stops when nothing was found, and Play simply comes
            // round again.
            if (helper_.FindBestMove(board) || isSensible_) return;
        }
        // Range stops short of its upper end, hence the + 1 here and for the rows and columns
        // below.
        if (hand_.Chance(0.05f))
            logic_.SetDropType(DropType(hand_.Range(int(DropType::Spoon), int(DropType::ColRocket) + 1)));
        logic_.Press(board.At(hand_.Range(board.levelRowStart, board.levelRowEnd + 1),
                              hand_.Range(board.levelColStart, board.levelColEnd + 1)));
        // Nine presses in ten become a swipe in a random direction; the rest are plain taps.
        hand_.Chance(0.9f) ? logic_.Swipe(StepOf(Direction(hand_.Range(0, 4))).ToVector2()) : logic_.Release();
    }

private:
    Match3Logic& logic_;
    engine::Random hand_;
    AIPlayer helper_;
    bool isSensible_;
};

/// Answers what went wrong, or nothing.
std::string Play(const Game& game) {
    constexpr int mostActs = 3000;
    constexpr float longestTurn = 90, lookingOn = 0.7f;
    engine::Application app;
    engine::ErrorWatch errors;
    errors.Allow("刷新次数过多");  // a board that no shuffle helps gets a special piece
    // The player's own hand starts from the same seed, so level, seed and kind of player together
    // describe a game.
    engine::Random::Play().Seed(game.seed);
    engine::Single<GlobalVariables>()->ChallenageNum = -1;
    LevelData level = *LevelFile::Load(game.level);
    // More moves than the 3000 acts can use, so running out of them does not end a game.
    level.move = 1'000'000;
    const ShownBoard shown(std::move(level));
    Match3Logic& logic = shown.logic();
    logic.maxWaitTime = 1000;  // hints move pieces
    bool won = false;
    logic.levelWon.Add([&] { won = true; });
    Player player(game, logic);
    std::map<const Cell*, double> reservedSince;

    for (int act = 0; act < mostActs; ++act) {
        // The first counts all the time since the last act, the second just the unbroken stretch
        // in which the player may act.
        float waited = 0, still = 0;
        for (; still < lookingOn && waited < longestTurn && !won; waited += UpdateManager::step) {
            // Both counters grow by one step per pass, so this short run has to advance the game
            // by a single step.
            shown.Run(0.001f);
            // One blocked step sets the count back to 0; the board must stay free for the full 0.7
            // seconds.
            still = logic.isUserCanPlay && !logic.BlockCount.Count() ? still + UpdateManager::step : 0;
        }
        std::string fault = waited >= longestTurn ? "the player does not get the board back" : "";
        // An unexpected error replaces the timeout as the answer, since it tells more. A win
        // counts if there was neither.
        if (const auto unexpected = errors.Unexpected(); !unexpected.empty()) fault = unexpected[0];
        if (won && fault.empty()) return "";
        if (fault.empty()) fault = FaultIn(*logic.currentBoard, reservedSince);
        // Something may still be on its way to a reserved cell, and Rest would not see it. Goals
        // are therefore judged when no cell is reserved.
        if (fault.empty() && reservedSince.empty()) fault = LevelNeeds::UnreachableGoal(Rest(logic));
        if (!fault.empty()) return fmt::format("after {} moves: {}", logic.TotleMoveCount(), fault);
        player.Act();
    }
    return fmt::format("not won in {} moves", logic.TotleMoveCount());
}

// Together they hold every kind of piece, goal, spawner and way to fall.
constexpr int sample[] = {10, 11, 12, 14, 15, 17, 19, 26,  36,  38,  40,  43,  44,  47, 49,
                          50, 52, 54, 55, 56, 57, 58, 104, 112, 120, 167, 193, 262, 287};

/// Of a hunt, each test takes its share.
std::vector<Game> GamesOf(int index) {
    // The range {0, -1} is empty, so without HUNT_LEVELS the loop below adds nothing and the test
    // plays its level of the sample.
    const Span levels = Span::FromEnvironment("HUNT_LEVELS", {0, -1}),
               seeds = Span::FromEnvironment("HUNT_SEEDS", {1, 1});
    std::vector<Game> games;
    const auto add = [&](int level) {
        for (int seed = seeds.first; seed <= seeds.last; ++seed)
            for (const bool isSensible : {true, false}) games.push_back({level, seed, isSensible});
    };
    if (levels.last < levels.first) add(sample[index]);
    // The remainder gives each level to one test: with 29 in the sample, level 31 goes to index 2.
    for (int level = levels.first; level <= levels.last; ++level)
        if (level % std::size(sample) == size_t(index)) add(level);
    return games;
}
}  // namespace

struct PlayedLevels : testing::TestWithParam<int> {};

TEST_P(PlayedLevels, AreWholeAtEachRestAndCanBeWon) {
    for (const Game& game : GamesOf(GetParam()))
        EXPECT_EQ(Play(game), "") << "level " << game.level << ", seed " << game.seed
                                  << (game.isSensible ? ", the sensible player" : ", the careless player");
}

// The name comes from the sample even during a hunt; the level really played is in the failure
// message.
INSTANTIATE_TEST_SUITE_P(Sample, PlayedLevels, testing::Range(0, int(std::size(sample))),
                         [](const auto& info) { return fmt::format("Level{}", sample[info.param]); });

}  // namespace Match3Core
