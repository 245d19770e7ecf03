#pragma once
#include "game/Match3Core/runtime/LogicMessages.h"

/// What the logic messages do. Each handler stands with the rules that it serves.
namespace Match3Core::LogicMessageHandle {

/// Hands a message to the handler of its type.
void Handle(LogicMessageEvent& event);

void SwitchElementHandle(SwitchMessage message);
void ProcessDoubleClickHandle(Payload::ProcessDoubleClick message);

// Their routines begin in the next step.
void RemoveElementListHandle(RemoveElementListMessage message);
void RemoveElementListToBombHandle(RemoveElementListToBombMessage message);
void RemoveWallListHandle(RemoveWallListMessage message);
void CreateBombWhenFinishHandle(Payload::CreateBombWhenFinish message);
void GoldFlyToTargetHandle(GoldFlyToTargetMessage message);

void ButterFlyToTargetHandle(ButterFlyToTargetMessage message);

// The opening: from the last area, or board, back to the first.
void ShowAllAreaHandle(Board* board);
void ShowAllMapHandle(Board* board);
/// Where pieces do not simply fall down, arrows run along their ways.
void TipMoveDirectionHandle(Board* board);
engine::Routine ShowMoveDirection(Board& board);

// No message leads to these three; tools may call them.
/// Moves on if the area, or the board, is done; else the player may act.
void DoAreaChangeHandle(Board& board);
void DoMapChangeHandle();
/// Removes the match of the cell's piece; without one the piece gives a little hop.
void MatchHandle(Cell& cell);

}  // namespace Match3Core::LogicMessageHandle
