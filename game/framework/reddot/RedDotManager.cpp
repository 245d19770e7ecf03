#include "game/framework/reddot/RedDotManager.h"

#include "engine/core/Log.h"

using namespace engine;

REGISTER(RedDotManager)

namespace {

constexpr std::string_view lstRedDotTreeList[] = {"Root/CarTask",
                                                  "Root/Week",
                                                  "Root/Month",
                                                  "Root/Shop/ShopIAPTab",
                                                  "Root/Shop/ShopPassTab/PassCard",
                                                  "Root/Shop/ShopPassTab/WeekCard",
                                                  "Root/Shop/ShopPassTab/MonthCard",
                                                  "Root/Shop/ShopIAATab/BoxCard",
                                                  "Root/Shop/ShopIAATab/CoinCard",
                                                  "Root/Mail/MailItem"};

std::vector<std::string_view> Split(std::string_view path) {
    std::vector<std::string_view> elements;
    for (size_t slash; (slash = path.find('/')) != path.npos; path.remove_prefix(slash + 1))
        elements.push_back(path.substr(0, slash));
    elements.push_back(path);
    return elements;
}

RedDotNode* ChildOf(const RedDotNode& node, std::string_view name) {
    const auto child = node.rdChildrenDic.find(name);
    return child == node.rdChildrenDic.end() ? nullptr : child->second.get();
}

/// The node at the end of a path, whose first element stands for the root. Null after `missing` was told where it ends.
RedDotNode* Walk(RedDotNode& root, const std::vector<std::string_view>& path, auto missing) {
    RedDotNode* node = &root;
    for (size_t i = 1; node && i < path.size(); ++i) {
        RedDotNode* child = ChildOf(*node, path[i]);
        if (!child) missing(*node, path[i]);
        node = child;
    }
    return node;
}

}  // namespace

void RedDotNode::SetRedDotCount(int count) {
    if (!rdChildrenDic.empty()) return Log::Warning("不可直接设定根节点的红点数");
    rdCount = count;
    NotifyRedDotCountChange();
    if (parent) parent->CheckRedDotCount();
}

void RedDotNode::CheckRedDotCount() {
    rdCount = 0;
    for (const auto& [name, child] : rdChildrenDic) rdCount += child->rdCount;
    NotifyRedDotCountChange();
    if (parent) parent->CheckRedDotCount();
}

void RedDotManager::InitRedDotTreeNode() {
    for (const std::string_view listed : lstRedDotTreeList) {
        const auto path = Split(listed);
        if (path.front() != mRootNode.rdName) {
            Log::Error("根节点必须为Root，检查 {}", path.front());
            continue;
        }
        RedDotNode* node = &mRootNode;
        for (size_t i = 1; i < path.size(); ++i) {
            auto& child = node->rdChildrenDic[std::string(path[i])];
            if (!child) child.reset(new RedDotNode{std::string(path[i]), 0, node});
            node = child.get();
        }
    }
}

void RedDotManager::Set(std::string_view nodePath, int rdCount) {
    const auto path = Split(nodePath);
    if (path.size() == 1) {
        if (nodePath != mRootNode.rdName) Log::Info("Get Wrong RootNod！ current is {}", nodePath);
        return;
    }
    RedDotNode* node = Walk(mRootNode, path, [](const RedDotNode& at, std::string_view name) {
        Log::Error("{}的子红点字典内无 Key={}, 检查 RedDotSystem.InitRedDotTreeNode()", at.rdName, name);
    });
    if (node) node->SetRedDotCount(std::max(0, rdCount));
}

void RedDotManager::SetRedDotNodeCallBack(std::string_view nodePath, OnRdCountChange callBack) {
    const auto path = Split(nodePath);
    if (path.size() == 1) {
        if (nodePath != mRootNode.rdName) Log::Error("Get Wrong Root Node! current is {}", nodePath);
        return;
    }
    RedDotNode* node = Walk(mRootNode, path, [](const RedDotNode&, std::string_view name) {
        Log::Error("Does Not Contain child Node: {}", name);
    });
    if (node) node->countChangeFunc = std::move(callBack);
}

int RedDotManager::GetRedDotCount(std::string_view nodePath) const {
    const auto path = Split(nodePath);
    const RedDotNode *node = &mRootNode, *last = nullptr;
    for (size_t i = 1; i < path.size(); ++i)
        if ((last = ChildOf(*node, path[i]))) node = last;  // an element that is not there is skipped
    return last ? last->rdCount : 0;
}
