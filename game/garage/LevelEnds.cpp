// Unused: the game's levels end in game/Match3Core/ui/SettleManager.cpp, its season battles in their
// SeasonMatchListener. What is here is for callers that go past those.
#include "game/framework/analytics/AttributionTrack.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/RoadToLevels.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/WinScreen.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/ui/Match3Entry.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/shared/currency/CurrencyPanel.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/store/gifts/GiftBoxScreen.h"
#include "game/store/gifts/GiftsDefinitionDB.h"

using namespace engine;
using Match3Core::Match3GameFinishInfo;
using QzMatch3::NavigationManager;

namespace {

struct Listener : QzMatch3::Match3GameListener {
    Ref<RoadToLevels> road;
    void OnGameStarted(const QzMatch3::GameStartedParams& started) override { road->OnGameStarted(started); }
    void OnGameComplete(const QzMatch3::GameCompleteParams& complete) override { road->OnGameComplete(complete); }
};

void GiveLifeBack() { EnergyManager::instance()->AddLifeIfNotFreeEnergy(); }

void Announce(RoadToLevels& road, bool isWin) {
    if (isWin)
        GameModule::Event->FireNow(Match3GameSuccessEvent::Create());
    else
        GameModule::Event->FireNow(Match3GameFailedEvent::Create());
    road.OnLevelSettled(isWin);
}

void ClearStageAway() {
    if (const auto stage = QzMatch3::GameScreen::Instance()) stage->DestroyCreatedGameObjects();
}

}  // namespace

// --- levels of the main board ---

void RoadToLevels::OnMatch3Finish(const Match3GameFinishInfo& gameFinishInfo) {
    if (Single<Match3Core::TestConfig>()->isAutoMatch) return OnMatch3End(gameFinishInfo);
    RestoreCameraSize();
    SetActive(true);
    if (!gameFinishInfo.isWin) Home().ShowLights(true);
    ProcedureManager::Flow().SetData(ProcedureData::ChangeScene,
                                     ChangeSceneData{SceneType::MatchGame, SceneType::Main, [this, gameFinishInfo] {
                                                         Home().ShowLights(true);
                                                         QzSoundSystem::Play(MusicType::MainMenuMusic);
                                                         OnMatch3End(gameFinishInfo);
                                                     }});
    if (gameFinishInfo.isWin) Match3Core::UserDataManager::Instance()->Save();
}

void RoadToLevels::OnMatch3End(const Match3GameFinishInfo& gameFinishInfo) {
    Match3Core::Match3Entry::Instance()->ingame = false;
    if (!gameFinishInfo.isWin) QzSoundSystem::Play(MusicType::MainMenuMusic);
    if (gameFinishInfo.isWin || !gameFinishInfo.haveOperation) GiveLifeBack();
    Announce(*this, gameFinishInfo.isWin);
    if (!gameFinishInfo.isWin) return;

    Match3StagesDB::Stage::CheckUnlock();
    if (gameFinishInfo.passedLevel == 5) AttributionTrack::TrackLevel5();
    if (gameFinishInfo.passedLevel == 14) AttributionTrack::TrackLevel15();
    if (gameFinishInfo.passedLevel == 29) AttributionTrack::TrackLevel30();
    ProductAnalyticsTrack::ProgressComplete(gameFinishInfo.passedLevel);
    AttributionTrack::Track("StageWon");
}

// --- stages of the classic board ---

std::shared_ptr<QzMatch3::Match3GameListener> RoadToLevels::AsListener() {
    const auto listener = std::make_shared<Listener>();
    listener->road = this;
    return listener;
}

void RoadToLevels::OnGameStarted(const QzMatch3::GameStartedParams& startedParams) {
    EnergyManager::instance()->SpendLifeIfNotFreeEnergy();
    PlayerInventory& inventory = *PlayerInventory::instance();
    for (const BoosterConfig& booster : startedParams.game->initParams.activeBoosters) {
        inventory.SetOwned(booster.boosterType, inventory.OwnedCount(booster.boosterType) - 1);
        inventory.SetUsedCount(booster.boosterType, inventory.UsedCount(booster.boosterType) + 1);
    }
}

void RoadToLevels::OnGameComplete(const QzMatch3::GameCompleteParams& completeParams) {
    const QzMatch3::Match3GameParams& params = completeParams.game->initParams;
    const bool wasPassed = params.stage && params.stage->isPassed(),
               hasPlayed = completeParams.game->hasPlayedAnyMoves();
    if (params.stage) params.stage->OnGameComplete(completeParams.isWin, hasPlayed, params.levelIndex);
    if (completeParams.isWin) {
        OnStageWon(completeParams, wasPassed);
    } else {
        QzSoundSystem::Play(MusicType::MainMenuMusic);
        if (!hasPlayed) GiveLifeBack();
        NavigationManager::instance()->Pop(true);
        ClearStageAway();
        if (hasPlayed) Tasks::Run(DelayPregameDialogShow());
    }
    Announce(*this, completeParams.isWin);
}

Routine RoadToLevels::DelayPregameDialogShow() {
    co_await Until([this] { return Home().isRoomLoaded(); });
    ShowPregameDialog();
}

void RoadToLevels::OnStageWon(const QzMatch3::GameCompleteParams& completeParams, bool wasPassed) {
    const Match3StagesDB::Stage* stage = completeParams.game->initParams.stage;
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    const int factor = PlayerInventory::instance()->HasTimedDoubleReward() ? 2 : 1;
    const int stars = stage && !wasPassed ? 20 * int(stage->difficulty) + 90 : 0;
    const auto win = std::make_shared<QzMatch3::WinScreen::InitArguments>(QzMatch3::WinScreen::InitArguments{
        .baseStageWonCoins = Match3StagesDB::instance()->BaseStageWonCoins() * factor,
        .previousCoins = wallet.CurrencyCount(CurrencyType::coins),
        .previousStars = wallet.CurrencyCount(CurrencyType::diamonds),
        .currentStars = wallet.CurrencyCount(CurrencyType::diamonds) + stars,
        .onMiddle = Delegate<>(this, &RoadToLevels::OnWinScreenAnimationMiddle),
        .game = completeParams.game,
        .currencyPanel = Home().currencyPanel,
        .diamonds = stars});
    completeParams.game->StartWinAnimation(win, [win] {
        ProcedureManager::Flow().SetData(ProcedureData::Win, WinData{[win] {
                                             QzPlayerSettings::instance()->walletManager.AddCurrency(
                                                 CurrencyType::coins, int(win->coinsWon()));
                                             FindFirst<QzMatch3::WinScreen>(true)->Show(win);
                                             QzSoundSystem::Play(MusicType::MainMenuMusic);
                                         }});
    });

    wonCoinsCount = stage ? stage->coinsCount : 0;
    wallet.AddCurrency(CurrencyType::diamonds, win->diamonds);
    GiveLifeBack();
    if (Match3StagesDB::instance()->passedStages() > GameModule::BattlePassManager->UnlockLevel())
        GameModule::Event->Fire(BattlePassGetKeyEventArgs::Create(factor));
}

void RoadToLevels::OnWinScreenAnimationMiddle() {
    ClearStageAway();
    const auto* gift = GiftsDefinitionDB::instance()->currentGift();
    const bool hasGift = gift && ABTestConfig::IsReducedGame() && gift->isAvailableToCollect();
    NavigationManager::instance()->Pop(!hasGift);
    if (!hasGift) return OnCoinsGiven();
    gift->ClaimGifts();
    NavigationManager::instance()->GetObject<GiftBoxScreen>()->Show({.giftsDefinition = gift->gifts});
}

void RoadToLevels::OnCoinsGiven() { Home().currencyPanel->SetLabels(); }
