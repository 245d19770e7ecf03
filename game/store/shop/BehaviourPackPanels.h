#pragma once
#include "game/framework/ui/PanelBase.h"
#include "game/framework/ui/ScrollHelpers.h"
#include "game/garage/MainEntryButtons.h"
#include "game/shared/format/Countdown.h"
#include "game/store/shop/BehaviourManager.h"
#include "game/store/shop/ShopExpToggleTool.h"
#include "game/store/shop/ShopRowContents.h"

struct ShopPanelRreshEventArgs;

/// The window of one pack: what it holds, its price, and the time that is left.
class BehaviourPackView : public engine::Component {
    FIELDS(BehaviourPackView, engine::Component, trigger, contents, price, timeLeft)
    GiftTriggerType trigger{};
    engine::Ref<ShopRowContents> contents;
    engine::Ref<engine::Label> price;
    engine::Ref<Countdown> timeLeft;

    void Show(bool isShown);
};

/// Base of the two panels that hold the three packs. They close with a purchase.
class BehaviourPacksPanelBase : public CommonPanelBase {
    FIELDS(BehaviourPacksPanelBase, CommonPanelBase, EnergyLackPanel, TripleFailPanel, Online30MinPanel, buyBtn1,
           buyBtn2, buyBtn3, closeBtn1, closeBtn2, closeBtn3)
    engine::Ref<BehaviourPackView> EnergyLackPanel, TripleFailPanel, Online30MinPanel;
    /// In the order of their rows: three losses, half an hour, no lives.
    engine::Ref<engine::Button> buyBtn1, buyBtn2, buyBtn3;
    engine::Ref<engine::Button> closeBtn1, closeBtn2, closeBtn3;

    void OnInit(const PanelData&) override;
    void OnGoBack() override { ClosePanel(); }

protected:
    std::array<engine::Ref<BehaviourPackView>, 3> Views() const {
        return {EnergyLackPanel, TripleFailPanel, Online30MinPanel};
    }
    /// A pack that is seen was paid late, or its hours are over.
    bool ShowsEnded() const;

private:
    void Buy(GiftTriggerType trigger);
};

/// Offers one pack for the first time. It is opened with the trigger, its number or its name.
class BehaviourPackPanel : public BehaviourPacksPanelBase {
    FIELDS(BehaviourPackPanel, BehaviourPacksPanelBase)
    void OnOpen(const PanelData& userData) override;
    void OnUpdate() override;
    PanelData SampleData() override;
};

/// All packs that are on offer, as pages.
class BehaviourPackRollShowPanel : public BehaviourPacksPanelBase {
    FIELDS(BehaviourPackRollShowPanel, BehaviourPacksPanelBase, toggleTool, scrollRect)
    engine::Ref<ShopExpToggleTool> toggleTool;
    engine::Ref<UIScrollRect> scrollRect;
    int currentIndex = 0;

    void CheckPanelClose();
    void OnInit(const PanelData&) override;
    void OnOpen(const PanelData&) override;
    void OnUpdate() override;
    PanelData SampleData() override;

private:
    void FitPages();  // to the window

    float width = 1920;  // of a page
};

/// Leads to the packs, and counts down to the end of the first.
class BehaviourPackEntryBtn : public MainEntryBtnBase {
    FIELDS(BehaviourPackEntryBtn, MainEntryBtnBase, countdownText)
    engine::Ref<Countdown> countdownText;

    void OnButtonClick();

    void Refresh() override;
    void OnClick() override { OnButtonClick(); }
    void Awake() override;

private:
    void OnShopChanged(ShopPanelRreshEventArgs&) { Refresh(); }
};
