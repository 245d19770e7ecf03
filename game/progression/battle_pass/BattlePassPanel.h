#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "game/framework/event/GameEvents.h"
#include "game/framework/ui/PanelBase.h"
#include "game/progression/battle_pass/BattlePassViews.h"
#include "game/progression/TipBubble.h"
#include "game/shared/format/TimeLeftUI.h"

/// The season's track. Keys that were earned open tiers when it is opened, before the player's eyes.
class BattlePassPanel : public ScalePopupPanelBase {
    FIELDS(BattlePassPanel, ScalePopupPanelBase, firstItem, itemParent, scrollRect, chainItem, chainView, tailItem,
           tailFXTrans, midTransPos, lockImageTrans, progressGroup, progressFillImage, progressText, progressNumText,
           numberBgTrans, numberFx, timeText, notOwnedGroup, purchaseActiveButton, tipButton, help, tipBubble, mask,
           ShowHelp, BuyPass)
    engine::Ref<BattlePassTierView> firstItem;  // tier 0, and the template of the others; one child comes before it
    engine::Ref<engine::Object> itemParent;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::Object> chainItem;    // keeps room in the list behind the last open tier
    engine::Ref<engine::Animator> chainView;  // hangs there, in front of all tiers
    engine::Ref<BattlePassTailItemView> tailItem;
    engine::Ref<engine::Object> tailFXTrans, midTransPos, lockImageTrans;  // a key, and its way to the lock
    engine::Ref<engine::Object> progressGroup, numberBgTrans, numberFx;
    engine::Ref<engine::Slider> progressFillImage;
    engine::Ref<engine::Label> progressText, progressNumText;
    engine::Ref<TimeLeftUI> timeText;
    engine::Ref<engine::Object> notOwnedGroup;
    engine::Ref<engine::Button> purchaseActiveButton, tipButton;
    engine::Ref<engine::Object> help;
    engine::Ref<TipBubble> tipBubble;
    engine::Ref<engine::Object> mask;  // keeps touches out while tiers open
    std::vector<engine::Ref<BattlePassTierView>> m_TierViews;

    void Refresh();
    void SetRemainTime();
    void RefrehTailItem();
    void ShowTipBubble(const std::vector<Reward>& rewards, const engine::Object& at) { tipBubble->Show(rewards, at); }
    void CloseTipBubble() { tipBubble->Close(); }
    void ShowHelp();
    void BuyPass();

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    void OnClose() override;
    void OnPause() override {}
    void OnResume() override {}
    void OnGoBack() override;
    void OnUpdate() override;
    void LateUpdate() override;
    PanelData SampleData() override;

private:
    /// What the display over the track says.
    struct Keys {
        int count, need, level;
        float Part() const { return std::min(1.f, float(count) / float(need)); }
    };
    static Keys Present();
    void ShowTexts(Keys keys);
    void HangChain(int level, float scrollSeconds);
    engine::Routine PlayUnlocks(std::vector<Keys> steps);
    engine::Routine FillTo(float part);
    engine::Routine MoveChain(int level);
    /// The pass may be paid, or change otherwise, while its panel is open.
    template <class News> void OnNews(News&) {
        if (IsOpened && !mask->IsActiveSelf()) Refresh();
    }

    /// One may end, and the next one begin, under the player's eyes.
    void OnSeason(ShowBattlePassEventArgs&) {
        if (IsOpened) Open({});
    }

    engine::Vec3 tailFXStart_{0};
    bool hasTouchClosedHelp_ = false;
};
