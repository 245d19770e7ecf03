#include "game/Match3Core/element/MatchTypeTool.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "game/Match3Core/runtime/PieceTable.h"

namespace Match3Core {

using Goal = CollectElemTypeIndex;

int MatchTypeTool::ElementTypeToTargetIndex(int type) {
    const auto& goals = PieceTable::Get().Goals();
    const auto goal =
        std::ranges::find_if(goals, [&](const PieceGoal& g) { return type >= g.piece && type <= g.last; });
    if (goal == goals.end()) return -1;
    if (goal->type == Goal::Plate) engine::Log::Debug("盘子收集");
    if (goal->type == Goal::GingerbreadMan) engine::Log::Debug("姜饼人收集");
    return int(goal->type);
}

std::string MatchTypeTool::GetElemName(int elementType) {
    const std::string_view name = engine::NameOf(ElementType(elementType));
    return name.empty() ? std::to_string(elementType) : std::string(name);
}

int MatchTypeTool::PictureOf(int targetType) {
    const auto& goals = PieceTable::Get().Goals();
    const auto goal = std::ranges::find(goals, Goal(targetType), &PieceGoal::type);
    return goal == goals.end() ? -1 : int(goal->picture);
}

int MatchTypeTool::TargetToElemType(int targetType) {
    const int picture = PictureOf(targetType);
    if (picture < 0)
        engine::Log::Error("[MatchTypeTool] TargetType:{0},{1}未实现双向映射值", targetType,
                           engine::NameOf(Goal(targetType)));
    return picture;
}

}  // namespace Match3Core
