#pragma once
#include "game/match3_classic/model/LevelDB.h"

namespace QzMatch3 {

/// The file of a level database as designers read it: boards drawn, and nothing that goes without saying.
namespace LevelDBFile {
std::string Write(const LevelDB& levels);
/// Replaces the file at once and whole. Answers what went wrong, or nothing.
std::string Save(const LevelDB& levels, const std::string& levelDBName);
}  // namespace LevelDBFile

}  // namespace QzMatch3
