#pragma once
#include "game/framework/core/GameModule.h"
#include "game/framework/reddot/RedDotItem.h"
#include "game/framework/reddot/RedDotManager.h"

/// Tells of a place in the tree of red dots: now, and whenever its count changes.
inline void FollowRedDot(const char* path, const OnRdCountChange& onChange) {
    GameModule::RedDot->SetRedDotNodeCallBack(path, onChange);
    onChange(RedDotNode{.rdCount = GameModule::RedDot->GetRedDotCount(path)});
}

/// The dot is seen while something waits there.
inline void FollowRedDot(const char* path, RedDotItem& dot) {
    FollowRedDot(path, {&dot, [&dot](const RedDotNode& node) { dot.SetDotState(node.rdCount > 0); }});
}
