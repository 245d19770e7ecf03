#include "game/framework/ui/UIManager.h"

#include "engine/core/Layers.h"
#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/ui/Canvas.h"
#include "game/framework/core/FrameworkException.h"
#include "game/framework/resource/LoadAsset.h"
#include "game/framework/ui/UIUtility.h"

using namespace engine;

REGISTER(UIManager)

void UIManager::Initialize() {
    if (std::exchange(isGroupInit, true)) return;
    rootTrans = FindObject("UIRoot");
    if (!rootTrans) rootTrans = NewObject("UIRoot");
    rootTrans->layer = ObjectLayer("UI");
    rootTrans->KeepAcrossScenes();
    for (const UIGroupType type : MembersOf<UIGroupType>()) {
        const auto canvas =
            UIUtility::CreateGroupCanvas(type, type == UIGroupType::Scene, rootTrans.Get(), width, height);
        uiGroupDic[type] = {type, &canvas->GetObject(), int(type), {}};
    }
}

void UIManager::OpenPanel(UIType uiType, const PanelData& userData) { Open(uiType, &userData); }

bool UIManager::OpenSample(std::string_view name) {
    const auto uiType = EnumFromName<UIType>(name);
    if (uiType) Open(*uiType, nullptr);
    return bool(uiType);
}

void UIManager::Open(UIType uiType, const PanelData* userData) {
    Initialize();
    if (IsOpen(uiType)) return;
    const bool isNew = !panelCaches.contains(uiType) || !panelCaches[uiType].Panel;
    if (isNew) panelCaches[uiType] = {uiType, CreatePanel(uiType)};
    UIPanelInfo& info = panelCaches[uiType];
    info.Panel->UIPanelInfo = &info;
    const PanelData data = userData ? *userData : info.Panel->SampleData();
    if (isNew) info.Panel->OnInit(data);
    uiGroupDic[info.Panel->uiGroupType].OpenPanel(info, data);
}

Ref<PanelBase> UIManager::CreatePanel(UIType uiType) {
    const Ref<Layout> layout = LoadAsset<Layout>("panels/" + GetUIPath(uiType));
    const Ref<Object> made =
        layout ? World::Current().BuildLayout(*layout, uiGroupDic[UIGroupType::Normal].Canvas.Get()) : nullptr;
    const Ref<PanelBase> panel = made ? made->Get<PanelBase>() : nullptr;
    if (!panel) {
        Destroy(made);
        throw FrameworkException("There is no panel \"" + GetUIPath(uiType) + "\".");
    }
    panel->uiType = uiType;
    InitPanel(*panel);
    return panel;
}

void UIManager::InitPanel(PanelBase& panel) {
    Object& object = panel.GetObject();
    TransformExtension::SetParentEx(object, uiGroupDic[panel.uiGroupType].Canvas.Get());
    object.SetFrame({.anchorMin = {0, 0}, .anchorMax = {1, 1}, .sizeDelta = {0, 0}});
    object.GetOrAdd<Canvas>()->overrideSorting = true;
}

void UIManager::ClosePanel(UIType uiType) {
    const UIPanelInfo* info = GetPanelInfo(uiType);
    if (!info) return;
    for (auto& [type, group] : uiGroupDic)
        if (!group.UIPanels.empty() && group.UIPanels.back() == info) return group.CloseTopPanel();
}

void UIManager::ClosePanels(UIGroupType groupType) {
    const auto group = uiGroupDic.find(groupType);
    while (group != uiGroupDic.end() && !group->second.UIPanels.empty()) group->second.CloseTopPanel();
}

void UIManager::CloseAllPanels() {
    for (const auto& [type, group] : uiGroupDic) ClosePanels(type);
}

const UIPanelInfo* UIManager::GetPanelInfo(UIType uiType) const {
    const auto found = panelCaches.find(uiType);
    return found != panelCaches.end() && found->second.IsOpened ? &found->second : nullptr;
}

Ref<PanelBase> UIManager::GetPanel(UIType uiType) const {
    const UIPanelInfo* info = GetPanelInfo(uiType);
    return info ? info->Panel : nullptr;
}

const UIGroup* UIManager::GetUIGroup(UIGroupType groupType) const {
    const auto group = uiGroupDic.find(groupType);
    return group == uiGroupDic.end() ? nullptr : &group->second;
}

bool UIManager::IsClose(UIGroupType groupType) const {
    const UIGroup* group = GetUIGroup(groupType);
    return !group || group->UIPanels.empty();
}

std::vector<UIType> UIManager::OpenedPanels() const {
    std::vector<UIType> opened;
    for (const auto& [type, group] : uiGroupDic)
        for (const UIPanelInfo* info : group.UIPanels) opened.insert(opened.begin(), info->UIType);
    return opened;
}

bool UIManager::HasBlurredOpenedPanel() const {
    for (const auto& [type, group] : uiGroupDic)
        for (const UIPanelInfo* info : group.UIPanels)
            if (type >= UIGroupType::Normal && info->Panel->NeedBlurBack) return true;
    return false;
}

int UIManager::GetPriority(UIType uiType) {
    struct UIPriorityAttribute {
        UIType panel;
        int Priority;
    };
    static constexpr UIPriorityAttribute early[] = {
        {UIType::GetRewardsPopupPanel, 5}, {UIType::RewardPopup, 10}, {UIType::QuestTipsPanel, 20}};
    const auto found = std::ranges::find(early, uiType, &UIPriorityAttribute::panel);
    return found == std::end(early) ? 9999 : found->Priority;
}

void UIManager::OnUpdate(float, float) {
    updated.clear();
    for (const auto& [type, group] : uiGroupDic)
        updated.insert(updated.end(), group.UIPanels.rbegin(), group.UIPanels.rend());
    for (const UIPanelInfo* info : updated)
        if (info->IsOpened && info->Panel) info->Panel->OnUpdate();
}
