#include "game/framework/ui/common/FollowUsPopup.h"

#include "engine/core/Tween.h"
#include "engine/core/World.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/Links.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/settings/SaveManager.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(FollowUsPopup)

namespace {

constexpr const char* taken = "IsFacebookFollow";
constexpr int reward = 250;

}  // namespace

void FollowUsPopup::Open(const PanelData&) {
    currency->GetObject().Parent()->SetActive(false);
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
    constexpr int coins = 10;
    co_await Seconds(0.3f);
    currency->text = std::to_string(before);
    currency->GetObject().Parent()->SetActive(true);
    for (int i = 1; i <= coins; ++i) {
        const Ref<Object> flying = Clone(coin, &GetObject());
        flying->SetPosition(coin->Position());
        Tween::Jump(flying, coinsTarget->Position(), 120)
            .Over(0.6f)
            .OnComplete([this, flying, count = before + (after - before) * i / coins] {
                Destroy(flying);
                QzSoundSystem::Play(SFXType::RecieveCoin);
                currency->text = std::to_string(count);
            });
        co_await Seconds(0.06f);
    }
    co_await Seconds(1);
    currency->GetObject().Parent()->SetActive(false);
}
