#include "game/framework/ui/common/FollowUsPopup.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/ui/Links.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/settings/SaveManager.h"

using namespace engine;

REGISTER(FollowUsPopup)

namespace {

constexpr const char* taken = "IsFacebookFollow";
constexpr int reward = 250;

}  // namespace

void FollowUsPopup::OnInit(const PanelData& userData) {
    CommonPopupPanelBase::OnInit(userData);
    facebookBtn->onClick.Add(this, &FollowUsPopup::Follow);
}

void FollowUsPopup::Open(const PanelData&) {
    currency->SetActive(false);
    coins->Init(0, currency);  // whoever closed it in their flight left them where they were
    Refresh();
}

void FollowUsPopup::Refresh() {
    const bool isTaken = GameModule::SaveManager->GetBool(taken);
    facebookReward->SetActive(!isTaken);
    facebookCompleted->SetActive(isTaken);
}

void FollowUsPopup::Follow() {
    Links::OpenSocialPage();
    if (GameModule::SaveManager->GetBool(taken)) return;
    GameModule::SaveManager->SetBool(taken, true);
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    const int64_t before = wallet.CurrencyCount(CurrencyType::coins);
    wallet.AddCurrency(CurrencyType::coins, reward);
    Start(FlyCoins(before, wallet.CurrencyCount(CurrencyType::coins)));
    Refresh();
}

Routine FollowUsPopup::FlyCoins(int64_t before, int64_t after) {
    co_await Seconds(0.3f);
    currency->SetActive(true);
    coins->Init(after - before, currency);
    const int count = std::min(reward, WinScreenCoins::maxCoinsToAnimate());
    co_await coins->DoMoveCoinsCoroutine(count, coinsTarget, before, after);
    co_await Seconds(0.4f);
    currency->SetActive(false);
}
