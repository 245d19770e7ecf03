#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Match3Core/ui/BaseDialog.h"

namespace Match3Core {

/// The player's lives, and the offer to fill them up for coins when there is none left.
class GetLifeDlg : public BaseDialog {
    FIELDS(GetLifeDlg, BaseDialog, upContent, downContent, timeContent, buyLifeBtn, HeartNum, wuxian, cost,
           BuyLifeBtnClicked)
public:
    engine::Ref<engine::Label> upContent, downContent, timeContent, HeartNum, cost;
    engine::Ref<engine::Object> buyLifeBtn, wuxian;

    void Show(const PanelData& data) override;
    void Update() override;
    void ShowDetail();
    void BuyLifeBtnClicked();

private:
    engine::Routine CountUp();
    int shownLives_ = -1;
    bool counting_ = false;
};

/// Gives a new booster, the DropType it is shown with, and explains it.
class GetRewardDlg : public BaseDialog {
    FIELDS(GetRewardDlg, BaseDialog, info, Drop)
public:
    engine::Ref<engine::Label> info;
    engine::Ref<engine::Image> Drop;
    void Show(const PanelData& data) override;
};

/// Tells something and goes with the next tap.
class TapDialog : public BaseDialog {
    FIELDS(TapDialog, BaseDialog)
public:
    void Update() override;
};

/// The back key cannot close it.
class LoadingDlg : public BaseDialog {
    FIELDS(LoadingDlg, BaseDialog)
public:
    void PressEsc() override {}
};

/// Asks whether to leave the game.
class QuitGameDlg : public BaseDialog {
    FIELDS(QuitGameDlg, BaseDialog, QuitBtnClick)
public:
    void QuitBtnClick();
};

}  // namespace Match3Core
