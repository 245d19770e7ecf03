#pragma once
#include "engine/ui/Button.h"
#include "game/framework/ui/PanelBase.h"

/// What the panel that offers a new round is opened with.
struct StartPanelParam {
    bool isReady = false;     // a round can start now
    int nextUnlockLevel = 0;  // passed stages that the next one needs
};

/// A running event on the whole screen. It stays visible below other panels.
class EventPanel : public PanelBase {
    FIELDS(EventPanel, PanelBase, Close)
public:
    void OnOpen(const PanelData& userData) override {}
    void OnClose() override { SetActive(false); }
    void OnPause() override {}
    void OnResume() override {}
    void OnGoBack() override { Close(); }
    void Close() { ClosePanel(); }
};
