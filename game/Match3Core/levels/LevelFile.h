#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "game/Match3Core/levels/LevelData.h"

namespace Match3Core {

/// Reads and writes levels. A level that could not be played is refused with the reason in `problem`.
class LevelFile {
public:
    static constexpr int last = 300;  // files beyond it do not exist

    /// The level of that number as the player sees it; beyond the last an older file is played again, the same one
    /// until it is won.
    static std::optional<LevelData> Load(int level, std::string* problem = nullptr);
    /// The level that the player has reached, to be played now.
    static std::optional<LevelData> LoadSaveData();

    /// The file of that very number; it reports nothing.
    static std::optional<LevelData> LoadFile(int number, std::string* problem = nullptr);
    static std::optional<LevelData> Parse(std::string_view json, std::string* problem = nullptr);
    /// The text of a file that is read again as the same level.
    static std::string Write(const LevelData& level);
    /// Writes the file of the level's number, and answers where; nothing, with the reason in `problem`, when it could
    /// not.
    static std::string Save(const LevelData& level, std::string* problem = nullptr);
    /// What is wrong with the shape of a level, or keeps it from being won; or nothing.
    static std::string Check(const LevelData& level);

    /// The number of the file that a level number plays.
    static int FileNumber(int level);
};

}  // namespace Match3Core
