#include "game/Match3Core/ui/dialogs/SmallDialogs.h"

#include "engine/core/Application.h"
#include "engine/input/Input.h"
#include "game/framework/ui/MaskPanel.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/ui/BoosterOffers.h"
#include "game/Match3Core/ui/Counters.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace Match3Core {

REGISTER(GetLifeDlg)
REGISTER(GetRewardDlg)
REGISTER(TapDialog)
REGISTER(LoadingDlg)
REGISTER(QuitGameDlg)

using engine::Tween;

// --- lives ---

void GetLifeDlg::Show(const PanelData& data) {
    BaseDialog::Show(data);
    ShowDetail();
}

void GetLifeDlg::ShowDetail() {
    EnergyManager& lives = *EnergyManager::instance();
    const bool unlimited = lives.isFreeEnergy();
    shownLives_ = lives.ownedPlayCoins();
    wuxian->SetActive(unlimited);
    HeartNum->SetActive(!unlimited);
    HeartNum->text = std::to_string(shownLives_);
    cost->text = WalletCounter::Text(GeneralConfig::BuyFullLifeCost);
    const bool none = !unlimited && shownLives_ < 1;
    buyLifeBtn->SetActive(none);
    upContent->SetActive(unlimited || !lives.isFullLives());
    upContent->SetKey(unlimited ? "GetLifeDlg_UnlimitedLives" : "GetLifeDlg_TimeToNextLife");
    downContent->SetKey(unlimited ? "GetLifeDlg_YouHaveUnlimitedLives"
                        : none    ? "GetLifeDlg_AskOrBuyLives"
                                  : "GetLifeDlg_YouHaveLives");
}

void GetLifeDlg::Update() {
    if (counting_) return;
    EnergyManager& lives = *EnergyManager::instance();
    if (lives.ownedPlayCoins() != shownLives_) ShowDetail();
    const int64_t left = lives.isFreeEnergy() ? lives.limitedEnergyTimespanLeft() / engine::Clock::second
                                              : int64_t(std::ceil(lives.secToNextCoin()));
    timeContent->text = left > 0 ? LivesCounter::TimeText(left) : "";
}

void GetLifeDlg::BuyLifeBtnClicked() {
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    if (counting_ || !wallet.CanBuyItemWithPrice(GeneralConfig::BuyFullLifeCost, CurrencyType::coins)) return;
    wallet.BuyItem(GeneralConfig::BuyFullLifeCost, CurrencyType::coins);
    EnergyManager::instance()->FillEnergy();
    UserDataManager::Instance()->Save();
    UserDataManager::Instance()->NoteFewCoins();
    Start(CountUp());
}

/// The hearts come one by one.
engine::Routine GetLifeDlg::CountUp() {
    const auto block = MaskPanel::Block();
    counting_ = true;
    timeContent->text = "";
    for (int lives = 1; lives <= GeneralConfig::LifeTotal; ++lives) {
        co_await engine::Seconds(1.0f / 7);
        HeartNum->text = std::to_string(lives);
        Tween::Sequence()
            .Append(Tween::Scale(HeartNum, 1.3f).Over(0.06f))
            .Append(Tween::Scale(HeartNum, 1).Over(0.06f));
    }
    counting_ = false;
    ShowDetail();
    co_await engine::Seconds(0.3f);
    Close();
}

// --- the others ---

void GetRewardDlg::Show(const PanelData& data) {
    BaseDialog::Show(data);
    const DropType type = data.Get(DropType::None);
    const BoosterOffer* offer = BoosterOffer::Find(type);
    if (!offer) return;
    Drop->sprite = engine::Assets::Get<engine::Sprite>(fmt::format("booster/{}", engine::NameOf(type)));
    info->SetKey(offer->reward);
    offer->Give(GeneralConfig::ItemUnlockSendNumber[0]);
    UserDataManager::Instance()->Save();
}

void TapDialog::Update() {
    if (isCanClose && isOpenning && engine::Input::IsReleased()) Close();
}

void QuitGameDlg::QuitBtnClick() {
    Close();
    engine::Application::Current().Quit();
}

}  // namespace Match3Core
