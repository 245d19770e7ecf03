#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ObstacleViews.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/element/Throws.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/ItemUtility.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;
using engine::Tween;

namespace PinataUtilites {
namespace {
constexpr float moveSpeed = 5;  // units a second

void Land(Board& board, Cell& target) {
    target.isBlocked = false;
    if (target.element && (target.element->moving() || !target.element->IsStandard()))
        return TargetTool::UpdateTargetState(board, ElementType::Pinata_Sugar);  // its place is taken
    target.InsertStandardElement(ElementType::Pinata_Sugar);
}

void PinataRender(const Payload::PieceHit& hit) {
    PlaySound("muju");
    ShowLevelOf(*hit.element);
}

/// Answers the longest flight's time.
float ShootPinataSugar(Board& board, const Cell& cell, const std::vector<Cell*>& targetList) {
    const engine::Vec3 from = cell.Middle();
    float longest = 0;
    for (Cell* target : targetList) {
        const engine::Vec3 to = target->Middle();
        const float time = glm::distance(from, to) / moveSpeed;
        longest = std::max(longest, time);
        DebugUtils::Log(DebugType::Other, "[TargetCell]，({0}, {1})", target->row, target->col);
        DebugUtils::Log(DebugType::Other, "TargetDuration : {0}", time);
        const auto arrived = [&board, &cell, target, time] {
            DebugUtils::Log(DebugType::Other, "TargetTweenDuration : {0} ({1}, {2})", time, cell.row, cell.col);
            Land(board, *target);
        };
        // The player need not wait for it.
        const auto sugar = Throws::Fly(board, ElementType::Pinata_Sugar, from, to, time, arrived, false);
        if (!sugar) continue;
        sugar->SetLocalScale(0);
        UpdateManager::Instance()
            .GetSequence()
            .Append(Tween::Scale(sugar, 1.75f).Over(0.6f * time).Ease(engine::Ease::OutBounce))
            .Append(Tween::Scale(sugar, 1).Over(0.4f * time).Ease(engine::Ease::InSine));
    }
    return longest;
}
}  // namespace
}  // namespace PinataUtilites

/// Bursts at its last hit and throws sugar over the board. Sugar that finds no place counts at once.
class PinataBehaviour : public LayeredBehaviour {
    static constexpr int sugars = 3;

    void Trigger(MatchState& hit) override {
        if (!element->removed && element->isDroped) ProcessPinata(*hit.board);
    }
    void ProcessPinata(Board& board) {
        if (!Process({.delay = 0.3f}, Message::ProcessPinata, &PinataUtilites::PinataRender)) return;
        SetSkeletonAni();
        if (!IsCanDestroy()) return;
        const std::vector<Cell*> targets = ProcessTool::GetTargetCellList(board, sugars);
        for (size_t i = targets.size(); i < sugars; ++i)
            TargetTool::UpdateTargetState(board, ElementType::Pinata_Sugar);
        const float longest = PinataUtilites::ShootPinataSugar(board, *element->GetCurrentCell(), targets);
        UpdateManager::Instance().AddTimer(longest + 0.1f, [&board, targets] {
            for (Cell* target : targets)
                target->element ? void(DropAndMoveTool::CheckDrop(board, *target))
                                : DropAndMoveTool::CheckUpDrop(board, *target);
            // The turn may be over already. When the last move is buried, a short hold opens it again: at its end the
            // board is shuffled.
            Match3Logic& logic = *Match3Logic::Instance();
            if (!logic.isFinish && logic.currentBoard == &board && logic.isDie(board))
                Hold(logic.BlockCount, "sugar").Release();
        });
    }
    void Gone() override {}  // its sugar counts

    void InitRenderObj(const Ref<engine::Object>&) override { PlayAnimation("play1", true, 1); }
    void SetSkeletonAni() {
        if (!skeletonAnim || IsCanDestroy()) return;
        const bool isLast = elementLevel == 1;
        ItemUtility::PlayOneShotToLoopSkeleton(skeletonAnim, isLast ? "play2_3" : "play1_2", isLast ? "play3" : "play2",
                                               1);
    }
};
BEHAVIOUR(PinataBehaviour)

class PinataSugerBehaviour : public LayeredBehaviour {
    void InitRenderObj(const Ref<engine::Object>&) override { ViewOf<engine::Animator>(*element)->Play("Zoom"); }
    void Trigger(MatchState&) override { ProcessPinataSugar(); }
    void ProcessPinataSugar() { Process({.delay = 0.3f}); }
    void Gone() override {}  // it has counted
    void Going() override {
        DebugUtils::Log(DebugType::Other, "[Pinata] Destroy Cell : {0} ({1}, {2})", int(element->type), element->row,
                        element->col);
        TargetTool::UpdateTargetState(*element->board, ElementType::Pinata_Sugar, 0, element);
    }
};
BEHAVIOUR(PinataSugerBehaviour)

}  // namespace Match3Core
