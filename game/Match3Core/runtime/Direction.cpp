#include "game/Match3Core/runtime/Direction.h"

#include <stdexcept>

namespace Match3Core {

Direction TranslateDirection(Direction path, Direction target) {
    using enum Direction;
    if (target < Left || target > Mix) throw std::out_of_range("targetDir");
    constexpr Direction onLeft[] = {Down, Up, Left, Right, RightDown, LeftDown, RightUp, LeftUp, Mix};
    constexpr Direction onRight[] = {Up, Down, Right, Left, LeftUp, RightUp, LeftDown, RightDown, Mix};
    constexpr Direction onUp[] = {Right, Left, Down, Up, RightUp, RightDown, LeftUp, LeftDown, Mix};
    switch (path) {
        case Left: return onLeft[int(target)];
        case Right: return onRight[int(target)];
        case Up: return onUp[int(target)];
        case Down: return target;
        default: throw std::out_of_range("pathDir");
    }
}

}  // namespace Match3Core
