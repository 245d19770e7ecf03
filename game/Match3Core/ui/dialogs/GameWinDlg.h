#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "game/Match3Core/ui/BaseDialog.h"

namespace Match3Core {

/// Shows what a won level pays and lets it fly into the counters. The wallet gets it when the dialog closes.
class GameWinDlg : public BaseDialog {
    FIELDS(GameWinDlg, BaseDialog, scrollNumText, coinNumText, coinNumTipText, scrollNumTipText, coinStartPos,
           scrollStartPos, GoldIcon, ScrollIcn, collect, DoubleReward, btnParent, StartCollect, ClickDoubleReward)
public:
    engine::Ref<engine::Label> scrollNumText, coinNumText;        // stars and coins of this win
    engine::Ref<engine::Label> coinNumTipText, scrollNumTipText;  // what the player has
    engine::Ref<engine::Object> coinStartPos, scrollStartPos, GoldIcon, ScrollIcn;
    engine::Ref<engine::Object> collect;       // the button
    engine::Ref<engine::Object> DoubleReward;  // the offer of a video
    engine::Ref<engine::Object> btnParent;     // ways into features that run, beside the dialog

    void Show(const PanelData& data) override;
    void StartCollect();
    void ClickDoubleReward();
    void PressEsc() override { StartCollect(); }

private:
    void Calculate(bool adDouble);
    void ShowSidebar();
    /// Flies `total` in `count` parts, one after the other; the counter grows with each arrival.
    engine::Routine Fly(engine::Ref<engine::Object> from, engine::Ref<engine::Object> to,
                        engine::Ref<engine::Label> counter, int64_t start, int total, int step, float interval,
                        float time, const char* flySound, const char* arriveSound);
    engine::Routine Collect();
    void BtnCloseClicked();

    int getCoinNum = 0, getDiamondNum = 0;
    int64_t coinsBefore_ = 0, starsBefore_ = 0;
    bool isCanCollect = false;
};

}  // namespace Match3Core
