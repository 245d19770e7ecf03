#pragma once

#include "engine/core/Object.h"
#include "game/Match3Core/runtime/Direction.h"
#include "game/Match3Core/runtime/ElementType.h"

namespace Match3Core {

class Guide;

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

/// Cells are column and row, from the lower left one. The level holds the taught pieces there, and the text of step S
/// in level L is "guide_L_S".
struct GuideStep {
    Lesson lesson;
    engine::Ref<engine::Object> Guide::* picture;
    int anchor;  // of the words
    IntVector2 from{}, to{};
    float angle = 0;     // of the picture
    bool isLeft = true;  // where the mechanic stands
    DropType booster = DropType::None;
};

}  // namespace Match3Core
