#include "game/Match3Core/element/MatchTypeTool.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "game/Match3Core/element/CollectElemTypeIndex.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/runtime/ElementType.h"

namespace Match3Core {

namespace {
using Goal = CollectElemTypeIndex;

/// The piece codes from `first` to `last` count for the goal, whose icon shows the piece `picture`.
struct Row {
    Goal goal;
    int first, last, picture;
};

constexpr Row table[] = {
    {Goal::Green, 1, 1, 1},
    {Goal::Pink, 2, 2, 2},
    {Goal::Wathet, 3, 3, 3},
    {Goal::DarkBlue, 4, 4, 4},
    {Goal::Red, 5, 5, 5},
    {Goal::Yellow, 6, 6, 6},
    {Goal::Purple, 7, 7, 7},
    {Goal::Shell, 21, 21, 21},
    {Goal::Jewel, 22, 22, 22},
    {Goal::ButterFly, 23, 23, 23},
    {Goal::Swan, 24, 24, 25},
    {Goal::Harp, 26, 26, 26},
    {Goal::Box, 30, 31, 31},
    {Goal::Cloud, 41, 43, 41},
    {Goal::Treasure, 51, 52, 51},
    {Goal::Stone, 91, 94, 91},
    {Goal::Fire, 101, 101, 101},
    {Goal::Plate, 189, 191, 190},
    {Goal::ColorBlock, 244, 244, 244},
    {Goal::Brooch, 260, 264, 264},
    {Goal::SodRoll, 285, 293, 286},
    {Goal::Pinata, 299, 299, 299},
    {Goal::GingerbreadMan, 305, 307, 307},
    {Goal::Helmet, 308, 308, 308},
    {Goal::CatNest, 310, 310, 309},
    {Goal::SameColorRainBow, 312, 341, 341},
    {Goal::Juice, 4000, 4000, 4000},
    {Goal::Grass, 6000, 6000, 6000},
    {Goal::Lawn, 7000, 9000, 7000},
    {Goal::Bramble, 100000, 100000, 100000},
    {Goal::Cake, 310000, 380000, 310000},
    {Goal::TeaCabinet, 400000, 500000, 500000},
    {Goal::ColorBottle, 820000, 820000, 820000},
    {Goal::Vase, 10000000, 15000000, 10000000},
    {Goal::IceCube, 400000014, 400000015, GeneralConfig::crackedIceCube},
};
}  // namespace

int MatchTypeTool::ElementTypeToTargetIndex(int type) {
    const Row* row = std::ranges::find_if(table, [&](const Row& r) { return type >= r.first && type <= r.last; });
    if (row == std::end(table)) return -1;
    if (row->goal == Goal::Plate) engine::Log::Debug("盘子收集");
    if (row->goal == Goal::GingerbreadMan) engine::Log::Debug("姜饼人收集");
    return int(row->goal);
}

std::string MatchTypeTool::GetElemName(int elementType) {
    const std::string_view name = engine::NameOf(ElementType(elementType));
    return name.empty() ? std::to_string(elementType) : std::string(name);
}

int MatchTypeTool::PictureOf(int targetType) {
    for (const Row& row : table)
        if (int(row.goal) == targetType) return row.picture;
    return -1;
}

int MatchTypeTool::TargetToElemType(int targetType) {
    const int picture = PictureOf(targetType);
    if (picture < 0)
        engine::Log::Error("[MatchTypeTool] TargetType:{0},{1}未实现双向映射值", targetType,
                           engine::NameOf(Goal(targetType)));
    return picture;
}

}  // namespace Match3Core
