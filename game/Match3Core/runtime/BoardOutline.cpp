#include "game/Match3Core/runtime/BoardOutline.h"

#include <algorithm>

namespace Match3Core {

namespace {
enum Side : int { U = 1, D = 2, L = 4, R = 8, LU = 16, RU = 32, LD = 64, RD = 128 };

/// A piece belongs to a cell when these neighbours are part of the board and those are not.
struct Rule {
    int solid, open;
    const char* sprite;
};
constexpr Rule outside[] = {
    {0, U | L | LU, "match3/Border_Left_Up_Line"},    {R, U | L | LU | RU, "match3/Border_Up_SLine2"},
    {0, U | R | RU, "match3/Border_Right_Up_Line"},   {L, U | R | RU | LU, "match3/Border_Up_SLine1"},
    {0, D | L | LD, "match3/Border_Left_Down_Line"},  {R, D | L | LD | RD, "match3/Border_Down_SLine1"},
    {0, D | R | RD, "match3/Border_Right_Down_Line"}, {L, D | R | RD | LD, "match3/Border_Down_SLine2"},
    {D, L | U | LD, "match3/Border_Left_SLine2"},     {U, L | D | LU, "match3/Border_Left_SLine1"},
    {U | D, L | LU | LD, "match3/Border_Left_Line"},  {D, R | U | RD, "match3/Border_Right_SLine2"},
    {U, R | D | RU, "match3/Border_Right_SLine1"},    {U | D, R | RU | RD, "match3/Border_Right_Line"},
    {L | R, U | LU | RU, "match3/Border_Up_Line"},    {L | R, D | LD | RD, "match3/Border_Down_Line"},
};
constexpr Rule inside[] = {
    {U | L, 0, "match3/Border_Left_Up_Line_N"},     {U | L | RU, R, "match3/Border_Up_SLine2_N"},
    {U | L | LD, D, "match3/Border_Left_SLine1_N"}, {U | R, 0, "match3/Border_Right_Up_Line_N"},
    {U | R | LU, L, "match3/Border_Up_SLine1_N"},   {U | R | RD, D, "match3/Border_Right_SLine2_N"},
    {L | D, 0, "match3/Border_Left_Down_Line_N"},   {L | D | RD, R, "match3/Border_Down_SLine1_N"},
    {L | D | LU, U, "match3/Border_Left_SLine2_N"}, {D | R, 0, "match3/Border_Right_Down_Line_N"},
    {D | R | LD, L, "match3/Border_Down_SLine2_N"}, {D | R | RU, U, "match3/Border_Right_SLine1_N"},
};
}  // namespace

void EachOutlinePart(const std::function<bool(IntVector2 step)>& isSolid,
                     const std::function<void(const char* sprite)>& place) {
    constexpr std::pair<Side, Direction> around[] = {
        {U, Direction::Up},      {D, Direction::Down},     {L, Direction::Left},      {R, Direction::Right},
        {LU, Direction::LeftUp}, {RU, Direction::RightUp}, {LD, Direction::LeftDown}, {RD, Direction::RightDown}};
    int solid = 0;
    for (const auto& [side, direction] : around)
        if (isSolid(StepOf(direction))) solid |= side;
    const auto try_ = [&](const Rule& rule) {
        if ((solid & rule.solid) == rule.solid && (solid & rule.open) == 0) place(rule.sprite);
    };
    if (isSolid(IntVector2::zero))
        std::for_each(std::begin(outside), std::end(outside), try_);
    else
        std::for_each(std::begin(inside), std::end(inside), try_);
}

}  // namespace Match3Core
