#pragma once
#include <map>
#include <memory>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"

struct RedDotNode;
using OnRdCountChange = engine::Delegate<const RedDotNode&>;

/// A place where something may wait for the player. Inner nodes count what waits below them.
struct RedDotNode {
    std::string rdName;
    int rdCount = 0;
    RedDotNode* parent = nullptr;
    OnRdCountChange countChangeFunc;  // a button that redraws its dot
    std::map<std::string, std::unique_ptr<RedDotNode>, std::less<>> rdChildrenDic;

    void SetRedDotCount(int count);

    void CheckRedDotCount();  // adds up its children
    void NotifyRedDotCountChange() const { OnRdCountChange{countChangeFunc}(*this); }
};

/// The tree of red dots. Features set the leaves, by paths like "Root/Mail/MailItem"; a wrong path is logged.
class RedDotManager : public FrameworkModule {
    FIELDS(RedDotManager, engine::Component)

    void Set(std::string_view nodePath, int rdCount);
    /// A node has one callback; a later one takes its place.
    void SetRedDotNodeCallBack(std::string_view nodePath, OnRdCountChange callBack);
    /// 0 for the root and for what is not there.
    int GetRedDotCount(std::string_view nodePath) const;

    void OnInit() override { InitRedDotTreeNode(); }

private:
    void InitRedDotTreeNode();
    RedDotNode mRootNode{"Root"};
};
