#pragma once

#include <vector>

#include "game/framework/ui/PanelBase.h"

/// What the UI manager knows of a panel that it has made.
struct UIPanelInfo {
    ::UIType UIType{};
    engine::Ref<PanelBase> Panel;
    bool IsPaused = false, IsOpened = false;
    int Order = 0;          // of its canvas
    int CoverPanelNum = 0;  // panels above it in its group

    void Open(const PanelData& userData);
    void Close();
};

/// One layer of panels: a canvas, and the stack of those that are open on it.
struct UIGroup {
    ::UIGroupType UIGroupType{};
    engine::Ref<engine::Object> Canvas;
    int MaxOrder = 0;
    std::vector<UIPanelInfo*> UIPanels;  // the top one last

    void OpenPanel(UIPanelInfo& info, const PanelData& userData);
    void CloseTopPanel();
};
