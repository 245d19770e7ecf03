/*
 * Runs the small popups: one shows the player's lives and sells a refill, one hands over a
 * booster, and the rest close on a tap or leave the game. The lives dialog draws itself in
 * ShowDetail and remembers what it drew, and Update draws again when the energy manager's values
 * differ from that. After a purchase the CountUp routine takes over the heart number, and
 * counting_ holds Update and further purchases back until it is done.
 */
#include "game/Match3Core/ui/dialogs/SmallDialogs.h"

#include "engine/core/Application.h"
#include "engine/input/Input.h"
#include "engine/services/Device.h"
#include "engine/services/Services.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/ui/BoosterOffers.h"
#include "game/Match3Core/ui/Counters.h"
#include "game/Match3Core/ui/DialogManagerTemp.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace Match3Core {

REGISTER(GetLifeDlg)
REGISTER(GetRewardDlg)
REGISTER(ComboDlg)
REGISTER(HelpDlg)
REGISTER(LoadingDlg)
REGISTER(QuitGameDlg)

using engine::Tween;

// --- lives ---

void GetLifeDlg::Show(const PanelData& obj) {
    BaseDialog::Show(obj);
    lifeEffect->SetActive(true);
    ShowDetail();
}

void GetLifeDlg::ShowDetail() {
    EnergyManager& lives = *EnergyManager::instance();
    const bool unlimited = shownUnlimited_ = lives.isFreeEnergy();
    shownLives_ = lives.ownedPlayCoins();
    wuxian->SetActive(unlimited);
    HeartNum->SetActive(!unlimited);
    HeartNum->text = std::to_string(shownLives_);
    cost->text = std::to_string(GeneralConfig::BuyFullLifeCost);
    const bool none = !unlimited && shownLives_ < 1;
    buyLifeBtn->SetActive(none);
    // With no lives left both buttons show, and this one takes the mirrored place of the other: a
    // buy button at x = 150 puts it at -150. Otherwise it stands alone at 0.
    askForLifeBtn->SetAnchoredPosition(
        {none ? -buyLifeBtn->AnchoredPosition().x : 0, askForLifeBtn->AnchoredPosition().y});
    upContent->SetActive(unlimited || !lives.isFullLives());
    upContent->SetKeyString(unlimited ? "GetLifeDlg_UnlimitedLives" : "GetLifeDlg_TimeToNextLife");
    downContent->SetKeyString(unlimited ? "GetLifeDlg_YouHaveUnlimitedLives"
                              : none    ? "GetLifeDlg_AskOrBuyLives"
                                        : "GetLifeDlg_YouHaveLives");
}

void GetLifeDlg::Update() {
    if (counting_) return;
    EnergyManager& lives = *EnergyManager::instance();
    if (lives.ownedPlayCoins() != shownLives_ || lives.isFreeEnergy() != shownUnlimited_) ShowDetail();
    // Whole seconds in both cases. The wait for the next life is rounded up, so that 0.2 s still
    // shows as 1 and the text goes blank only at zero.
    const int64_t left = lives.isFreeEnergy() ? lives.limitedEnergyTimespanLeft() / engine::Clock::second
                                              : int64_t(std::ceil(lives.secToNextCoin()));
    timeContent->text = left > 0 ? LivesCounter::TimeText(left) : " ";
}

void GetLifeDlg::BuyLifeBtnClicked() {
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    // The check of counting_ keeps a second tap during the animation from charging again.
    if (counting_ || !wallet.CanBuyItemWithPrice(GeneralConfig::BuyFullLifeCost, CurrencyType::coins)) return;
    wallet.BuyItem(GeneralConfig::BuyFullLifeCost, CurrencyType::coins);
    EnergyManager::instance()->FillEnergy();
    UserDataManager::Instance()->Save();
    UserDataManager::Instance()->NoteFewCoins();
    Start(CountUp());
}

/// The hearts come one by one.
engine::Routine GetLifeDlg::CountUp() {
    DialogManagerTemp::Instance()->MaskAllDlg();
    counting_ = true;
    timeContent->text = " ";
    for (int lives = 1; lives <= GeneralConfig::LifeTotal; ++lives) {
        co_await engine::Seconds(1.0f / 7);
        HeartNum->text = std::to_string(lives);
        // Hearts come every 0.14 s but one bounce takes 0.26 s, so the last one is still running
        // and has to be stopped first.
        Tween::KillAll(HeartNum);
        Tween::Sequence()
            .Append(Tween::Scale(HeartNum, 1.3f).Over(0.13f))
            .Append(Tween::Scale(HeartNum, 1).Over(0.13f));
    }
    // Cleared before ShowDetail, which replaces the counted number with the real one and lets
    // Update go on from there.
    counting_ = false;
    ShowDetail();
    co_await engine::Seconds(0.3f);
    DialogManagerTemp::Instance()->CancelMaskAllDlg();
    Close(true);
}

// --- the others ---

void GetRewardDlg::Show(const PanelData& obj) {
    BaseDialog::Show(obj);
    const BoosterOffer* offer = BoosterOffer::Find(obj.Get(DropType::None));
    // A drop without an offer gives nothing, though the dialog is already open. With one, the gift
    // is given on showing, not on closing.
    if (!offer) return;
    Drop->sprite = offer->Picture();
    info->SetKeyString(offer->reward);
    offer->Give(GeneralConfig::ItemUnlockSendNumber[offer->gift]);
    UserDataManager::Instance()->Save();
}

void TapDialog::Update() {
    if (isCanClose && isOpenning && engine::Input::IsReleased()) BtnCloseClicked();
}

void QuitGameDlg::QuitBtnClick() {
    Close(true);
    engine::Application::Current().services->device->GoHome();
}

}  // namespace Match3Core
