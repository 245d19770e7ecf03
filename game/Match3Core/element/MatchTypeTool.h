#pragma once
#include <string>

namespace Match3Core {

/// Which pieces count for which goal, as their lines in config/pieces.json say.
class MatchTypeTool {
public:
    /// The goal that a piece code counts for, or -1.
    static int ElementTypeToTargetIndex(int type);
    /// The piece whose picture stands for a goal, or -1, with a report, for one that no piece counts for.
    static int TargetToElemType(int targetType);
    static int PictureOf(int targetType);  // without the report

    // --- the game itself calls none of these ---
    /// The name of a code, or its number.
    static std::string GetElemName(int elementType);
};

}  // namespace Match3Core
