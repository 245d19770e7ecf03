#include "game/Match3Core/levels/AutoPlay.h"

#include <charconv>

#include "engine/core/Application.h"
#include "game/Match3Core/levels/AIPlayer.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

using engine::Single;

namespace {

constexpr double longestMove = 120;  // seconds on the board's clock; whatever takes longer has got stuck

std::vector<int> NumbersIn(std::string_view list) {
    std::vector<int> numbers;
    const char *at = list.data(), *end = at + list.size();
    while (at < end) {
        int first = 0;
        auto read = std::from_chars(at, end, first);
        if (read.ec != std::errc()) return {};
        int last = first;
        if (read.ptr < end && *read.ptr == '-') read = std::from_chars(read.ptr + 1, end, last);
        if (read.ec != std::errc() || int64_t(last) - first > 1000) return {};
        for (int64_t number = first; number <= last; ++number) numbers.push_back(int(number));
        if (read.ptr < end && *read.ptr != ',') return {};
        at = read.ptr + 1;
    }
    return numbers;
}

}  // namespace

std::string AutoResult::ToString() const {
    if (!problem.empty()) return fmt::format("level {}: {}", level, problem);
    return fmt::format("level {}: {}, {} of {} moves", level, isWin ? "won" : "lost", moves, movesGiven);
}

AutoResult AutoPlay(LevelData data, uint64_t seed) {
    engine::Random::Play().Seed(seed);
    Single<GlobalVariables>()->ChallenageNum = -1;  // every run is a first try
    const auto logic = engine::Make<Match3Logic>(std::move(data));
    AutoResult result{.level = logic->levelData.level, .movesGiven = logic->levelData.move};
    bool over = false;
    logic->levelWon.Add([&] { over = result.isWin = true; });
    logic->movesUsedUp.Add([&] { over = true; });

    AIPlayer player(seed);
    logic->StartLogic();
    double lastMove = 0;
    while (!over) {
        logic->updates.Step();
        const double now = logic->updates.Now();
        if (result.moves != logic->TotleMoveCount()) lastMove = now;
        result.moves = logic->TotleMoveCount();
        if (now - lastMove > longestMove) {
            result.problem = fmt::format("stuck after {} moves", result.moves);
            break;
        }
        if (!over && logic->isUserCanPlay) player.FindBestMove(*logic->currentBoard);
    }
    return result;
}

int AutoPlayLevels(std::string_view levels, uint64_t seed, const std::function<void(const std::string&)>& print) {
    int won = 0, lost = 0, broken = 0;
    for (int number : NumbersIn(levels)) {
        AutoResult result{.level = number};
        if (auto level = LevelFile::Load(number, &result.problem)) result = AutoPlay(std::move(*level), seed);
        print(result.ToString());
        ++(!result.problem.empty() ? broken : result.isWin ? won : lost);
    }
    print(fmt::format("{} won, {} lost", won, lost + broken));
    return broken;
}

}  // namespace Match3Core
