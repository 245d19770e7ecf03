#include "game/Match3Core/levels/tutorial/GuideScripts.h"

#include <map>
#include <vector>

namespace Match3Core {

namespace {
using enum Lesson;

const std::map<int, std::vector<GuideStep>> scripts{
    {1,
     {{Swap, {2, 5}, {2, 4}},
      {Swap, {4, 1}, {3, 1}},
      {.lesson = Goals, .isLeft = false},
      {.lesson = Moves, .isLeft = false}}},
    {2,
     {{.lesson = Swap, .from = {1, 7}, .to = {1, 6}, .isLeft = false},
      {.lesson = Tap, .from = {1, 5}, .isLeft = false},
      {Swap, {3, 2}, {4, 2}},
      {Cross, {4, 2}}}},
    {3, {{Swap, {3, 7}, {4, 7}}, {Tap, {4, 5}}, {Swap, {4, 2}, {4, 1}}, {Cross, {4, 1}}}},
    {4, {{Swap, {8, 6}, {8, 5}}, {Tap, {8, 3}}, {Swap, {0, 5}, {1, 5}}, {Cross, {1, 3}}}},
    {5, {{Swap, {5, 3}, {5, 2}}, {Launch, {5, 2}, {5, 1}}, {Swap, {5, 1}, {5, 0}}, {Tap, {5, 0}}}},
    {8, {{.lesson = Choose, .booster = DropType::Spoon}, {Use, {4, 3}}}},
    {25, {{.lesson = Choose, .booster = DropType::RowRocket}, {Use, {4, 4}}}},
    {32, {{.lesson = Choose, .booster = DropType::ColRocket}, {Use, {4, 4}}}},
};
}  // namespace

std::span<const GuideStep> ScriptOf(int level) {
    const auto found = scripts.find(level);
    return found == scripts.end() ? std::span<const GuideStep>{} : found->second;
}

}  // namespace Match3Core
