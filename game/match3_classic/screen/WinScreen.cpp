/*
 * Shows what a won stage has earned, lets the star and the coins fly to their displays, and hands
 * over to whatever comes next. Show sets the displays to the old amounts, and Init resets the
 * screen and starts DoPlainAnimation, which waits for a tap before anything flies. At the end
 * ShowGiftAndCoinEffect updates the caller's displays and runs the callbacks. The arguments are
 * shared through initArguments: routines and callbacks keep their own pointer to them, so they can
 * outlast a change of the screen. A rewarded video can raise the winnings meanwhile.
 */
#include "game/match3_classic/screen/WinScreen.h"

#include "game/framework/ads/AdsManager.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/garage/cars/CarLocation.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/StageScreens.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(WinScreenStar)
REGISTER(WinScreen)

namespace {
SettingsPart<WinScreen::Settings> tuning{&Match3Settings::winScreenSettings};
constexpr float kHintFadeTime = 0.5f;
}  // namespace

// Undoes what DoMoveTo leaves behind, a moved and turned picture and a scale of 0, so that the
// star can be used for the next win.
void WinScreenStar::Show() const {
    SetActive(true);
    GetObject().SetLocalScale(1);
    image->color.a = 1;
    image->GetObject().SetLocalPosition(Vec3(0));
    image->GetObject().SetLocalScale(1);
    image->GetObject().SetLocalAngles(Vec3(0));
}

Routine WinScreenStar::DoMoveTo(Ref<Object> target) {
    Object& picture = image->GetObject();
    // The target hangs elsewhere in the interface, so its position is brought into the space of
    // the picture's parent. Depth is set to 0.
    const Vec3 start = picture.LocalPosition(), end(Vec2(picture.Parent()->ToLocal(target->Position())), 0);
    const auto pose = [&picture, start, end](float part) {
        picture.SetLocalPosition(glm::mix(start, end, part));
        picture.SetLocalAngles({0, 0, part * tuning->starRotationAngle});
        picture.SetLocalScale(glm::mix(1.f, tuning->starEndScale, part));
    };
    co_await Tween::Value(0, 1, pose).Over(tuning->starTravelDuration).Ease(Ease::Linear).With(this);
    GetObject().SetLocalScale(0);  // it keeps its place in the row, or the coins would jump
    QzSoundSystem::Play(SFXType::RecieveStar);
}

// --- it opens ---

const WinScreen::Settings& WinScreen::settings() { return *tuning; }
// The variable exists only to make the assignment run at program start. A function is handed over
// instead of a number, so the limit is read when it is needed and not before the settings are
// there.
[[maybe_unused]] static const auto toldToFlights =
    WinScreenCoins::maxCoinsToAnimate = [] { return WinScreen::settings().maxCoinsToAnimate; };

int WinScreen::AdsRatio() { return ABTestConfig::IsReducedGame() || ABTestConfig::AdsConfigV25 > 2 ? 3 : 2; }

void WinScreen::Show(std::shared_ptr<InitArguments> arguments) {
    SetActive(true);
    QzUtil::Show(std::vector{starDisplay, coinDisplay});
    // The displays begin with the amounts before the win; the routine later sets them to the new
    // ones. This has to happen before the arguments are moved away into Init.
    starDisplay->Init(arguments->previousStars);
    coinDisplay->Init(arguments->previousCoins);
    Init(std::move(arguments));
    QzUtil::Show(listEndHideGo);
    ProductAnalyticsTrack::IndependentEventRecord("levelwin1");
}

void WinScreen::Init(std::shared_ptr<InitArguments> arguments) {
    // A routine left from an earlier showing must not go on with the new tap state.
    StopRoutines();
    initArguments = std::move(arguments);
    tapState = {};
    QzUtil::Hide(tapContainer);
    if (const Ref<Match3Game>& game = initArguments->game) {
        game->StartWinScreenBoardAnimation();
        if (game->gameScreen) game->gameScreen->HideVisibleObjects();
        game->SuspendGameSounds();
    }
    for (const Ref<CanvasGroup>& group : thingsTofadeAtEnd) QzUtil::SetAlpha(group, 1);
    star->Show();
    // Without diamonds there is no star, and DoPlainAnimation then skips its flight.
    star->SetActive(initArguments->diamonds > 0);
    coins->Init(initArguments->coinsWon(), CallersDisplay(CurrencyType::coins));
    QzUtil::ChangeText(tDiamonds, initArguments->diamonds);
    particles.DestroyCreatedObjects();
    // Started only after star, coins, particles and tap state are reset, because the routine works
    // with all of them.
    Start(DoPlainAnimation());

    QzUtil::Show(txtTapToHide);
    txtTapToHide->color.a = 0;
    Tween::Fade(txtTapToHide, 1).Over(kHintFadeTime);
    QzUtil::Show(goAd);
    // Stays hidden until ButtonCallback_OnTap shows it again.
    starDisplay->GetObject().Parent()->SetActive(false);
    QzUtil::ChangeText(adsRatioText, fmt::format("x{}", AdsRatio()));
}

Ref<CurrencyDisplay> WinScreen::CallersDisplay(CurrencyType type) const {
    return currencyPanel() ? currencyPanel()->DisplayForCurrency(type) : nullptr;
}

// --- it plays ---

Routine WinScreen::DoPlainAnimation() {
    const std::shared_ptr<InitArguments> won = initArguments;
    QzSoundSystem::Play(SFXType::WinScreenStart);
    QzUtil::Show(normalAnimationContainer);
    co_await Seconds(minTimeBeforeCanTap);
    co_await DoWaitForTap();

    if (star->IsActive()) {
        particles.CreateAndRunParticles("StarParticle", &star->GetObject());
        co_await star->DoMoveTo(starTarget);
    }
    starDisplay->DisplayCount(won->currentStars);
    // The limit concerns only the coins that fly, not the amount. With a limit of 30, a win of 120
    // sends 30 coins, while the display still ends at the full sum.
    const int count = int(std::min<int64_t>(won->coinsWon(), settings().maxCoinsToAnimate));
    co_await coins->DoMoveCoinsCoroutine(count, coinTarget, won->previousCoins, won->currentCoins());
    coinDisplay->DisplayCount(won->currentCoins());

    // This may run after the routine has ended, so it holds a reference to the screen instead of
    // using the routine's own state.
    const auto handOver = [screen = Ref<WinScreen>(this)] {
        screen->ShowGiftAndCoinEffect();
        if (const auto& hall = CarLocation::Instance()) hall->ShowLight();
    };
    // In the flow the handing over travels with the data for the change from MatchGame to Main;
    // outside it, it is posted as a task.
    if (IsStageOfFlow())
        ProcedureManager::Flow().SetData(ProcedureData::ChangeScene,
                                         ChangeSceneData{SceneType::MatchGame, SceneType::Main, handOver});
    else
        Tasks::Post(handOver);
}

Routine WinScreen::DoWaitForTap() {
    // Also clears isTapped, so only a tap from now on lets the routine continue.
    tapState = {.isWaitingForTap = true};
    QzUtil::Show(tapContainer);
    co_await Until([&] { return tapState.isTapped; });
}

void WinScreen::ShowGiftAndCoinEffect() {
    // Keeps the arguments alive while the callbacks run, even if one of them gives the screen new
    // ones.
    const std::shared_ptr<InitArguments> won = initArguments;
    QzUtil::Call(won->onMiddle);
    QzUtil::Hide(std::vector{starDisplay, coinDisplay});
    if (const auto stars = CallersDisplay(CurrencyType::diamonds)) stars->DisplayCount(won->currentStars);
    if (const auto purse = CallersDisplay(CurrencyType::coins)) purse->DisplayCount(won->currentCoins());
    if (IsAlive()) Hide();
    // Lets go of the board before onComplete, which therefore finds no game in the arguments.
    won->game = nullptr;
    QzUtil::Call(won->onComplete);
}

// --- the player ---

void WinScreen::ButtonCallback_OnTap() {
    starDisplay->GetObject().Parent()->SetActive(true);
    // The exchange gives back the old value, so the first awaited tap passes and each later one
    // returns. One win thus leads to one interstitial at most from here.
    if (!tapState.isWaitingForTap || std::exchange(tapState.isTapped, true)) return;
    QzUtil::Hide(listEndHideGo);
    GameModule::Ads->ShowInterstitial();
}

/// The video pays whenever it ends, also after the screen has closed.
void WinScreen::ButtonCallback_OnADX3() {
    // An equal ratio means that the video has already paid for this win.
    if (initArguments->ratio == AdsRatio()) return;
    ProductAnalyticsTrack::IndependentEventRecord("levelwinfree1");
    const auto pay = [screen = Ref<WinScreen>(this), won = initArguments] {
        // Only the difference is paid, as the plain win is already counted. Going from ratio 1 to
        // 3 with 1 diamond adds 2 more, and currentStars grows by 2. If the callback came twice,
        // the second would find a difference of 0.
        const int more = AdsRatio() - won->ratio;
        WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
        wallet.AddCurrency(CurrencyType::coins, int(more * won->coinsWon()));
        wallet.AddCurrency(CurrencyType::diamonds, more * won->diamonds);
        won->ratio = AdsRatio();
        won->currentStars += more * won->diamonds;
        // The payment is done by now; only the display depends on the screen. It may be gone,
        // closed or showing another win, which the comparison of the arguments detects.
        if (screen && screen->IsActive() && screen->initArguments == won) screen->ShowMultiplied();
    };
    GameModule::Ads->ShowReward(AdsRewardType::Win, pay, true);
}

void WinScreen::ShowMultiplied() {
    QzUtil::Hide(goAd);
    QzUtil::ChangeText(tDiamonds, initArguments->diamonds * initArguments->ratio);
    coins->RefreshWonCoins(initArguments->coinsWon());
    // Counts as the tap that the routine waits for, so the raised winnings start to fly without
    // another touch.
    ButtonCallback_OnTap();
}

}  // namespace QzMatch3
