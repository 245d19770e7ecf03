/*
 * Runs the windows that open over a board: offers of powerups and boosters, and the question
 * whether to leave the stage. Each Show fills its window and ends in Open(), and the button
 * callbacks put it away with Close(). The two shops differ in the Offer that they build;
 * BuyDialog::Show keeps it in offer_ until the player presses a button. After payment the offer's
 * own give function hands out the goods, so BuyDialog needs to know nothing about inventories.
 */
#include "game/match3_classic/screen/StageDialogs.h"

#include "engine/Engine.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/AnimationUtility.h"
#include "game/framework/ui/UIManager.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/GoalsPanel.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(BuyPowerupDialog)
REGISTER(BuyBoosterDialog)
REGISTER(ExitGameConfirmDialog)

void StageDialog::Open() {
    SetActive(true);
    AnimationUtility::PopupInWithScale(rect);
    QzSoundSystem::Play(SFXType::FlyIn);
    if (const auto screen = GameScreen::Instance()) screen->DoEndHide();
}

void StageDialog::Close() {
    SetActive(false);
    if (const auto screen = GameScreen::Instance()) screen->DoEndShow();
}

void BuyDialog::Show(Offer offer) {
    offer_ = std::move(offer);
    titleLabel->SetKey(offer_.name);
    descriptionLabel->SetKey(offer_.description);
    quantityLabel->text = fmt::format("x{}", offer_.quantity);
    priceLabel->text = std::to_string(offer_.price.cost);
    picture->sprite = Assets::Get<Sprite>(offer_.picture);
    Open();
}

void BuyDialog::ButtonCallback_OnPressed() {
    const auto record = [](const std::string& event) {
        if (!event.empty()) ProductAnalyticsTrack::IndependentEventRecord(event);
    };
    // The attempt is recorded before the wallet is asked, so it counts also when the player cannot
    // pay.
    record(offer_.triedEvent);
    Close();
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    // Too little money leads to the shop instead. The dialog is closed by then, nothing is charged
    // or given, and boughtEvent is not recorded.
    if (!wallet.CanBuyItemWithPrice(offer_.price)) return GameModule::UI->OpenPanel(UIType::IAPShopPanel);
    wallet.BuyItem(offer_.price);
    offer_.give();
    QzSoundSystem::Play(SFXType::ButtonPress);
    record(offer_.boughtEvent);
}

void BuyDialog::ButtonCallback_OnHide() {
    QzSoundSystem::Play(SFXType::CancelPress);
    Close();
}

void BuyPowerupDialog::Show(const PowerupsDB::PowerupDefinition& powerup) {
    // Both tables are indexed by the number of powerup.type, so they must keep the order of that
    // enum. With four entries the number has to lie between 0 and 3.
    static constexpr const char *tried[] = {"10playhabuy11", "22playchbuy11", "37playspbuy11", "45playdibuy11"},
                                *bought[] = {"10habuyture11", "22chbuyture11", "37spbuyture11", "45dibuyture11"};
    // The give function copies type and count, because it runs at a later button press, when the
    // powerup reference may no longer be valid.
    BuyDialog::Show({powerup.name, powerup.description, powerup.picture, powerup.buyQuanitty, powerup.buyPrice,
                     tried[int(powerup.type)], bought[int(powerup.type)],
                     [type = powerup.type, count = powerup.buyQuanitty] {
                         PlayerInventory::instance()->Add(type, count);
                         GameScreen::Instance()->powerupsPanel->Refresh();
                     }});
}

const BoostersDB& BoostersDB::instance() { return *ConfigAsset<BoostersDB>("BoostersDB"); }

const BoostersDB::BoosterDefinition* BoostersDB::GetBoosterDefinition(BoosterType type) const {
    const auto found =
        std::find_if(boosters.begin(), boosters.end(), [&](const auto& one) { return one.type == type; });
    // Null when no entry has this type; among duplicates the first one counts. The pointer leads
    // into the asset's own vector.
    return found == boosters.end() ? nullptr : &*found;
}

void BuyBoosterDialog::Show(const BoostersDB::BoosterDefinition& booster, std::function<void()> onBought) {
    static const std::map<BoosterType, std::string> signs{{BoosterType::VerticalRocketBooster, "ro"},
                                                          {BoosterType::DiscoBooster, "di"},
                                                          {BoosterType::BombBooster, "bo"}};
    const auto sign = signs.find(booster.type);
    // Only the types in signs are recorded, and only with more than 10 passed stages. Otherwise
    // both names are empty and the purchase goes unrecorded. DiscoBooster, for example, gives
    // "10playdibuy1" and "10dibuyture1".
    const bool isRecorded = sign != signs.end() && Match3StagesDB::instance()->passedStages() > 10;
    BuyDialog::Show({booster.name, booster.description, booster.picture, booster.buyQuantity, booster.buyPrice,
                     isRecorded ? "10play" + sign->second + "buy1" : "",
                     isRecorded ? "10" + sign->second + "buyture1" : "",
                     [type = booster.type, count = booster.buyQuantity, onBought = std::move(onBought)] {
                         PlayerInventory::instance()->Add(type, count);
                         onBought();
                     }});
}

void ExitGameConfirmDialog::Show(std::function<void(bool)> onCompleteCallback) {
    onCompleteCallback_ = std::move(onCompleteCallback);
    GoalsPanelGoal::List(goalRows_, goals, GameScreen::Instance()->stageState.goals.GetActiveGoals());
    Open();
}

void ExitGameConfirmDialog::ButtonCallback_OnExit() {
    QzSoundSystem::Play(SFXType::CancelPress);
    Close();
    onCompleteCallback_(false);
}

void ExitGameConfirmDialog::ButtonCallback_OnQuit() {
    Close();
    // The streak is reset before the callback runs, so whoever hears of the leaving already finds
    // it ended. ButtonCallback_OnExit leaves it alone.
    if (auto* streak = Single<Match3Core::GlobalVariables>()->winStreak) streak->Reset();
    onCompleteCallback_(true);
}

}  // namespace QzMatch3
