#include "game/Match3Core/levels/LevelFile.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/levels/LevelNeeds.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/ui/record/UserDataManager.h"

namespace Match3Core {

using engine::Data;

namespace {
constexpr int firstReplayLevel = 100;  // whoever has won them all plays one from here on
constexpr int smallestTargetList = 12;
constexpr int largestSide = 64;
constexpr int largestWeight = 1000;  // colour groups draw from a list with each colour as often as it weighs

bool IsOn(const BoardData& board, const Pos& cell) { return board.Has(cell.y, cell.x); }

std::string CheckPaths(const BoardData& board, const auto& paths) {
    for (const auto& path : paths) {
        if (path.v.empty()) return "an empty path";
        for (const Pos& cell : path.v)
            if (!IsOn(board, cell)) return fmt::format("a path through column {}, row {}", cell.x, cell.y);
    }
    return {};
}

/// Pieces would fall in a circle, or never arrive.
std::string CheckCrossings(const BoardData& board) {
    std::vector<bool> passed(board.map.size());
    for (const Path& path : board.pathList)
        for (const Pos& cell : path.v) {
            const int index = board.IndexOf(cell.y, cell.x);
            if (passed[index]) return fmt::format("falling paths that meet in column {}, row {}", cell.x, cell.y);
            passed[index] = true;
        }
    return {};
}

std::string CheckBoard(const BoardData& board) {
    if (board.width < 1 || board.height < 1 || board.width > largestSide || board.height > largestSide)
        return fmt::format("a size of {} x {}", board.width, board.height);
    const size_t cells = size_t(board.width) * board.height;
    if (board.map.size() != cells) return fmt::format("{} cells in a map of {}", board.map.size(), cells);
    if (board.IceCubeMap.size() != cells)
        return fmt::format("{} cells in an ice map of {}", board.IceCubeMap.size(), cells);
    if (!board.wallMap.empty() && board.wallMap.size() != cells)
        return fmt::format("{} cells in a wall map of {}", board.wallMap.size(), cells);
    if (board.areaList.empty()) return "no area to play in";
    for (const Area& area : board.areaList)
        if (!IsOn(board, area.start) || !IsOn(board, area.end) || area.start.x > area.end.x ||
            area.start.y < area.end.y)
            return "an area that is not on it";
    for (const std::string& problem :
         {CheckPaths(board, board.pathList), CheckPaths(board, board.transList),
          CheckPaths(board, board.transporterPathList), CheckPaths(board, board.catPathList)})
        if (!problem.empty()) return problem;
    if (std::string problem = CheckCrossings(board); !problem.empty()) return problem;
    for (const Creater& creater : board.createrList)
        if (!IsOn(board, creater.p)) return "a spawner that is not on it";
    const auto allOn = [&](const auto& records) {
        return std::ranges::all_of(records, [&](const auto& record) { return IsOn(board, record.Position); });
    };
    if (!allOn(board.petradDatas) || !allOn(board.colorBottleDatas) || !allOn(board.curtainsDatas) ||
        !allOn(board.ringPositions))
        return "a record of a cell that is not on it";
    return {};
}

/// Lucky bags come as JSON texts inside a JSON text.
std::string ReadLuckyBags(BoardData& board) {
    if (board.luckyBagConfigDicString.empty()) return {};
    std::string error;
    const Data wrap = Data::Parse(board.luckyBagConfigDicString, &error);
    const auto& keys = wrap["keys"].AsList();
    const auto& values = wrap["values"].AsList();
    if (!error.empty() || keys.size() != values.size()) return "unreadable lucky bags";
    board.luckyBagConfigDic.clear();
    for (size_t i = 0; i < keys.size(); ++i) {
        const Data target = Data::Parse(values[i].AsText(), &error);
        if (!error.empty()) return "unreadable lucky bags";
        if (engine::ReadRecord(board.luckyBagConfigDic[keys[i].AsText()], target["target"]))
            return "unreadable lucky bags";
    }
    return {};
}
}  // namespace

int LevelFile::FileNumber(int level) {
    if (level <= last) return level;
    int& replayed = engine::Single<GlobalVariables>()->RandomLevelId;
    if (replayed < firstReplayLevel || replayed > last)
        replayed = engine::Random::Play().Range(firstReplayLevel, last + 1);
    return replayed;
}

std::optional<LevelData> LevelFile::LoadFile(int number, std::string* problem) {
    if (const auto text = engine::Assets::ReadFile(fmt::format("levels/Level_{}.json", number)))
        return Parse(*text, problem);
    if (problem) *problem = "there is no such file";
    return {};
}

std::optional<LevelData> LevelFile::Load(int level, std::string* problem) {
    std::string reason;
    std::optional<LevelData> data = LoadFile(FileNumber(level), &reason);
    if (data) {
        data->level = level;
    } else {
        engine::Log::Error("levels/Level_{}.json cannot be played: {}.", FileNumber(level), reason);
        if (problem) *problem = reason;
    }
    return data;
}

std::optional<LevelData> LevelFile::LoadSaveData() {
    const int progress = UserDataManager::Instance()->GetProgress();
    DebugUtils::Log(DebugType::Other, "Levels/Level_{0}", progress);
    return Load(progress);
}

std::optional<LevelData> LevelFile::Parse(std::string_view json, std::string* problem) {
    std::string reason;
    LevelData level;
    const Data data = Data::Parse(json, &reason);
    if (reason.empty() && !data.IsMap()) reason = "it holds no level";
    if (reason.empty() && engine::ReadRecord(level, data, "level")) reason = "a member is of the wrong kind";
    for (BoardData& board : level.boardData)
        if (reason.empty()) reason = ReadLuckyBags(board);
    if (reason.empty()) reason = Check(level);
    if (reason.empty()) return level;
    if (problem) *problem = reason;
    return {};
}

std::string LevelFile::Check(const LevelData& level) {
    if (level.move < 1) return "it has no moves";
    if (level.targetList.size() < smallestTargetList) return "its list of goals is too short";
    if (level.boardData.empty()) return "it has no board";
    for (int color = 1; const int weight : level.probabilityList) {
        if (weight > largestWeight)
            return fmt::format("its colour {} weighs {}, more than {}", color, weight, largestWeight);
        ++color;
    }
    for (size_t i = 0; i < level.boardData.size(); ++i) {
        const BoardData& board = level.boardData[i];
        std::string problem = CheckBoard(board);
        if (problem.empty()) problem = LevelNeeds::Flaw(level, board);
        if (!problem.empty()) return fmt::format("board {} has {}", i + 1, problem);
    }
    return LevelNeeds::UnreachableGoal(level);
}

}  // namespace Match3Core
