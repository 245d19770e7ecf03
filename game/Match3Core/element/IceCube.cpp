#include "game/Match3Core/element/IceCube.h"

#include "game/Match3Core/element/Detailed.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Messages.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

namespace {
class IceCube : public ElementFlag, public Detailed {
public:
    explicit IceCube(int level) : level(level) {}
    int level;

    bool Trigger(MatchState& hit) override {
        if (level < 1) return true;
        level = std::exchange(hit.cell->DestroyBlock, false) ? 0 : level - 1;
        const engine::Ref<Element> piece = m_Element;
        RemoveMatchTool::RemoveMatch(*hit.board, piece);
        if (level > 0) return true;
        piece->RemoveFlag(this);
        TargetTool::UpdateTargetState(*hit.board, ElementType::IceCube_0);
        DropAndMoveTool::CheckDrop(*hit.board, *hit.cell);
        return true;
    }
    bool Freezes() const override { return true; }
    std::vector<Detail> Details() const override { return {{level > 1 ? "match3/IceCube_1" : "match3/IceCube_0"}}; }
};
}  // namespace

engine::Ref<ElementFlag> MakeIceCube(int type) {
    if (type != ElementType::IceCube_0 && type != ElementType::IceCube_1) return {};
    return engine::Make<IceCube>(type - ElementType::IceCube_0 + 1);
}

}  // namespace Match3Core
