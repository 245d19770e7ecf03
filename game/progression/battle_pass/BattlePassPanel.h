#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "game/framework/ui/PanelBase.h"
#include "game/progression/TipBubble.h"
#include "game/shared/format/Countdown.h"

/// One of the two rewards of a tier. A tap takes it, or tells what it holds.
class BattlePassCell : public engine::Component {
    FIELDS(BattlePassCell, engine::Component, isFree, icon, amount, claimed, claimable, lock, OnButtonClick)
public:
    bool isFree = false;
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> amount;
    engine::Ref<engine::Object> claimed, claimable, lock;

    void Show(int tier);
    void OnButtonClick();

private:
    int tierIndex = 0;
};

/// A tier: its number, and what it brings to everybody and to owners of the pass.
class BattlePassTierView : public engine::Component {
    FIELDS(BattlePassTierView, engine::Component, levelNumText, numberBg, way, free, premium)
public:
    engine::Ref<engine::Label> levelNumText;
    engine::Ref<engine::Image> numberBg;
    engine::Ref<engine::Object> way;  // the part of the road that was gone
    engine::Ref<BattlePassCell> free, premium;

    void Show(int tier);
};

/// The season's track. Keys that were earned open tiers when it is opened, before the player's eyes.
class BattlePassPanel : public ScalePopupPanelBase {
    FIELDS(BattlePassPanel, ScalePopupPanelBase, tier, scrollRect, chainItem, tailItem, bankNumber, bankCount, keyIcon,
           progress, progressText, progressNumText, numberBg, timeText, notOwnedGroup, purchaseActiveButton, tipButton,
           help, tipBubble, ShowHelp, BuyPass, OpenBank)
    engine::Ref<BattlePassTierView> tier;  // the template
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::Object> chainItem;  // hangs in front of the first closed tier
    engine::Ref<engine::Object> tailItem;   // the bank, behind the last tier
    engine::Ref<engine::Object> bankNumber;
    engine::Ref<engine::Label> bankCount;
    engine::Ref<engine::Object> keyIcon, numberBg;
    engine::Ref<engine::Slider> progress;
    engine::Ref<engine::Label> progressText, progressNumText;
    engine::Ref<Countdown> timeText;
    engine::Ref<engine::Object> notOwnedGroup;
    engine::Ref<engine::Button> purchaseActiveButton, tipButton;
    engine::Ref<engine::Object> help;
    engine::Ref<TipBubble> tipBubble;

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    void OnUpdate() override;
    PanelData SampleData() override;

    void ShowHelp();
    void BuyPass();
    void OpenBank();

private:
    /// What the display over the track says.
    struct Keys {
        int count, need, tier;
    };
    static Keys Present();
    void Show(Keys keys);
    void Refresh();
    void ScrollToTier(int tier, float duration);
    void HangChain(int tier);
    engine::Routine PlayUnlocks(Keys before, std::vector<Keys> steps);

    std::vector<engine::Ref<BattlePassTierView>> m_TierViews;
    int chainTier_ = 0;
};
