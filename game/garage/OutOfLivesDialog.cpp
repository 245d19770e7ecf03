#include "game/garage/OutOfLivesDialog.h"

#include "engine/input/Input.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/postprocess/PostProcessingManager.h"
#include "game/framework/ui/AnimationUtility.h"
#include "game/framework/ui/UIManager.h"
#include "game/Match3Core/ui/Counters.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(OutOfLivesDialog)

using namespace engine;

void OutOfLivesDialog::Show(const LivesPriceConfig::PriceConfig& price, std::function<void()> onLives) {
    if (GetObject().IsActiveSelf()) return;
    priceConfig = price;
    onLives_ = std::move(onLives);
    livesAtFirst_ = EnergyManager::instance()->ownedPlayCoins();
    PostProcessingManager::ShowBlurredBack();
    QzSoundSystem::Play(SFXType::FlyIn);
    SetActive(true);
    AnimationUtility::PopupInWithScale(rect);
    Refresh();
}

void OutOfLivesDialog::Hide() {
    if (!GetObject().IsActiveSelf()) return;
    PostProcessingManager::HideBlurredBack();
    QzSoundSystem::Play(SFXType::CancelPress);
    SetActive(false);
}

SingleCurrencyPrice OutOfLivesDialog::Price() const {
    return priceConfig.GetPriceForLives(EnergyControlConfig::instance()->totalCoin -
                                        EnergyManager::instance()->ownedPlayCoins());
}

void OutOfLivesDialog::Refresh() {
    EnergyManager& lives = *EnergyManager::instance();
    livesCountLabel->text = std::to_string(lives.ownedPlayCoins());
    timeCountLabel->text = Match3Core::LivesCounter::TimeText(int64_t(std::ceil(lives.secToNextCoin())));
    priceLabel->text = Match3Core::WalletCounter::Text(Price().cost);
    coinsLabel->text =
        Match3Core::WalletCounter::Text(QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::coins));
}

void OutOfLivesDialog::Update() {
    if (Input::KeyPressed("back") && !GameModule::UI->HasTakenBackKey()) return Hide();
    Refresh();
    const int lives = EnergyManager::instance()->ownedPlayCoins();
    const bool canPlay =
        (lives > livesAtFirst_ && EnergyManager::instance()->isFullLives()) || (livesAtFirst_ == 0 && lives > 0);
    if (!canPlay) return;
    const auto then = std::exchange(onLives_, {});
    Hide();
    if (then) then();
}

void OutOfLivesDialog::ButtonCallback_RefillLives() {
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    if (EnergyManager::instance()->isFullLives()) return Hide();
    if (!wallet.CanBuyItemWithPrice(Price())) return GameModule::UI->OpenPanel(UIType::IAPShopPanel);
    wallet.BuyItem(Price());
    EnergyManager::instance()->FillEnergy();
}

void OutOfLivesDialog::ButtonCallback_RefillLivesAd() {
    if (EnergyManager::instance()->isFullLives()) return Hide();
    ProductAnalyticsTrack::IndependentEventRecord("staminafree1");
    GameModule::Ads->ShowReward(AdsRewardType::Lives, [] { EnergyManager::instance()->FillEnergy(); });
}
