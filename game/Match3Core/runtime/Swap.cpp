#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/LogicMessageHandle.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;
using engine::Routine;
using engine::Vec3;
namespace Get = GetHaveElementAndCellTool;

namespace {
constexpr float swapTime = 0.2f;

bool CanSwap(const Ref<Element>& piece) {
    if (!piece || piece->IsIceCube() || piece->IsNoInit() || piece->removed || piece->moving()) return false;
    const Cell& cell = *piece->GetCurrentCell();
    return cell.element == piece && !cell.Blocked() && !cell.IsHaveCurtain;
}

/// Jewels are left for later.
bool Match(Board& board, const Ref<Element>& piece) {
    return !piece->IsJewel() && RemoveMatchTool::RemoveMatch(board, piece) != ElementType::None;
}

/// A jewel is matched after everything else; it may have reached another area.
void MatchJewel(Board& board, const Ref<Element>& one, const Ref<Element>& two) {
    const Ref<Element>& jewel = one->IsJewel() ? one : two;
    if (!jewel->IsJewel()) return;
    if (RemoveMatchTool::RemoveMatch(board, jewel) == ElementType::None && Get::CheckCellInNextArea(board, *jewel))
        MessageDispatcher::SendMessage(MessageDispatcherType::JewelArrivalNextArea, board);
}

/// Sets off and matches what the swap has brought together; false for nothing.
bool TakeEffect(Board& board, const Ref<Element>& one, const Ref<Element>& two) {
    const bool grass = one->GetCurrentCell()->isHavaGrass || two->GetCurrentCell()->isHavaGrass;
    if (one->IsBomb() && two->IsBomb()) {
        DealElementTool::CombineExplode(board, one, two, grass);
        return true;
    }
    if (one->IsBomb() || two->IsBomb()) {
        const Ref<Element>& bomb = one->IsBomb() ? one : two;
        const Ref<Element>& other = one->IsBomb() ? two : one;
        const int color = other->IsStandard() ? other->color : -1;
        Match(board, other);
        bomb->Explode(grass, color);
        return true;
    }
    const bool first = Match(board, one), second = Match(board, two);
    return first || second;
}

void LetFall(Board& board, const Ref<Element>& one, const Ref<Element>& two) {
    for (const Ref<Element>& piece : {one, two})
        if (piece) DropAndMoveTool::CheckDrop(board, *piece->GetCurrentCell());
}

/// Both have arrived: the swap costs a move, or is undone.
void DealSwitchElementEvent(Board& board, const Ref<Element>& one, const Ref<Element>& two, bool checkMatch) {
    const bool didSomething = TakeEffect(board, one, two);
    if (didSomething) MatchJewel(board, one, two);
    if (!checkMatch) return LetFall(board, one, two);
    if (didSomething) {
        ++board.moveStep;
        return Match3Logic::Instance()->CountMove();
    }
    PlaySound("moving_fail");
    DealElementTool::RequestSwitch({&board, one, two, false, Get::GetDirToElements(*one, *two)});
}

Routine Swap(Board& board, Ref<Element> one, Ref<Element> two, bool checkMatch, bool isUseGlove) {
    const Vec3 first = ProcessTool::GetPosition(board, one->row, one->col),
               second = ProcessTool::GetPosition(board, two->row, two->col);
    one->GetCurrentCell()->Exchange(*two->GetCurrentCell());
    RenderManager::AddMessageToRenderList(RenderMessageType::SwitchElement,
                                          Payload::SwitchElement{second, first, &board}, ShowSwap);
    one->SetMoving(true);
    two->SetMoving(true);
    co_await During(swapTime, [&](float part) {
        const float way = engine::Evaluate(engine::Ease::InOutSine, part);
        one->Place(glm::mix(first, second, way));
        two->Place(glm::mix(second, first, way));
    });
    one->SetMoving(false);
    two->SetMoving(false);
    if (!one || !two) co_return LetFall(board, one, two);
    if (!isUseGlove) co_return DealSwitchElementEvent(board, one, two, checkMatch);
    Match(board, one);
    Match(board, two);
    MatchJewel(board, one, two);
    LetFall(board, one, two);
}

void SwapOrShake(const SwitchMessage& message, bool isUseGlove) {
    if (!DealElementTool::SwitchElement(*message.board, message.element1, message.element2, message.checkMatch,
                                        isUseGlove))
        message.element1->MoveFail(message.dir);
}

Routine SwapByGlove(SwitchMessage message) {
    const Hold hold(message.board->movingCount, "glove");
    RenderManager::AddMessageToRenderList(RenderMessageType::GloveMove,
                                          Payload::GloveMove{message.element1, message.element2});
    co_await Wait(0.5f);
    PlaySound("booster6_gloves");
    SwapOrShake(message, true);
    co_await Wait(0.7f);
}
}  // namespace

bool DealElementTool::SwitchElement(Board& board, const Ref<Element>& one, const Ref<Element>& two, bool checkMatch,
                                    bool isUseGlove) {
    if (!CanSwap(one) || !CanSwap(two)) return false;
    // Obstacles that stand beside each other do not move.
    const bool bothObstacles = one->color > ElementType::Jewel && two->color > ElementType::Jewel;
    if (bothObstacles && !(one->IsTreasure() && two->IsTreasure())) return false;
    UpdateManager::Instance().Start(Swap(board, one, two, checkMatch, isUseGlove));
    return true;
}

void DealElementTool::RequestSwitch(SwitchMessage message) {
    UpdateManager::Instance().AddMessageToLogicUpdate({LogicMessageType::SwitchElement, std::move(message)});
}

void LogicMessageHandle::SwitchElementHandle(SwitchMessage message) {
    Match3Logic& logic = *Match3Logic::Instance();
    MessageDispatcher::SendMessage(MessageDispatcherType::SwitchElement, *message.board);
    const Ref<Element>& one = message.element1;
    if (!one) return;
    if (!message.element2 || (message.checkMatch && one->GetCurrentCell()->BlockByWall(message.dir)))
        return one->MoveFail(message.dir);
    if (logic.dropType() != DropType::Glove || !message.checkMatch) return SwapOrShake(message, false);
    logic.DropUsed(true);
    logic.updates.Start(SwapByGlove(std::move(message)));
}

}  // namespace Match3Core
