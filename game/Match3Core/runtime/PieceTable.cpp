#include "game/Match3Core/runtime/PieceTable.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"

namespace Match3Core {

const PieceTable& PieceTable::Get() {
    static engine::PerRun<engine::Ref<PieceTable>> table;
    if (*table) return **table;
    *table = engine::Assets::Get<PieceTable>("pieces");
    if (!*table) *table = engine::Make<PieceTable>();
    (*table)->Expand();
    return **table;
}

namespace {
PieceGoal Whole(PieceGoal goal, ElementType first, ElementType last) {
    if (!goal.last) goal.last = goal.piece ? goal.piece : last;
    if (!goal.piece) goal.piece = first;
    if (!goal.picture) goal.picture = goal.piece;
    return goal;
}
}  // namespace

void PieceTable::Expand() {
    for (const ElementResourceInfo& family : elementResourceInfos) {
        ElementResourceInfo kind = family;
        const auto& members = NamesOf(kind.type).Members();
        const ElementType last = family.last ? family.last : family.type;
        for (const PieceGoal& goal : family.goals) goals_.push_back(Whole(goal, family.type, last));
        for (const auto& [name, value] : members) {
            if (value < family.type || value > last) continue;
            kind.type = ElementType(value);
            if (!byCode_.emplace(int(value), kind).second)
                engine::Log::Error("config/pieces.json describes {} twice.", name);
            kind.elementLevel += family.levelCoefficient != 0;
        }
    }
    for (const PieceGoal& goal : otherGoals) goals_.push_back(Whole(goal, goal.piece, goal.piece));
}

const ElementResourceInfo* PieceTable::Find(int code) const {
    const auto found = byCode_.find(code);
    return found == byCode_.end() ? nullptr : &found->second;
}

}  // namespace Match3Core
