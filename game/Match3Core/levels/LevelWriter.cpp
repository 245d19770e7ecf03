/*
 * Turns a level into JSON text laid out for reading and stores it beside the other levels.
 * LevelFile::Save names the file and hands over what Write builds; Write puts the level's own
 * members first and the boards last, each through WriteBoard, which picks a layout for every
 * member.
 */
#include <filesystem>

#include "game/Match3Core/levels/LevelFile.h"
#include "game/shared/format/DesignerFile.h"

namespace Match3Core {

using engine::Data;

/// Level files are read by designers too: a row of the board is a line. A list that a level does not have is null.

namespace {
std::string Spaced(const Data& value) {
    const bool absent = (value.IsList() && value.AsList().empty()) || (value.IsMap() && value.AsMap().empty());
    return absent ? "null" : DesignerFile::Spaced(value);
}

// The value must be finished JSON text. No comma is added: WriteBoard sets it before a member,
// LevelFile::Write after it.
std::string Member(const std::string& indent, const std::string& key, const std::string& value) {
    return fmt::format("\n{}\"{}\": {}", indent, key, value);
}

// Needs at least one item, because the closing bracket comes with the last one, and a perLine
// above zero for the remainders. Five items with perLine 2 give rows of 2, 2 and 1.
std::string Lines(const std::string& indent, const Data::List& items, size_t perLine) {
    std::string text = "[";
    for (size_t i = 0; i < items.size(); ++i) {
        if (i % perLine == 0) text += "\n" + indent;
        text += DesignerFile::Spaced(items[i]) + (i + 1 == items.size() ? "]" : (i + 1) % perLine ? ", " : ",");
    }
    return text;
}

std::string WriteBoard(const BoardData& board) {
    const size_t cells = board.map.size(), width = size_t(std::max(1, board.width));
    std::string text;
    const Data record = engine::WriteRecord(board);
    for (const auto& [key, value] : record.AsMap()) {
        // The bags' table is made from their text at every load; written, it would say everything twice.
        const bool derived = key == "luckyBagConfigDic" && !board.luckyBagConfigDicString.empty();
        const Data::List& items = value.AsList();
        // A list as long as the map counts as one value per cell and is broken after each board
        // row; a list of records gets one record per line.
        const bool perCell = items.size() == cells && !items.empty() && !items.front().IsMap();
        const bool perLine = !items.empty() && items.front().IsMap();
        text += (text.empty() ? "" : ",") + Member("      ", key,
                                                   derived   ? "null"
                                                   : perCell ? Lines("        ", items, width)
                                                   : perLine ? Lines("        ", items, 1)
                                                             : Spaced(value));
    }
    return "{" + text + "}";
}
}  // namespace

std::string LevelFile::Write(const LevelData& level) {
    std::string text = "{", boards;
    const Data record = engine::WriteRecord(level);
    for (const auto& [key, value] : record.AsMap())
        if (key != "boardData") text += Member("  ", key, Spaced(value)) + ",";
    for (const BoardData& board : level.boardData)
        boards += (boards.empty() ? "\n    " : ",\n    ") + WriteBoard(board);
    return text + Member("  ", "boardData", "[" + boards + "]") + "\n}\n";
}

// Answers the path written, or an empty string on failure; only then is problem filled, unless it
// is null.
std::string LevelFile::Save(const LevelData& level, std::string* problem) {
    // Level_1.json only serves to find the folder; the new file's name comes from the level's
    // number.
    const std::filesystem::path beside = engine::Assets::FindFile("levels/Level_1.json");
    const std::filesystem::path file = beside.parent_path() / fmt::format("Level_{}.json", level.level);
    if (DesignerFile::Replace(file.string(), Write(level))) return file.string();
    if (problem) *problem = file.string() + " cannot be written";
    return {};
}

}  // namespace Match3Core
