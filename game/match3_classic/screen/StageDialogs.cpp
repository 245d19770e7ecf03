#include "game/match3_classic/screen/StageDialogs.h"

#include "engine/Engine.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/AnimationUtility.h"
#include "game/framework/ui/UIManager.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/GoalsPanel.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(BuyPowerupDialog)
REGISTER(ExitGameConfirmDialog)

void StageDialog::Open() {
    SetActive(true);
    AnimationUtility::PopupInWithScale(rect);
    QzSoundSystem::Play(SFXType::FlyIn);
    GameScreen::Instance()->DoEndHide();
}

void StageDialog::Close() {
    SetActive(false);
    GameScreen::Instance()->DoEndShow();
}

void BuyPowerupDialog::Show(const PowerupsDB::PowerupDefinition& powerup) {
    powerup_ = &powerup;
    titleLabel->SetKey(powerup.name);
    descriptionLabel->SetKey(powerup.description);
    quantityLabel->text = fmt::format("x{}", powerup.buyQuanitty);
    priceLabel->text = std::to_string(powerup.buyPrice.cost);
    picture->sprite = Assets::Get<Sprite>(powerup.picture);
    Open();
}

void BuyPowerupDialog::ButtonCallback_OnPressed() {
    static constexpr const char *tried[] = {"10playhabuy11", "22playchbuy11", "37playspbuy11", "45playdibuy11"},
                                *bought[] = {"10habuyture11", "22chbuyture11", "37spbuyture11", "45dibuyture11"};
    ProductAnalyticsTrack::IndependentEventRecord(tried[int(powerup_->type)]);
    Close();
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    if (!wallet.CanBuyItemWithPrice(powerup_->buyPrice)) return GameModule::UI->OpenPanel(UIType::IAPShopPanel);
    PlayerInventory::instance()->Add(powerup_->type, powerup_->buyQuanitty);
    wallet.BuyItem(powerup_->buyPrice);
    QzSoundSystem::Play(SFXType::ButtonPress);
    ProductAnalyticsTrack::IndependentEventRecord(bought[int(powerup_->type)]);
    GameScreen::Instance()->powerupsPanel->Refresh();
}

void BuyPowerupDialog::ButtonCallback_OnHide() {
    QzSoundSystem::Play(SFXType::CancelPress);
    Close();
}

void ExitGameConfirmDialog::Show(std::function<void(bool)> onCompleteCallback) {
    onCompleteCallback_ = std::move(onCompleteCallback);
    GoalsPanelGoal::List(goals, GameScreen::Instance()->stageState.goals.GetActiveGoals());
    Open();
}

void ExitGameConfirmDialog::ButtonCallback_OnExit() {
    QzSoundSystem::Play(SFXType::CancelPress);
    Close();
    onCompleteCallback_(false);
}

void ExitGameConfirmDialog::ButtonCallback_OnQuit() {
    Close();
    if (auto* streak = Single<Match3Core::GlobalVariables>()->winStreak) streak->Reset();
    onCompleteCallback_(true);
}

}  // namespace QzMatch3
