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

}  // namespace

void RedDotNode::SetRedDotCount(int count) {
    if (!rdChildrenDic.empty()) return Log::Warning("不可直接设定根节点的红点数");
    rdCount = count;
    countChangeFunc(*this);
    if (parent) parent->CheckRedDotCount();
}

void RedDotNode::CheckRedDotCount() {
    rdCount = 0;
    for (const auto& [name, child] : rdChildrenDic) rdCount += child->rdCount;
    countChangeFunc(*this);
    if (parent) parent->CheckRedDotCount();
}

void RedDotManager::OnInit() {
    for (const std::string_view path : lstRedDotTreeList) Find(path, true);
}

RedDotNode* RedDotManager::Find(std::string_view path, bool make) {
    RedDotNode* node = &mRootNode;
    for (size_t slash = path.find('/'); slash != path.npos;) {
        path.remove_prefix(slash + 1);
        slash = path.find('/');
        const std::string_view name = path.substr(0, slash);
        auto child = node->rdChildrenDic.find(name);
        if (child == node->rdChildrenDic.end()) {
            if (!make) {
                Log::Error("{}的子红点字典内无 Key={}, 检查 RedDotSystem.InitRedDotTreeNode()", node->rdName, name);
                return nullptr;
            }
            child = node->rdChildrenDic.emplace(name, new RedDotNode{std::string(name), 0, node}).first;
        }
        node = child->second.get();
    }
    return node;
}

void RedDotManager::Set(std::string_view nodePath, int rdCount) {
    if (RedDotNode* node = Find(nodePath)) node->SetRedDotCount(std::max(0, rdCount));
}

void RedDotManager::SetRedDotNodeCallBack(std::string_view nodePath, Delegate<const RedDotNode&> callBack) {
    if (RedDotNode* node = Find(nodePath)) node->countChangeFunc = std::move(callBack);
}

int RedDotManager::GetRedDotCount(std::string_view nodePath) const {
    const RedDotNode* node = const_cast<RedDotManager*>(this)->Find(nodePath);
    return node ? node->rdCount : 0;
}
