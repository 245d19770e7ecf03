#pragma once
#include <span>

#include "game/Match3Core/runtime/Direction.h"
#include "game/Match3Core/runtime/ElementType.h"
#include "game/Match3Core/runtime/Messages.h"

namespace Match3Core {

/// What a step of a tutorial asks for, or shows.
enum class Lesson {
    Swap,    // `from` with `to`, which makes a match
    Tap,     // the special piece on `from`, twice
    Launch,  // the special piece on `from`, with `to`
    Cross,   // the same, with any neighbour
    Choose,  // a booster of the bar
    Use,     // it, on `from`
    Goals,   // a look at the level's goals
    Moves,   // and at the moves left
};

/// Cells are column and row, from the lower left one.
struct GuideStep {
    Lesson lesson;
    IntVector2 from{}, to{};
    DropType booster = DropType::None;
    bool isLeft = true;  // where the mechanic stands
};

/// The steps that teach a level; none for most. The level holds the taught pieces at the cells named here, and the
/// text of step S in level L is "guide_L_S".
std::span<const GuideStep> ScriptOf(int level);

}  // namespace Match3Core
