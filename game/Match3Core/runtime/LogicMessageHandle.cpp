#include "game/Match3Core/runtime/LogicMessageHandle.h"

#include <map>

#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core::LogicMessageHandle {

using engine::Routine;

namespace {
template <class Record> void Give(void (*handler)(Record), LogicMessageEvent& event) {
    handler(std::get<Record>(std::move(event.message)));
}
template <auto handler> void To(LogicMessageEvent& event) { Give(handler, event); }

const std::map<LogicMessageType, void (*)(LogicMessageEvent&)> logicMessageHandleDic{
    {LogicMessageType::SwitchElement, To<SwitchElementHandle>},
    {LogicMessageType::ShowAllArea, To<ShowAllAreaHandle>},
    {LogicMessageType::ShowAllMap, To<ShowAllMapHandle>},
    {LogicMessageType::RemoveElementList, To<RemoveElementListHandle>},
    {LogicMessageType::RemoveElementListToCreateBomb, To<RemoveElementListToBombHandle>},
    {LogicMessageType::CreateBombWhenFinish, To<CreateBombWhenFinishHandle>},
    {LogicMessageType::ButterFlyToTarget, To<ButterFlyToTargetHandle>},
    {LogicMessageType::GoldFlyToTarget, To<GoldFlyToTargetHandle>},
    {LogicMessageType::ProcessDoubleClick, To<ProcessDoubleClickHandle>},
    {LogicMessageType::RemoveWallList, To<RemoveWallListHandle>},
    {LogicMessageType::TipMoveDirection, To<TipMoveDirectionHandle>},
};
}  // namespace

void Handle(LogicMessageEvent& event) {
    const auto handler = logicMessageHandleDic.find(event.type);
    if (handler == logicMessageHandleDic.end())
        return DebugUtils::Log(DebugType::Other, "logicMessageHandleDic not contain key : {}", int(event.type));
    handler->second(event);
}

void ProcessDoubleClickHandle(Payload::ProcessDoubleClick message) {
    if (message.elem) message.elem->ProcessDoubleClick();
}

void MatchHandle(Cell& cell) {
    const engine::Ref<Element>& piece = cell.element;
    if (!piece || RemoveMatchTool::RemoveMatch(cell.board, piece) != ElementType::None) return;
    const auto jump = [piece](float part) { piece->offset = {0, -0.06f * 4 * part * (1 - part), 0}; };
    engine::Tween::Value(0, 1, jump)
        .Over(0.3f)
        .Ease(engine::Ease::Linear)
        .With(piece)
        .In(UpdateManager::Instance().tweens);
}

// --- moving on ---

void DoAreaChangeHandle(Board& board) {
    if (board.canCheckAreaChange) return;
    if (board.HasNextArea() && TargetTool::targetIsZero(board))
        MessageDispatcher::SendMessage(MessageDispatcherType::MoveArea, {&board, board.currArea + 1});
    else
        MessageDispatcher::SendMessage(MessageDispatcherType::PlayerCanPlay, true);
}

void DoMapChangeHandle() {
    const Match3Logic& logic = *Match3Logic::Instance();
    if (logic.currentBoard->canCheckMapChange) return;
    if (logic.HasNextMap() && TargetTool::targetIsZero(*logic.currentBoard))
        MessageDispatcher::SendMessage(MessageDispatcherType::MoveMap, {logic.currentBoard, logic.currMap + 1});
    else
        MessageDispatcher::SendMessage(MessageDispatcherType::PlayerCanPlay, true);
}

// --- where pieces fall ---

Routine ShowMoveDirection(Board& board) {
    std::vector<Cell*> front;
    for (Cell* head : board.HeadCellCollect)
        if (board.IsInCurrentArea(head->row, head->col)) front.push_back(head);
    for (size_t sweep = 0; !front.empty() && sweep < board.Cells().size(); ++sweep) {
        for (Cell*& cell : front) {
            engine::Tween::Value(0, 1, [cell = cell](float alpha) { cell->DirTip = alpha; })
                .Over(0.15f)
                .Loops(2, true)
                .In(UpdateManager::Instance().tweens);
            cell = cell->NextCell;
        }
        std::erase(front, nullptr);
        co_await Wait(0.09f);
    }
}

}  // namespace Match3Core::LogicMessageHandle
