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

void PieceTable::Expand() {
    for (const ElementResourceInfo& family : elementResourceInfos) {
        ElementResourceInfo kind = family;
        const auto& members = NamesOf(kind.type).Members();
        const int last = family.last ? family.last : family.type;
        for (const auto& [name, value] : members) {
            if (value < family.type || value > last) continue;
            kind.type = ElementType(value);
            if (!byCode_.emplace(int(value), kind).second)
                engine::Log::Error("config/pieces.json describes {} twice.", name);
            kind.elementLevel += family.levelCoefficient != 0;
        }
    }
}

const ElementResourceInfo* PieceTable::Find(int code) const {
    const auto found = byCode_.find(code);
    return found == byCode_.end() ? nullptr : &found->second;
}

}  // namespace Match3Core
