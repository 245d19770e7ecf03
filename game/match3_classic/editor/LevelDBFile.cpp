/*
 * Turns a level database into JSON laid out for reading and puts it in place of its existing file.
 * Each level is compared with an empty one, and only values that differ are written.
 */
#include "game/match3_classic/editor/LevelDBFile.h"

#include "game/shared/format/DesignerFile.h"

namespace QzMatch3 {

namespace {
std::string WriteLevel(const LevelDefinition& level) {
    LevelDefinition nothing;
    // Zero, so that a real level's size always differs and is written, even when it is the
    // default.
    nothing.size = {0, 0};
    const engine::Data defaults = engine::WriteRecord(nothing), record = engine::WriteRecord(level);
    std::string text;
    for (const auto& [key, value] : record.AsMap()) {
        if (value.ToJson() == defaults[key].ToJson()) continue;
        std::string written = DesignerFile::Spaced(value);
        // These two get one line for each entry, so a board can be read as a picture.
        if (key == "board" || key == "cells") {
            std::vector<std::string> lines;
            for (const engine::Data& line : value.AsList()) lines.push_back(DesignerFile::Spaced(line));
            written = fmt::format("[\n        {}\n      ]", fmt::join(lines, ",\n        "));
        }
        text += fmt::format("{}      \"{}\": {}", text.empty() ? "" : ",\n", key, written);
    }
    return "    {\n" + text + "\n    }";
}
}  // namespace

std::string LevelDBFile::Write(const LevelDB& levels) {
    std::vector<std::string> written;
    for (const LevelDefinition& level : levels.levels) written.push_back(WriteLevel(level));
    return fmt::format("{{\n  \"currentLevelName\": {},\n  \"levels\": [\n{}\n  ]\n}}\n",
                       engine::Data(levels.currentLevelName).ToJson(), fmt::join(written, ",\n"));
}

std::string LevelDBFile::Save(const LevelDB& levels, const std::string& levelDBName) {
    // Only a file that already exists is replaced; an unknown name gives an error text instead of
    // a new file.
    const std::string file = engine::Assets::FindFile("config/" + levelDBName + ".json");
    if (file.empty()) return "There is no file of the levels " + levelDBName;
    return DesignerFile::Replace(file, Write(levels)) ? "" : file + " cannot be written";
}

}  // namespace QzMatch3
