#include "game/match3_classic/screen/OutOfMovesDialog.h"

#include "engine/Engine.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/GoalsPanel.h"
#include "game/match3_classic/views/ClassicLooks.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/quests/QuestManager.h"
#include "game/shared/format/DateUtility.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(OutOfMovesDialog)
REGISTER(OutMovesPanel)

namespace {
/// Groups of players get the whole offer for a video; the others two moves.
bool IsWholeOfferFree() { return ABTestConfig::AdsConfigV26 == 3 || ABTestConfig::AdsConfigV25 > 1; }
}  // namespace

const BuyMovesPricesConfig::OfferConfig& OutOfMovesDialog::Offer() const {
    return BuyMovesPricesConfig::instance().GetOffer(GameScreen::Instance()->stageState.timesBoughtMoves());
}

void OutOfMovesDialog::Show() {
    QzUtil::Hide(failTipsDialog);
    Init();
    Open();
    ProductAnalyticsTrack::IndependentEventRecord("leveldead1");
}

void OutOfMovesDialog::Init() {
    const auto& offer = Offer();
    buttonLabel->text = std::to_string(offer.price.cost);
    movesCounterLabel->text = fmt::format("+{}", offer.movesCount);
    GoalsPanelGoal::List(goalRows_, goals, GameScreen::Instance()->stageState.goals.GetActiveGoals());

    powerupRows_.Reset(powerups->Children().front());
    for (const auto& powerup : offer.powerups) {
        const Ref<Object> row = powerupRows_.Next();
        row->Find("Picture")->Get<Image>()->sprite = ClassicLooks::Get().PictureOf({powerup.powerupType});
        row->Find("Count")->Get<Label>()->text = fmt::format("+{}", powerup.count);
    }
    Update();
}

void OutOfMovesDialog::Update() {
    QzUtil::ChangeText(coinsLabel, QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::coins));
    const bool hasVideo = AddMovesCtrl::AdsRetryCount() > 0;
    adsBtn->interactable = hasVideo;
    const std::string free = Label::Translator() ? Label::Translator()("Free") : "Free";
    const int most = ABTestConfig::AddMovesFreeCont;
    QzUtil::ChangeText(adsremainingCount, ABTestConfig::AdsConfigV25 > 1 || most < 2
                                              ? free
                                              : fmt::format("{}  {}/{}", free, AddMovesCtrl::AdsRetryCount(), most));
    QzUtil::SetActive(countdownText, !hasVideo);
    const int64_t half = Clock::day / 2;  // videos come back at noon and at midnight
    if (!hasVideo)
        QzUtil::ChangeText(countdownText,
                           DateUtility::FormatTimeToHour(float((half - Clock::Now() % half) / Clock::second)));
}

void OutOfMovesDialog::OnBuyClicked() {
    GameScreen& screen = *GameScreen::Instance();
    const auto offer = Offer();
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    QzSoundSystem::Play(SFXType::ButtonPress);
    if (!wallet.CanBuyItemWithPrice(offer.price)) return GameModule::UI->OpenPanel(UIType::IAPShopPanel);
    if (!screen.stageState.currentGameProgress()->addMoves.CanCoinAddMoves()) return;
    wallet.BuyItem(offer.price);
    ProductAnalyticsTrack::IndependentEventRecord("CoinStep");
    screen.ContinueGameAfterOffer(offer);
    Close();
}

/// The video is counted when it has been watched.
void OutOfMovesDialog::OnAdClicked() {
    if (AddMovesCtrl::AdsRetryCount() < 1) return;
    ProductAnalyticsTrack::IndependentEventRecord("levedeadfree1");
    GameModule::Ads->ShowReward(AdsRewardType::Moves, [self = Ref<OutOfMovesDialog>(this)] {
        if (!self || !self->GetObject().IsActiveSelf()) return;
        GameScreen& screen = *GameScreen::Instance();
        const auto offer = self->Offer();
        if (!screen.stageState.currentGameProgress()->addMoves.CanAdsAddMove()) return;
        if (IsWholeOfferFree())
            screen.ContinueGameAfterOffer(offer);
        else
            screen.ContinueGameAfterAddMoves(2);
        self->Close();
    });
}

/// Shows what giving up costs; false when that is nothing.
bool OutOfMovesDialog::ShowLosses() {
    const auto* streak = Single<Match3Core::GlobalVariables>()->winStreak;
    const bool hasStreak = streak && streak->IsUnlocked() && streak->Count() > 0,
               hasKey = GameModule::BattlePassManager->IsUnlock();
    auto& quests = GameModule::QuestManager;
    const int pieces = quests->IsUnlock() && quests->IsStart() && !quests->IsComplete()
                           ? quests->GetMatchQuestCount(GameScreen::Instance()->CurrentGame()->collectData.chipList)
                           : 0;
    if (!hasStreak && !hasKey && pieces < 1) return false;
    QzUtil::SetActive(keyGo, hasKey);
    QzUtil::SetActive(streakGo, hasStreak);
    QzUtil::SetActive(questItemImg, pieces > 0);
    if (pieces > 0) questItemImg->sprite = quests->GetQusetIcon();
    QzUtil::ChangeText(questCount, pieces);
    failTipsDialog->SetActive(true);
    return true;
}

void OutOfMovesDialog::OnNotBuyClicked() {
    QzSoundSystem::Play(SFXType::CancelPress);
    if (!failTipsDialog->IsActiveSelf() && ShowLosses()) return;
    Close();
    if (auto* streak = Single<Match3Core::GlobalVariables>()->winStreak) streak->Reset();
    ProductAnalyticsTrack::ProgressFail(Match3StagesDB::instance()->passedStages() + 1);
    GameModule::Ads->ShowInterstitial();
    GameScreen::Instance()->GiveUp();
}

void OutMovesPanel::Open(const PanelData& userData) {
    data_ = userData.Get<OutMovesRewardData>();
    itemNum->text = std::to_string(PlayerInventory::instance()->GetStepItemCount());
    QzSoundSystem::Play(SFXType::TipOpen);
}

void OutMovesPanel::OnContinue() {
    ClosePanel();
    QzUtil::Call(data_.callBack);
}

void OutMovesPanel::OnClickCloseBtn() {
    ClosePanel();
    QzUtil::Call(data_.notUseCallBack);
}

}  // namespace QzMatch3
