#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "game/Match3Core/ui/record/UserData.h"

namespace Match3Core {

/// The player's record as an MS-NRBF stream, Microsoft's binary form of object graphs: one object of the class
/// Match3Core.UserData with its texts, lists and array.
namespace ObjectGraph {

std::string Write(const UserData& record);
/// Reads that one class and what it holds, and nothing else. Numbers and flags that the stream does not have
/// are zero. None for anything that is damaged, too large or of another class.
std::optional<UserData> Read(std::string_view bytes);

}  // namespace ObjectGraph
}  // namespace Match3Core
