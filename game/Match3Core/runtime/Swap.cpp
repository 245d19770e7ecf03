/*
 * Carries out the exchange of two pieces, from the request to its consequences.
 * SwitchElementHandle turns a request into a shake, a plain swap or a glove's swap; SwitchElement
 * checks both pieces and starts the Swap routine, which exchanges the cells first and then moves
 * the pieces over. With checkMatch, a swap that achieves nothing is sent back through
 * RequestSwitch with the flag off. A glove's swap is neither undone nor counted here as a move.
 */
#include "game/Match3Core/element/Blasts.h"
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

// The piece must rest in a cell that still names it as its element; if the cell has taken another
// one meanwhile, the piece is refused.
bool CanSwap(const Ref<Element>& piece) {
    if (!piece || piece->IsIceCube() || piece->IsNoInit() || !piece->IsStill()) return false;
    const Cell& cell = *piece->GetCurrentCell();
    return cell.element == piece && !cell.Blocked() && !cell.IsHaveCurtain;
}

/// Jewels are left for later.
bool Match(Board& board, const Ref<Element>& piece) {
    // For a jewel RemoveMatch is not even called, so a match of the jewel's own does not make
    // TakeEffect answer true.
    return !piece->IsJewel() && RemoveMatchTool::RemoveMatch(board, piece) != ElementType::None;
}

/// A jewel that stays may have come into another area.
void ReportJewel(Board& board, const Ref<Element>& jewel, ElementType made) {
    if (jewel->IsJewel() && made == ElementType::None && Get::CheckCellInNextArea(board, *jewel))
        MessageDispatcher::SendMessage(MessageDispatcherType::JewelArrivalNextArea, board);
}
void MatchJewel(Board& board, const Ref<Element>& elem1, const Ref<Element>& elem2) {
    const Ref<Element>& jewel = elem1->IsJewel() ? elem1 : elem2;
    if (jewel->IsJewel()) ReportJewel(board, jewel, RemoveMatchTool::RemoveMatch(board, jewel));
}

/// What the glove has exchanged stays so, whatever comes of it.
void MatchAfterGlove(Board& board, Ref<Element> first, Ref<Element> second) {
    // A single jewel is put first, because only the first result is kept for ReportJewel, which
    // tests for itself whether it got a jewel.
    if (second->IsJewel() && !first->IsJewel()) std::swap(first, second);
    const ElementType made = RemoveMatchTool::RemoveMatch(board, first);
    RemoveMatchTool::RemoveMatch(board, second);
    ReportJewel(board, first, made);
}

/// Sets off and matches what the swap has brought together; false for nothing.
bool TakeEffect(Board& board, const Ref<Element>& elem1, const Ref<Element>& elem2) {
    const bool grass = elem1->GetCurrentCell()->isHavaGrass || elem2->GetCurrentCell()->isHavaGrass;
    if (elem1->IsBomb() && elem2->IsBomb()) {
        DealElementTool::CombineExplode(board, elem1, elem2, grass);
        return true;
    }
    if (elem1->IsBomb() || elem2->IsBomb()) {
        const Ref<Element>& bomb = elem1->IsBomb() ? elem1 : elem2;
        const Ref<Element>& other = elem1->IsBomb() ? elem2 : elem1;
        // Read before Match, which may take the other piece away; -1 stands for a partner that is
        // not a standard piece.
        const int color = other->IsStandard() ? other->color : -1;
        Match(board, other);
        bomb->Explode(grass, color);
        return true;
    }
    // Both calls are made before the answers are joined: a direct || would skip elem2's match
    // whenever elem1 had one.
    const bool first = Match(board, elem1), second = Match(board, elem2);
    return first || second;
}

void LetFall(Board& board, const Ref<Element>& elem1, const Ref<Element>& elem2) {
    for (const Ref<Element>& piece : {elem1, elem2})
        if (piece) DropAndMoveTool::CheckDrop(board, *piece->GetCurrentCell());
}

/// Both have arrived: the swap costs a move, or is undone.
void DealSwitchElementEvent(Board& board, const Ref<Element>& elem1, const Ref<Element>& elem2, bool checkMatch) {
    const bool didSomething = TakeEffect(board, elem1, elem2);
    if (didSomething) MatchJewel(board, elem1, elem2);
    // With checkMatch off, as in an undo, no move is counted and no further undo is asked for;
    // otherwise two pieces without a match would swap back and forth for ever.
    if (!checkMatch) return LetFall(board, elem1, elem2);
    if (didSomething) {
        ++board.moveStep;
        return Match3Logic::Instance()->CountMove();
    }
    PlaySound("moving_fail");
    DealElementTool::RequestSwitch({&board, elem1, elem2, false, Get::GetDirToElements(*elem1, *elem2)});
}

Routine Swap(Board& board, Ref<Element> elem1, Ref<Element> elem2, bool checkMatch, bool isUseGlove) {
    const Vec3 first = elem1->GetCurrentCell()->Middle(), second = elem2->GetCurrentCell()->Middle();
    // The cells change hands before the pieces move, so the board's data is ahead of the picture
    // during the flight. Both middles have to be read before this.
    elem1->GetCurrentCell()->Exchange(*elem2->GetCurrentCell());
    RenderManager::AddMessageToRenderList(RenderMessageType::SwitchElement,
                                          Payload::SwitchElement{second, first, &board}, ShowSwap);
    elem1->SetMoving(true);
    elem2->SetMoving(true);
    co_await During(swapTime, [&](float part) {
        const float way = engine::Evaluate(engine::Ease::InOutSine, part);
        elem1->Place(glm::mix(first, second, way));
        elem2->Place(glm::mix(second, first, way));
    });
    elem1->SetMoving(false);
    elem2->SetMoving(false);
    if (!elem1 || !elem2) co_return LetFall(board, elem1, elem2);
    if (!isUseGlove) co_return DealSwitchElementEvent(board, elem1, elem2, checkMatch);
    MatchAfterGlove(board, elem1, elem2);
    LetFall(board, elem1, elem2);
}

void SwapOrShake(const SwitchMessage& message, bool isUseGlove) {
    if (!DealElementTool::SwitchElement(*message.board, message.element1, message.element2, message.checkMatch,
                                        isUseGlove))
        message.element1->MoveFail(message.dir);
}

Routine SwapByGlove(SwitchMessage message) {
    // TurnStep ends no turn while movingCount is held. The hold lasts as long as this routine, so
    // it also covers the last 0.7 seconds, in which the swap of 0.2 seconds runs.
    const Hold hold(message.board->movingCount, "glove");
    RenderManager::AddMessageToRenderList(RenderMessageType::GloveMove,
                                          Payload::GloveMove{message.element1, message.element2});
    co_await Wait(0.5f);
    PlaySound("booster6_gloves");
    SwapOrShake(message, true);
    co_await Wait(0.7f);
}
}  // namespace

bool DealElementTool::MaySwitch(const Ref<Element>& elem1, const Ref<Element>& elem2) {
    if (!CanSwap(elem1) || !CanSwap(elem2)) return false;
    // Obstacles that stand beside each other do not move.
    const bool bothObstacles = elem1->color > ElementType::Jewel && elem2->color > ElementType::Jewel;
    return !bothObstacles || (elem1->IsTreasure() && elem2->IsTreasure());
}

bool DealElementTool::SwitchElement(Board& board, const Ref<Element>& elem1, const Ref<Element>& elem2, bool checkMatch,
                                    bool isUseGlove) {
    if (!MaySwitch(elem1, elem2)) return false;
    // Start runs the routine's first part at once, so the cells are already exchanged when this
    // returns true, though the pieces have yet to arrive.
    UpdateManager::Instance().Start(Swap(board, elem1, elem2, checkMatch, isUseGlove));
    return true;
}

void DealElementTool::RequestSwitch(SwitchMessage message) {
    UpdateManager::Instance().AddMessageToLogicUpdate({LogicMessageType::SwitchElement, std::move(message)});
}

void LogicMessageHandle::SwitchElementHandle(SwitchMessage message) {
    Match3Logic& logic = *Match3Logic::Instance();
    MessageDispatcher::SendMessage(MessageDispatcherType::SwitchElement, *message.board);
    const Ref<Element>& elem1 = message.element1;
    if (!elem1) return;
    // Walls count only with checkMatch, so an undo is not stopped by one.
    if (!message.element2 || (message.checkMatch && elem1->GetCurrentCell()->BlockByWall(message.dir)))
        return elem1->MoveFail(message.dir);
    // A request with checkMatch off, such as an undo, leaves the glove unspent.
    if (logic.dropType() != DropType::Glove || !message.checkMatch) return SwapOrShake(message, false);
    if (!DealElementTool::MaySwitch(elem1, message.element2)) return elem1->MoveFail(message.dir);  // which is free
    logic.DropUsed(true);
    // elem1 refers into the message, so nothing may use it after this move.
    logic.updates.Start(SwapByGlove(std::move(message)));
}

}  // namespace Match3Core
