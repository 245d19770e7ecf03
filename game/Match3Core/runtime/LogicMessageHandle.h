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
/// Every half a minute it is time for a hint at the ways of the pieces. Nobody gives one: the player looks at the
/// board.
inline void TipMoveDirectionHandle(Board*) {}

// --- the game itself calls none of these ---
// No message leads to them: the turn matches and moves on by itself (Turn.cpp).
/// Arrows run along the ways on which the pieces fall.
engine::Routine ShowMoveDirection(Board& board);
/// Moves on if the area, or the board, is done; else the player may act.
void DoAreaChangeHandle(Board& board);
void DoMapChangeHandle();
/// Removes the match of the cell's piece; without one the piece gives a little hop.
void MatchHandle(Cell& cell);

}  // namespace Match3Core::LogicMessageHandle
