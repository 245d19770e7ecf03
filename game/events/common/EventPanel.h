#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"

/// What the panel that offers a new round is opened with.
struct StartPanelParam {
    bool isReady = false;     // a round can start now
    int nextUnlockLevel = 0;  // passed stages that the next one needs
};

/// Offers a round, or names the level at which the next one opens.
class EventStartPanel : public CommonPopupPanelBase {
    FIELDS(EventStartPanel, CommonPopupPanelBase, startBtn, lockedGo, unlockLevelText, OnStartClick)
public:
    engine::Ref<engine::Button> startBtn;
    engine::Ref<engine::Object> lockedGo;
    engine::Ref<engine::Label> unlockLevelText;

    void Open(const PanelData& userData) override;
    void OnStartClick();
    /// It looks ready, but starts nothing.
    PanelData SampleData() override { return Sample(); }

protected:
    /// Answers the avatars of new opponents.
    virtual std::vector<std::string> DrawOpponents() = 0;
    virtual void FindPlayers(std::vector<std::string> avatars) = 0;

private:
    struct Sample {};
    std::vector<std::string> avatars_;
};

/// A running event on the whole screen. It stays visible below other panels.
class EventPanel : public PanelBase {
    FIELDS(EventPanel, PanelBase, closeBtn, Close)
public:
    engine::Ref<engine::Button> closeBtn;

    void OnInit(const PanelData& userData) override { closeBtn->onClick.Add(this, &EventPanel::Close); }
    void OnOpen(const PanelData& userData) override {}
    void OnClose() override { SetActive(false); }
    void OnPause() override {}
    void OnResume() override {}
    void OnGoBack() override { Close(); }
    void Close() { ClosePanel(); }
};
