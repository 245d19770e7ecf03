#include "engine/core/ErrorWatch.h"
#include "game/match3_classic/actions/PlayerPowerups.h"
#include "game/match3_classic/model/LevelDrawing.h"
#include "tests/engine/EngineTest.h"
#include "tests/game/match3_classic/input/Finger.h"

using namespace engine;

namespace QzMatch3 {

namespace {
std::string RandomWord(Random& chance) {
    static const std::vector<std::string> pieces{"B",   "-", "|", "D",   "M",   "u",   "k", "+", "f", "f", "R",
                                                 "Rt2", "S", "H", "1m2", "2m2", "3m2", "G", ".", "#", "?h"};
    static const std::vector<std::string> covers{"x", "x2", "n", "c",  "c2", "i", "i2", "k", "k2",
                                                 "s", "w",  "a", "l2", "[",  "]", "^",  "_"};
    std::string word = chance.Chance(0.2f) ? chance.Pick(pieces) : "?";
    if (word != "#" && chance.Chance(0.18f)) word += chance.Pick(covers);
    return word;
}

/// All that the editor can draw, thrown together.
LevelDefinition RandomLevel(Random& chance) {
    const int width = chance.Range(4, 9), height = chance.Range(4, 9);
    std::string drawing;
    for (int y = 0; y < height; ++y, drawing += '\n')
        for (int x = 0; x < width; ++x) drawing += RandomWord(chance) + ' ';
    LevelDefinition level;
    if (const auto unknown = LevelDrawing::Draw(level, drawing); !unknown.empty())
        throw std::invalid_argument(unknown.front());
    const auto anywhere = [&] { return IntVector2{chance.Range(0, width), chance.Range(0, height)}; };
    for (int x = 0; x < width; ++x) {
        level.GetSlot({x, height - 1})->generatorSettings.isGeneratorOn = chance.Chance(0.85f);
        level.GetSlot({x, 0})->isExitForFallingChip = chance.Chance(0.4f);
    }
    for (auto& cell : level.slots) cell.gravitySettings.canJumpWithGravity = chance.Chance(0.3f);
    if (chance.Chance(0.3f)) {  // downwards, so that nothing falls in a circle
        level.GetSlot({chance.Range(0, width), chance.Range(2, height)})->portalEntranceIndex = 0;
        level.GetSlot({chance.Range(0, width), chance.Range(0, 2)})->portalExitIndex = 0;
    }
    if (chance.Chance(0.5f)) {
        const int y = chance.Range(0, height);
        for (int x = chance.Range(0, 2); x < width - chance.Range(0, 2); ++x) {
            level.GetSlot({x, y})->isPartOfConveyor = true;
            level.GetSlot({x, y})->conveyorDirection = IntVector2::right;
        }
    }
    for (int count = chance.Range(0, 5); count > 0; --count) level.burriedElements.elements.push_back({anywhere()});
    if (chance.Chance(0.3f))
        level.monsterElements.elements.push_back({anywhere(), {chance.Range(1, 3), 1}, ItemColor::Red, 4});
    level.numChips = chance.Range(4, 7);
    level.isPreventingGeneratorChipMatching = chance.Chance(0.5f);
    level.goals.movesCount = 1000;
    for (const ChipType kind :
         {ChipType::Chip, ChipType::BunnyChip, ChipType::GrowingElementPiece, ChipType::FallingGingerbreadMan})
        level.goals.goals.push_back({.chipType = kind, .collectCount = 1000});
    return level;
}

int FallingPickups(const Match3Game& game) {
    return int(std::ranges::count_if(game.GetAllPlayingSlots(), [](const Slot* slot) {
        return slot->chip() && slot->chip()->isFallingPickupElement();
    }));
}

/// One thing that a player might do, whatever the board is doing.
void Act(Match3Game& game, Finger& finger, Random& chance) {
    const IntVector2 cell{chance.Range(0, game.board->size.x), chance.Range(0, game.board->size.y)};
    const IntVector2 way = IntVector2::upDownLeftRight[size_t(chance.Range(0, 4))];
    const int what = chance.Range(0, 10);
    if (finger.isDown()) return what < 6 ? finger.Drag(way.ToVector2() * chance.Range(0.3f, 1.2f)) : finger.Lift();
    if (what < 2) return finger.Press(cell);
    if (what < 5) {  // a powerup, towards another if there is one
        game.FindMoves();
        const auto& mixes = game.board->powerupCombines.combines;
        const auto& single = game.board->powerupActivations.powerups;
        if (!single.empty() && mixes.empty()) return finger.Press(chance.Pick(single).powerupSlot->position);
        if (mixes.empty()) return;
        const auto& mix = chance.Pick(mixes);
        finger.Press(mix.powerupSlot->position);
        return finger.Drag((mix.exchangeSlot->position - mix.powerupSlot->position).ToVector2());
    }
    if (what < 7 && game.board->potentialMatches.MatchesCount()) {
        const auto& move = chance.Pick(game.board->potentialMatches.matchesList);
        finger.Press(move.swipeSlot);
        return finger.Drag((move.positionOfSlotMissingForMatch() - move.swipeSlot).ToVector2());
    }
    if (what == 7) return game.aiPlayer.FindBestMove();
    if (what == 8) return void(game.TrySwitchSlots(cell, cell + way, false));
    const auto tool = PowerupType(chance.Range(0, 4));
    if (!game.isUserInteractionSuspended() && PlayerPowerupAction::CanStrike(game, tool, game.GetSlot(cell)))
        game.board->actionManager.AddAction(PlayerPowerupAction::Create(game, tool, game.GetSlot(cell)));
}

void Play(int seed, int& moves) {
    Random chance{uint64_t(seed)};
    const Ref<Match3Game> game = Make<Match3Game>(Match3GameParams{.isHudDissabled = true, .randomSeed = seed});
    game->CreateBoard(RandomLevel(chance));
    game->StartGame();
    Finger finger(*game);
    const int pickups = FallingPickups(*game);
    for (int act = 0; act < 40; ++act) {
        Act(*game, finger, chance);
        for (int steps = chance.Range(1, 30); steps > 0; --steps) game->StepSymulation(Match3Game::step);
    }
    finger.Lift();

    // A board that cannot be played is shuffled again and again; between two shuffles it is at rest.
    const Match3Board& board = *game->board;
    const auto isAtRest = [&] {
        return (board.isBoardSettled || board.isShufflingBoard) && game->isBoardFullySettled() &&
               !finger.input->isActive();
    };
    int steps = 0;
    do game->StepSymulation(Match3Game::step);
    while (!isAtRest() && ++steps < 60 * 120);
    ASSERT_TRUE(isAtRest());
    moves += board.userMovesCount;

    for (const Slot* slot : game->GetAllPlayingSlots()) {
        EXPECT_EQ(slot->LockCount(), 0) << slot->position.ToString();
        if (!slot->chip()) continue;
        EXPECT_LT(glm::distance(slot->chip()->transform.localPosition, slot->localPositionOfCenter()), 1e-3f)
            << slot->position.ToString();
    }
    EXPECT_TRUE(std::ranges::none_of(finger.bolts, [](const auto& bolt) { return bool(bolt); }));
    EXPECT_EQ(FallingPickups(*game) + game->goals.GetChipTypeCounter({ChipType::FallingGingerbreadMan}).count, pickups);
}

int Wanted(const char* variable, int usual) {
    const char* given = std::getenv(variable);
    return given ? std::atoi(given) : usual;
}
}  // namespace

using ClassicMixedBoards = EngineTest;

/// `MIXED_FIRST=1000 MIXED_BOARDS=5000 ./test ClassicMixedBoards` hunts further.
TEST_F(ClassicMixedBoards, ComeToRestWhateverThePlayerDoes) {
    const int first = Wanted("MIXED_FIRST", 1), boards = Wanted("MIXED_BOARDS", 200);
    int moves = 0;
    for (int seed = first; seed < first + boards; ++seed) {
        SCOPED_TRACE(fmt::format("seed {}", seed));
        ErrorWatch errors;
        errors.Allow("where no cell is");
        errors.Allow("free of matches");
        Play(seed, moves);
        for (const std::string& error : errors.Unexpected()) ADD_FAILURE() << error;
    }
    EXPECT_GT(moves, boards * 3) << "the player hardly got to play";
    std::printf("%d moves on %d boards\n", moves, boards);
}

}  // namespace QzMatch3
