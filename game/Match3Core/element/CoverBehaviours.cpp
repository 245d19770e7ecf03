#include "engine/animation/Skeleton.h"
#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/ItemUtility.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

namespace {
/// A cover has left its cell: the piece below goes off or falls. Answers a piece that stays where it is.
Ref<Element> Release(Board& board, Cell& cell) {
    const Ref<Element> piece = cell.element;
    if (piece && piece->IsShell())
        RenderManager::AddMessageToRenderList(RenderMessageType::ActiveShell, Payload::ActiveShellInfo{piece, true});
    if (!piece)
        DropAndMoveTool::CheckUpDrop(board, cell);
    else if (!piece->IsStill())
        return {};
    else if (Match3Logic::Instance()->BombAutoBomb && piece->IsBomb())
        piece->Explode(cell.isHavaGrass, -1);
    else if (!DropAndMoveTool::CheckDrop(board, cell))
        return piece;
    return {};
}
}  // namespace

/// Holds the piece below it fast. That piece still takes part in matches, which wear the bramble down.
class BrambleBehaviour : public LayeredBehaviour {
    void Trigger(MatchState&) override {
        Process({.leaving = Leaving::AtTheLast, .warns = true}, Message::ProcessBramble,
                &BrambleBehaviour::ProcessRender);
    }
    void ProcessRender(const Hit& hit) { Break(hit, "rattan_match", hit.effectType); }
    void Gone() override {
        DebugUtils::Log(DebugType::Other, "[BrambleBehaviour] Destroy");
        Release(*element->board, *element->GetCurrentCell());
        LayeredBehaviour::Gone();
    }
};
BEHAVIOUR(BrambleBehaviour)

/// Matches beside it wear it down, one layer at a time however many there are. It may hold a butterfly.
class HoneyBehaviour : public LayeredBehaviour {
    void Trigger(MatchState& hit) override {
        DebugUtils::Log(DebugType::Other, "[Element]: ProcessHoney element : ({0},{1})", element->row, element->col);
        Cell& cell = *element->GetCurrentCell();
        if (element->removed && !cell.DestroyBlock) return;
        if (!Process({.warns = true}, Message::ProcessHoney, &HoneyBehaviour::ProcessRender)) return;
        if (IsCanDestroy() && cell.HaveButterfly()) ProcessTool::ProcessButterFly(*hit.board, cell.element);
    }
    void Gone() override {
        if (const Ref<Element> piece = Release(*element->board, *element->GetCurrentCell()))
            RemoveMatchTool::RemoveMatch(*element->board, piece);
    }

    /// Its animations count from the thickest honey on.
    int Stage() const { return 6 - elementLevel; }
    void InitRenderObj(const Ref<engine::Object>&) override { InitIdleSkeletonAni(); }
    void InitIdleSkeletonAni() { PlayAnimation(fmt::format("play{}", Stage()), true, 1); }
    void ProcessRender(const Hit&) {
        PlaySound("honey_match");
        if (IsCanDestroy()) return RunOff();
        ShowLevel();
        SetSkeletonAni();
    }
    /// The last of it, as a copy that no longer belongs to the board.
    void RunOff() {
        element->hidden = true;
        const Ref<engine::Object>& view = element->StandByBomb;
        if (!view) return;
        for (const auto& part : view->GetAllInChildren<engine::Drawable>(true)) part->sortingOrder = BoardView::Covers;
        ItemUtility::SubstituteEffect(view, view->Position(), 1, "play5_0", false);
    }
    void SetSkeletonAni() {
        if (skeletonAnim)
            ItemUtility::PlayOneShotToLoopSkeleton(skeletonAnim, fmt::format("play{}_{}", Stage() - 1, Stage()),
                                                   fmt::format("play{}", Stage()), 1);
    }
};
BEHAVIOUR(HoneyBehaviour)

}  // namespace Match3Core
