#include "engine/core/Application.h"
#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core::DealElementTool {

using engine::Ref;
using engine::Routine;
using engine::Vec3;

namespace {
constexpr float swapTime = 0.2f;

bool CanSwap(const Ref<Element>& piece) {
    if (!piece || piece->IsIceCube() || piece->IsNoInit() || piece->removed || piece->IsMoving()) return false;
    const Cell& cell = *piece->GetCurrentCell();
    return cell.element == piece && !cell.Blocked() && !cell.IsHaveCurtain;
}

ElementType Match(Board& board, const Ref<Element>& piece) { return RemoveMatchTool::RemoveMatch(board, piece); }

/// A jewel is matched after everything else; it may have reached another area.
void MatchJewel(Board& board, const Ref<Element>& one, const Ref<Element>& two) {
    const Ref<Element>& jewel = one->IsJewel() ? one : two;
    if (!jewel->IsJewel()) return;
    if (Match(board, jewel) == ElementType::None && GetHaveElementAndCellTool::CheckCellInNextArea(board, *jewel))
        engine::Single<MessageDispatcher>()->JewelArrivalNextArea(board);
}

/// What a swap achieves once both pieces have arrived; false for nothing.
bool TakeEffect(Board& board, const Ref<Element>& one, const Ref<Element>& two, bool isUseGlove) {
    const bool grass = one->GetCurrentCell()->isHavaGrass || two->GetCurrentCell()->isHavaGrass;
    if (!isUseGlove && one->IsBomb() && two->IsBomb()) {
        CombineExplode(board, one, two, grass);
        return true;
    }
    if (!isUseGlove && (one->IsBomb() || two->IsBomb())) {
        const Ref<Element>&bomb = one->IsBomb() ? one : two, &other = one->IsBomb() ? two : one;
        const int color = other->IsStandard() ? other->color : -1;
        if (!other->IsJewel()) Match(board, other);
        bomb->Explode(grass, color);
        return true;
    }
    bool matched = false;
    for (const Ref<Element>& piece : {one, two})
        if (!piece->IsJewel()) matched |= Match(board, piece) != ElementType::None;
    return matched;
}

Routine Slide(Ref<Element> piece, Vec3 to, float seconds) {
    const Vec3 from = piece->position;
    for (float time = UpdateManager::step; time < seconds && piece; time += UpdateManager::step) {
        piece->Place(glm::mix(from, to, engine::Evaluate(engine::Ease::InOutSine, time / seconds)));
        co_await engine::NextFrame();
    }
    if (piece) piece->Place(to);
}

void Exchange(Board& board, const Ref<Element>& one, const Ref<Element>& two) {
    one->GetCurrentCell()->Exchange(*two->GetCurrentCell());
    ShowSwap(board, one, two);
    for (const Ref<Element>& piece : {one, two}) piece->SetMoving(true);
}

Routine Swap(Board& board, Ref<Element> one, Ref<Element> two, bool checkMatch, bool isUseGlove) {
    for (bool back = false;; back = true) {
        Exchange(board, one, two);
        co_await engine::All(Slide(one, board.GetPosition(one->row, one->col), swapTime),
                             Slide(two, board.GetPosition(two->row, two->col), swapTime));
        if (!one || !two) break;
        one->SetMoving(false);
        two->SetMoving(false);
        if (!back && (TakeEffect(board, one, two, isUseGlove) || isUseGlove)) {
            MatchJewel(board, one, two);
            if (!checkMatch || isUseGlove) break;
            ++board.moveStep;
            Match3Logic::Instance()->CountMove();
            co_return;
        }
        if (back || !checkMatch) break;
        PlaySound("moving_fail");
    }
    for (const Ref<Element>& piece : {one, two})
        if (piece) DropAndMoveTool::CheckDrop(board, *piece->GetCurrentCell());
}
}  // namespace

bool SwitchElement(Board& board, const Ref<Element>& one, const Ref<Element>& two, bool checkMatch, bool isUseGlove) {
    if (!CanSwap(one) || !CanSwap(two)) return false;
    // Obstacles that stand beside each other do not move.
    if (one->color >= 23 && two->color >= 23 && !(one->IsTreasure() && two->IsTreasure())) return false;
    UpdateManager::Instance().Start(Swap(board, one, two, checkMatch, isUseGlove));
    return true;
}

}  // namespace Match3Core::DealElementTool
