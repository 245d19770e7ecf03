/*
 * Plays out a won stage in two parts. WinAnimation turns the moves that are left into powerups and
 * sets off those on the board until it is settled without any. WinScreen then presents the
 * winnings it is given: Show resets its state, and a tap or a rewarded video leads to the same
 * single flight into the counters, which closes the screen and calls onComplete. The video
 * multiplies the stored winnings before that flight, so the counters end on the larger sums.
 */
#include "game/match3_classic/screen/WinShow.h"

#include "engine/Engine.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/match3_classic/actions/PlacePowerupAction.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(WinScreen)

int WinScreen::AdsRatio() { return ABTestConfig::AdsConfigV26 == 3 || ABTestConfig::AdsConfigV25 > 2 ? 3 : 2; }

// Clears the tap and the ratio, so one screen can be shown again. The counters start at the
// balances from before the win; FlyToCounters raises them later.
void WinScreen::Show(InitArguments arguments) {
    arguments_ = std::move(arguments);
    isTapped_ = false;
    ratio_ = 1;
    coinsLabel->text = std::to_string(arguments_.coinsWon);
    tDiamonds->text = std::to_string(arguments_.diamonds);
    adsRatioText->text = fmt::format("x{}", AdsRatio());
    QzUtil::ChangeText(coinDisplay, arguments_.previousCoins);
    QzUtil::ChangeText(starDisplay, arguments_.previousStars);
    QzUtil::SetActive(coins, arguments_.coinsWon > 0);
    QzUtil::SetActive(star, arguments_.diamonds > 0);
    QzUtil::Show(goAd);
    SetActive(true);
    QzSoundSystem::Play(SFXType::WinScreenStart);
    ProductAnalyticsTrack::IndependentEventRecord("levelwin1");
}

void WinScreen::ButtonCallback_OnTap() {
    // Only the first call after a Show gets through, so the flight and onComplete happen once,
    // whether a tap or the video came first.
    if (std::exchange(isTapped_, true)) return;
    QzUtil::Hide(goAd);
    Start(FlyToCounters());
}

void WinScreen::ButtonCallback_OnADX3() {
    if (ratio_ > 1 || isTapped_) return;
    ProductAnalyticsTrack::IndependentEventRecord("levelwinfree1");
    GameModule::Ads->ShowReward(AdsRewardType::Win, [self = Ref<WinScreen>(this)] {
        // The reward comes later, when the screen may be gone or the tap already made, so both are
        // checked again.
        if (!self || self->isTapped_) return;
        const int more = AdsRatio() - 1;
        self->ratio_ = AdsRatio();
        InitArguments& won = self->arguments_;
        WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
        // Pays only the surplus, and must do so before the winnings are multiplied below. With a
        // ratio of 3 and 40 coins won, 80 are added here and the label then shows 120.
        wallet.AddCurrency(CurrencyType::coins, more * won.coinsWon);
        wallet.AddCurrency(CurrencyType::diamonds, more * won.diamonds);
        won.coinsWon *= AdsRatio();
        won.diamonds *= AdsRatio();
        QzUtil::ChangeText(self->coinsLabel, won.coinsWon);
        QzUtil::ChangeText(self->tDiamonds, won.diamonds);
        self->ButtonCallback_OnTap();
    });
}

Routine WinScreen::FlyToCounters() {
    const auto fly = [](const Ref<Object>& what, const Ref<Label>& counter) {
        return Tween::Sequence()
            .Append(Tween::Move(what, counter->GetObject().Position()).Over(0.6f).Ease(Ease::InOutQuad))
            .Join(Tween::Scale(what, 0.5f).Over(0.6f));
    };
    const auto fliesFrom = [&](const Ref<Object>& place) {
        const Ref<Object> one = Clone(flyingCoin, &GetObject());
        one->SetPosition(place->Position());
        one->SetActive(true);
        return one;
    };
    if (arguments_.diamonds > 0) {
        co_await fly(star, starDisplay);
        QzSoundSystem::Play(SFXType::RecieveStar);
        QzUtil::Hide(star);
        QzUtil::ChangeText(starDisplay, arguments_.previousStars + arguments_.diamonds);
    }
    // Five coins fly whatever the sum, or none if nothing was won. They are not awaited, so they
    // overlap, 0.1 seconds apart.
    for (int i = 0; i < 5 && arguments_.coinsWon > 0; ++i) {
        const Ref<Object> coin = fliesFrom(coins);
        fly(coin, coinDisplay).OnComplete([coin] {
            QzSoundSystem::Play(SFXType::RecieveCoin);
            Destroy(coin);
        });
        co_await Seconds(0.1f);
    }
    // The last coin starts 0.4 seconds after the first and lands at 1.0; this wait ends at 1.1, so
    // the counter changes once all have landed.
    co_await Seconds(0.6f);
    QzUtil::ChangeText(coinDisplay, arguments_.previousCoins + arguments_.coinsWon);
    co_await Seconds(0.5f);
    SetActive(false);
    QzUtil::Call(arguments_.onComplete);
}

Routine WinAnimation::Play(GameScreen& screen, Ref<Match3Game> game, std::function<bool()> isSkipped) {
    Match3Board& board = *game->board;
    board.isUpdateSuspended = false;
    // The board moves again, but takes no input and cannot end the stage a second time while the
    // powerups go off.
    board.isInteractionSuspended = board.ignoreEndConditions = true;
    for (Slot* slot : board.sortedSlotsUpdateList)
        if (Chip* chip = slot->chip(); chip && chip->isPowerup()) chip->carriesCoins = CoinsPerChipType(chip->chipType);
    // Bomb stands here twice, so it is drawn twice as often as each other gift.
    constexpr ChipType gifts[] = {ChipType::HorizontalRocket, ChipType::VerticalRocket, ChipType::Bomb,
                                  ChipType::SeekingMissle, ChipType::Bomb};
    // The count is read once, so lowering additionalMoves below does not shorten the loop.
    for (int left = screen.stageState.MovesRemaining(); left > 0 && !isSkipped(); --left) {
        const ChipType gift = gifts[Random::Effects().Range(0, 5)];
        --board.additionalMoves;
        board.actionManager.Add<PlacePowerupAction>(
            *game, PlacePowerupAction::Parameters{.powerup = gift, .addCoins = CoinsPerChipType(gift)});
        co_await Seconds(0.1f);
    }
    while (!isSkipped()) {
        co_await Until([&] { return game->isBoardFullySettled() || isSkipped(); });
        std::vector<Slot*> powerups;
        for (Slot* slot : board.sortedSlotsUpdateList)
            if (slot->chip() && slot->chip()->isPowerup()) powerups.push_back(slot);
        if (powerups.empty()) break;
        Random::Effects().Shuffle(powerups);
        // At most five go off in a round, at 0 to 0.2 seconds' delay. The rest are looked up anew
        // once the board has settled, since the blasts may have changed what is there.
        powerups.resize(std::min<size_t>(powerups.size(), 5));
        for (size_t i = 0; i < powerups.size(); ++i) powerups[i]->OnDestroySlot({.activationDelay = 0.05f * float(i)});
        co_await NextFrame();
    }
    game->SuspendGame();
}

}  // namespace QzMatch3
