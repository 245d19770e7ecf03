#include "tests/game/match3_classic/ClassicBoard.h"

#include "game/match3_classic/model/LevelDrawing.h"

namespace QzMatch3 {

namespace {
engine::Ref<Match3Game> GameOf(std::string_view drawing, void (*change)(LevelDefinition&), Match3GameParams params) {
    LevelDefinition level;
    level.goals.movesCount = 1'000'000;
    level.goals.goals.push_back({.chipType = ChipType::Carpet, .collectCount = 1});  // which is never reached
    if (const auto unknown = LevelDrawing::Draw(level, drawing); !unknown.empty())
        throw std::invalid_argument("no such cell: " + unknown.front());
    if (change) change(level);
    engine::Ref<Match3Game> game = engine::Make<Match3Game>(std::move(params));
    game->CreateBoard(std::move(level));
    game->StartGame();
    game->isInputActive = true;  // a finger on the board keeps one without moves from being shuffled
    return game;
}
}  // namespace

ClassicBoard::ClassicBoard(std::string_view drawing, void (*change)(LevelDefinition&), Match3GameParams params)
    : game(GameOf(drawing, change, std::move(params))), board(*game->board) {}

std::string ClassicBoard::Drawing() const {
    std::string text;
    for (int y = board.size.y - 1; y >= 0; --y) {
        for (int x = 0; x < board.size.x; ++x) {
            const Slot* slot = game->GetSlot({x, y});
            const Chip* chip = slot ? slot->chip() : nullptr;
            text += !slot ? '#' : !chip ? '.' : LevelDrawing::SignOf(chip->chipType, chip->itemColor);
            text += ' ';
        }
        text.back() = '\n';
    }
    return text;
}

void ClassicBoard::Step(int steps) {
    while (steps-- > 0) game->StepSymulation(Match3Game::step);
}
void ClassicBoard::Run(float seconds) { Step(int(std::lround(seconds / Match3Game::step))); }
bool ClassicBoard::Settle(float atMost) {
    for (float time = 0; time < atMost; time += Match3Game::step) {
        Step();
        if (board.isBoardSettled) return true;
    }
    return false;
}

bool ClassicBoard::Swap(int x, int y, IntVector2 direction) {
    return game->TrySwitchSlots({x, y}, IntVector2{x, y} + direction, false);
}

}  // namespace QzMatch3
