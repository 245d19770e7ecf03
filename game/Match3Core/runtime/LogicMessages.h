#pragma once
#include <variant>

#include "game/Match3Core/runtime/Messages.h"

namespace Match3Core {

/// What must not happen in the middle of another rule. The numbers left out belong to kinds that nothing posts.
ENUM(LogicMessageType, int, SwitchElement = 1, RemoveElementList = 4, CreateBombWhenFinish, ButterFlyToTarget,
     GoldFlyToTarget, RemoveElementListToCreateBomb, TipMoveDirection, ShowAllArea, ShowAllMap, ProcessDoubleClick = 13,
     RemoveWallList = 15)

/// A match that makes a special piece: the others merge into the one that changes.
struct RemoveElementListToBombMessage {
    engine::RecycledList<ElementRemoveInfo> list;
    Board* board = nullptr;
};

struct RemoveWallListMessage {
    engine::RecycledList<WallRemoveInfo> list;
};

struct ButterFlyToTargetMessage {
    engine::Ref<Element> element;
    engine::Vec3 endPos{0};
    Board* board = nullptr;
    int flag = 0;  // the goal
};

/// The coins of one special piece.
struct GoldFlyToTargetMessage {
    engine::Vec3 startPos{0}, endPos{0};
    float time = 0;
    int goldNum = 0;
    Board* board = nullptr;
};

namespace Payload {
/// The cells that leftover moves fly to, and what each makes there.
struct CreateBombWhenFinish {
    Board* board = nullptr;
    std::vector<Cell*> bombList;
    std::vector<ElementType> bombType;
};
struct ProcessDoubleClick {
    Board* board = nullptr;
    engine::Ref<Element> elem;
};
}  // namespace Payload

struct LogicMessageEvent {
    LogicMessageType type;
    std::variant<Board*, SwitchMessage, RemoveElementListMessage, RemoveElementListToBombMessage, RemoveWallListMessage,
                 ButterFlyToTargetMessage, GoldFlyToTargetMessage, Payload::CreateBombWhenFinish,
                 Payload::ProcessDoubleClick>
        message;
};

}  // namespace Match3Core
