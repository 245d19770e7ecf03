#include "game/framework/ui/UIManager.h"

#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "game/framework/core/FrameworkException.h"
#include "game/framework/postprocess/PostProcessingManager.h"
#include "game/framework/ui/MaskPanel.h"

using namespace engine;

REGISTER(UIManager)

void UIManager::Initialize() {
    if (!uiGroupDic.empty()) return;
    const Ref<Object> root = NewObject("UIRoot");
    root->KeepAcrossScenes();
    for (const UIGroupType type : MembersOf<UIGroupType>()) {
        const Ref<Canvas> canvas = NewObject(std::string(NameOf(type)), root)->Add<Canvas>();
        if (type == UIGroupType::Scene) canvas->space = CanvasSpace::Camera;
        canvas->sortingOrder = int(type);
        canvas->Fit();
        uiGroupDic[type] = {&canvas->GetObject(), int(type), {}};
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
    Ref<PanelBase> panel = panelCaches[uiType];
    panelCaches.erase(uiType);
    const bool isNew = !panel;
    if (isNew) panel = CreatePanel(uiType);
    const PanelData data = userData ? *userData : panel->SampleData();
    if (isNew) panel->OnInit(data);

    UIGroup& group = uiGroupDic[panel->uiGroupType];
    for (size_t i = group.UIPanels.size(); i-- > 0;) {
        if (i >= group.UIPanels.size() || std::exchange(group.UIPanels[i].IsPaused, true)) continue;
        Ref<PanelBase>(group.UIPanels[i].Panel)->OnPause();
    }
    group.UIPanels.push_back({panel, false, ++group.MaxOrder});
    panel->GetObject().SetSiblingIndex(-1);
    panel->Get<Canvas>()->sortingOrder = group.MaxOrder;
    panel->IsOpened = true;
    panel->SetActive(true);
    if (panel->NeedBlurBack) PostProcessingManager::ShowBlurredBack();
    panel->OnOpen(data);
}

Ref<PanelBase> UIManager::CreatePanel(UIType uiType) {
    const std::string name(NameOf(uiType));
    const Ref<Object> made = MakeFromLayout("panels/" + name, uiGroupDic[UIGroupType::Normal].Canvas.Get());
    Ref<PanelBase> panel = made ? made->Get<PanelBase>() : nullptr;
    if (!panel) {
        Destroy(made);
        throw FrameworkException("There is no panel \"" + name + "\".");
    }
    panel->uiType = uiType;
    made->SetParent(uiGroupDic[panel->uiGroupType].Canvas.Get());
    made->SetFrame({.anchorMin = {0, 0}, .anchorMax = {1, 1}, .sizeDelta = {0, 0}});
    made->GetOrAdd<Canvas>()->overrideSorting = true;
    return panel;
}

void UIManager::ClosePanel(UIType uiType) {
    UIGroup* group = GroupOf(uiType);
    if (!group || group->UIPanels.back().Panel->uiType != uiType) return;
    const Ref<PanelBase> panel = group->UIPanels.back().Panel;
    panelCaches[uiType] = panel;
    group->UIPanels.pop_back();
    group->MaxOrder = group->UIPanels.empty() ? int(panel->uiGroupType) : group->UIPanels.back().Order;
    panel->IsOpened = false;
    panel->OnClose();
    if (!group->UIPanels.empty() && std::exchange(group->UIPanels.back().IsPaused, false))
        Ref<PanelBase>(group->UIPanels.back().Panel)->OnResume();
    if (panel->NeedBlurBack) PostProcessingManager::HideBlurredBack();
}

void UIManager::ClosePanels(UIGroupType groupType) {
    UIGroup& group = uiGroupDic[groupType];
    while (!group.UIPanels.empty()) ClosePanel(group.UIPanels.back().Panel->uiType);
}
void UIManager::CloseAllPanels() {
    for (const auto& [type, group] : uiGroupDic) ClosePanels(type);
}

UIManager::UIGroup* UIManager::GroupOf(UIType uiType) {
    for (auto& [type, group] : uiGroupDic)
        for (const UIPanelInfo& info : group.UIPanels)
            if (info.Panel->uiType == uiType) return &group;
    return nullptr;
}

Ref<PanelBase> UIManager::GetPanel(UIType uiType) const {
    for (const auto& [type, group] : uiGroupDic)
        for (const UIPanelInfo& info : group.UIPanels)
            if (info.Panel->uiType == uiType) return info.Panel;
    return {};
}

bool UIManager::IsClose(UIGroupType groupType) const {
    const auto group = uiGroupDic.find(groupType);
    return group == uiGroupDic.end() || group->second.UIPanels.empty();
}

bool UIManager::HasBlurredOpenedPanel() const {
    for (const auto& [type, group] : uiGroupDic)
        for (const UIPanelInfo& info : group.UIPanels)
            if (type >= UIGroupType::Normal && info.Panel->NeedBlurBack) return true;
    return false;
}

int UIManager::GetPriority(UIType uiType) {
    switch (uiType) {
        case UIType::GetRewardsPopupPanel: return 5;
        case UIType::RewardPopup: return 10;
        case UIType::QuestTipsPanel: return 20;
        default: return 9999;
    }
}

bool UIManager::GoBack() {
    for (auto group = uiGroupDic.rbegin(); group != uiGroupDic.rend(); ++group) {
        if (group->second.UIPanels.empty()) continue;
        if (!MaskPanel::IsShown()) Ref<PanelBase>(group->second.UIPanels.back().Panel)->OnGoBack();
        return true;
    }
    return false;
}

void UIManager::OnUpdate(float, float) {
    if (Input::KeyPressed("back") && GoBack()) backKeyFrame = Time::Frame();
    std::vector<Ref<PanelBase>> open;  // panels may open and close others
    for (const auto& [type, group] : uiGroupDic)
        for (size_t i = group.UIPanels.size(); i-- > 0;) open.push_back(group.UIPanels[i].Panel);
    for (const auto& panel : open)
        if (panel && IsOpen(panel->uiType)) panel->OnUpdate();
}
