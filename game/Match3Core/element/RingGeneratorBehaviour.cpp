#include "engine/core/Random.h"
#include "game/Match3Core/element/CoverOfFour.h"
#include "game/Match3Core/element/ObstacleViews.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/element/Throws.h"
#include "game/Match3Core/runtime/DebugUtils.h"

namespace Match3Core {

/// Its last hit throws jewels onto places that the level names. What finds no place counts at once.
class RingGeneratorBehaviour : public CoverOfFour {
    static constexpr size_t jewels = 3;

    void InitRenderObj(const engine::Ref<engine::Object>&) override {
        ViewOf<RingGenerator>(*element)->Trigger(element->color);
    }
    void Trigger(MatchState& hit) override {
        if (element->removed || !Process({.delay = 0.3f})) return;
        if (const auto view = ViewOf<RingGenerator>(*element)) view->Trigger(element->color);
        if (!IsCanDestroy()) return;
        for (Cell* target : GetTargetCellList(*hit.board)) {
            DebugUtils::Log(DebugType::Other, "[Ring] {0}", target->element->color);
            Throws::Throw(*hit.board, Middle(), *target, ElementType::Jewel, 0.4f);
        }
    }

    /// What a jewel lands on is gone: a goal may need anything but a free colour or special piece.
    static bool MayLandOn(const Cell& cell) {
        const engine::Ref<Element>& piece = cell.element;
        return piece && !cell.Blocked() && !piece->IsIceCube() && (piece->IsStandard() || piece->IsBomb());
    }
    static std::vector<Cell*> GetTargetCellList(Board& board) {
        std::vector<RingTargetPosData> positions = board.data.ringPositions;
        engine::Random::Play().Shuffle(positions);
        std::vector<Cell*> places;
        for (const auto& [position] : positions) {
            Cell* cell = board.GetCell({position.x, position.y});
            if (places.size() == jewels || !cell || !MayLandOn(*cell)) continue;
            cell->isBlocked = true;
            places.push_back(cell);
        }
        if (places.size() < jewels) DebugUtils::Log(DebugType::Other, "[RingGenerator] Count:{0}", places.size());
        for (size_t i = places.size(); i < jewels; ++i) TargetTool::UpdateTargetState(board, ElementType::Jewel);
        return places;
    }
};
BEHAVIOUR(RingGeneratorBehaviour)

}  // namespace Match3Core
