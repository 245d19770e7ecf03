#include "game/framework/ui/UIGroup.h"

#include "engine/ui/Canvas.h"
#include "game/framework/postprocess/PostProcessingManager.h"

void UIPanelInfo::Open(const PanelData& userData) {
    Panel->GetObject().SetSiblingIndex(-1);
    Panel->Get<engine::Canvas>()->sortingOrder = Order;
    IsOpened = Panel->IsOpened = true;
    IsPaused = false;
    if (Panel->NeedBlurBack) PostProcessingManager::ShowBlurredBack();  // first: the panel may close as it wakes
    const engine::Ref<PanelBase> panel = Panel;
    if (!panel->GetObject().IsActiveSelf()) panel->GetObject().StopRoutines();  // they belong to its last opening
    panel->SetActive(true);
    if (panel->IsOpened) panel->OnOpen(userData);
}

void UIPanelInfo::Close() {
    IsOpened = Panel->IsOpened = false;
    Panel->OnClose();
}

void UIGroup::OpenPanel(UIPanelInfo& info, const PanelData& userData) {
    const std::vector below(UIPanels.rbegin(), UIPanels.rend());  // a hook may open or close panels
    for (UIPanelInfo* covered : below) {
        ++covered->CoverPanelNum;
        if (covered->IsOpened && !std::exchange(covered->IsPaused, true)) covered->Panel->OnPause();
    }
    UIPanels.push_back(&info);
    info.Order = ++MaxOrder;
    info.CoverPanelNum = 0;
    info.Open(userData);
}

void UIGroup::CloseTopPanel() {
    UIPanelInfo& closed = *UIPanels.back();
    UIPanels.pop_back();
    for (UIPanelInfo* covered : UIPanels) --covered->CoverPanelNum;
    MaxOrder = UIPanels.empty() ? int(UIGroupType) : UIPanels.back()->Order;
    closed.Close();
    if (!UIPanels.empty() && std::exchange(UIPanels.back()->IsPaused, false)) UIPanels.back()->Panel->OnResume();
    if (closed.Panel->NeedBlurBack) PostProcessingManager::HideBlurredBack();
}
