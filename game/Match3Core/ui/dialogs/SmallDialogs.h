#pragma once

#include "engine/ui/Image.h"
#include "game/Match3Core/levels/LocalizationText.h"
#include "game/Match3Core/ui/BaseDialog.h"

namespace Match3Core {

/// The player's lives, and the offer to fill them up for coins when there is none left.
class GetLifeDlg : public BaseDialog {
    FIELDS(GetLifeDlg, BaseDialog, upContent, downContent, timeContent, askForLifeBtn, buyLifeBtn, lifeEffect, HeartNum,
           wuxian, cost, BuyLifeBtnClicked)

public:
    engine::Ref<LocalizationText> upContent, downContent;
    engine::Ref<engine::Label> timeContent, HeartNum, cost;
    engine::Ref<engine::Object> askForLifeBtn, buyLifeBtn, lifeEffect, wuxian;

    void Show(const PanelData& obj) override;
    void ShowDetail();
    void BuyLifeBtnClicked();

    void Update() override;

private:
    engine::Routine CountUp();

    int shownLives_ = -1;
    bool shownUnlimited_ = false, counting_ = false;
};

/// Gives a new booster, the DropType it is shown with, and explains it.
class GetRewardDlg : public BaseDialog {
    FIELDS(GetRewardDlg, BaseDialog, info, Drop)

public:
    engine::Ref<LocalizationText> info;
    engine::Ref<engine::Image> Drop;

    void Show(const PanelData& obj) override;
};

/// Tells something and goes with the next tap.
class TapDialog : public BaseDialog {
    FIELDS(TapDialog, BaseDialog)

public:
    void BtnCloseClicked() { Close(true); }
    void Update() override;
};

/// What a win streak is good for.
class ComboDlg : public TapDialog {
    FIELDS(ComboDlg, TapDialog)
};

/// How pieces come together.
class HelpDlg : public TapDialog {
    FIELDS(HelpDlg, TapDialog)
};

/// The back key cannot close it.
class LoadingDlg : public BaseDialog {
    FIELDS(LoadingDlg, BaseDialog)

public:
    void PressEsc() override {}
};

/// Asks whether to leave the game, which then waits in the background.
class QuitGameDlg : public BaseDialog {
    FIELDS(QuitGameDlg, BaseDialog, QuitBtnClick)

public:
    void QuitBtnClick();
};

}  // namespace Match3Core
