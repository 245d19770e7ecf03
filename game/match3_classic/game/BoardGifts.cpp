// What comes to a board from outside: boosters at its beginning, moves at its end.
#include <numeric>

#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/match3_classic/actions/PlacePowerupAction.h"
#include "game/match3_classic/screen/ForceTutorial.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/GoalsPanel.h"
#include "game/match3_classic/screen/PowerupsPanel.h"
#include "game/match3_classic/screen/RankedBoosters.h"
#include "game/match3_classic/screen/StageScreens.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/PlayerInventory.h"

namespace QzMatch3 {

using engine::Routine;

namespace {
// It is both how long the effect stays and how long PutBoosters holds its boosters back during a
// streak.
constexpr float kStreakShow = 2.25f;  // seconds that the flames of a win streak take

// Empty when no streak is unlocked or it brings no reward yet, so callers need no test of their
// own.
std::vector<BoosterConfig> StreakBoosters() {
    std::vector<BoosterConfig> boosters;
    if (const auto* streak = UnlockedStreak(); streak && streak->HasReward())
        for (int kind : streak->Boosters(streak->Count())) boosters.push_back({BoosterType(kind)});
    return boosters;
}

float Delay(int index) { return PlacePowerupAction::settings().delayBetweenPowerups * float(index); }
}  // namespace

// --- boosters ---

void Match3Game::PutBoosters(StartGameArguments arguments) {
    // The flag is raised on the first call, before the routine has put anything, so a second call
    // does nothing.
    if (!std::exchange(areBoostersPut_, true)) StartRoutine(PutBoostersAnim(arguments));
}

Routine Match3Game::PutBoostersAnim(StartGameArguments arguments) {
    // Boosters wait until no tutorial is up and the board is at rest.
    co_await engine::Until([&] {
        const bool isExplaining = gameScreen && gameScreen->forceTutorial && gameScreen->forceTutorial->IsActive();
        return !isExplaining && isBoardFullySettled();
    });
    const std::vector<BoosterConfig> ofStreak = StreakBoosters();
    if (!ofStreak.empty() && StreakCount() > 0) StartRoutine(DoStreakAnim());
    // One index runs through all three groups, so that they land in turn: after two of the streak
    // and one timed, the player's own begin at index 3.
    int index = PutBoosters(ofStreak, 0);
    if (arguments.putBoosters) {
        index = PutTimedBoosters(index);
        PutBoosters(initParams.activeBoosters, index);
    }
    // With boosters of the player's own the goals are not lit here; the last of that group calls
    // PutBoostersCallback when it is placed.
    if (!arguments.putBoosters || initParams.activeBoosters.empty()) HighlightAllGoals();
}

Routine Match3Game::DoStreakAnim() {
    if (gameScreen) gameScreen->ShowEngineEffect();
    Play(SFXType::Engine);
    co_await engine::Seconds(kStreakShow);
    if (gameScreen) gameScreen->HideEngineEffect();
}

void Match3Game::PutBooster(ChipType powerup, float initialDelay, bool isLast) {
    PlacePowerupAction::Parameters parameters{
        .powerup = powerup, .initialDelay = initialDelay, .internalAnimation = true};
    if (isLast) parameters.onComplete = [this] { PutBoostersCallback(); };
    board->actionManager.Add<PlacePowerupAction>(*this, std::move(parameters));
}

int Match3Game::PutBoosters(const std::vector<BoosterConfig>& activeBoosters, int startIndex) {
    const float wait = StreakCount() > 0 ? kStreakShow : 0;
    for (const BoosterConfig& booster : activeBoosters)
        PutBooster(booster.chipType(), Delay(startIndex++) + wait, &booster == &activeBoosters.back());
    return startIndex;
}

int Match3Game::PutTimedBoosters(int startIndex) {
    for (BoosterType type : engine::MembersOf<BoosterType>())
        if (PlayerInventory::instance()->HasTimedBooster(type))
            PutBooster(BoosterConfig::BoosterToChipType(type), Delay(startIndex++));
    return startIndex;
}

void Match3Game::PutWinBoosters() {
    // Only a gift that is announced on screen holds the boosters back; otherwise the first comes
    // at once.
    const bool isAnnounced = initParams.giftBoosterLevel > 0 && gameScreen && gameScreen->rankedBoostersStartAnimation;
    const float wait = isAnnounced ? gameScreen->rankedBoostersStartAnimation->boosterDelay : 0;
    const std::vector<BoosterConfig> boosters = StreakBoosters();
    for (size_t i = 0; i < boosters.size(); ++i)
        PutBooster(boosters[i].chipType(), Delay(int(i)) + wait, i + 1 == boosters.size());
}

// --- moves ---

void Match3Game::ContinueGameAfterAddMoves(int movesCount) {
    // The moves are added before the panel is refreshed, which would otherwise show the old count.
    board->additionalMoves += movesCount;
    board->isGameEnded = board->isInteractionSuspended = false;
    if (const auto panel = goalsPanel()) panel->UpdateMovesCount();
}

// Gives the moves first, then the powerups of the offer. It also keeps a copy of the offer, from
// which totalCoinsSpent adds up its sum.
void Match3Game::ContinueGameAfterOffer(const BuyMovesPricesConfig::OfferConfig& offer) {
    ContinueGameAfterAddMoves(offer.movesCount);
    moveOffersBought.push_back(offer);
    // Counts on across the kinds: two bombs and a rocket start at 0, 1 and 2 times
    // boosterPlaceDelay.
    int place = 0;
    for (const auto& powerup : offer.powerups)
        for (int i = 0; i < powerup.count; ++i)
            PutBooster(powerup.powerupType, settings().boosterPlaceDelay * float(place++));
    if (gameScreen && gameScreen->powerupsPanel) gameScreen->powerupsPanel->ReinitPowerups();
}

void Match3Game::Leave1Move() {
    // Books all moves but one as made by the player: with 7 remaining, 6 are added.
    board->userMovesCount += MovesRemaining() - 1;
    if (const auto panel = goalsPanel()) panel->UpdateMovesCount();
}

int Match3Game::totalCoinsSpent() const {
    return std::accumulate(moveOffersBought.begin(), moveOffersBought.end(), 0, [](int sum, const auto& offer) {
        // Offers paid in another currency count as 0, so the sum is in coins alone.
        return sum + (offer.price.currency == CurrencyType::coins ? offer.price.cost : 0);
    });
}

// More than a question: a yes uses up one of the free videos, so it should be asked once for each
// video.
bool Match3Game::CanAdsAddMove() {
    if (!CanWatchAdsAddMove()) return false;
    const int left = addMovesCtrl.AdsRetryCount() - 1;
    addMovesCtrl.SetAdsRetryCount(left);
    // One video left is recorded as the first step and none left as the second; with two or more
    // left nothing is recorded.
    if (left < 2) ProductAnalyticsTrack::IndependentEventRecord(left ? "FirstAdStep" : "SecondAdStep");
    return true;
}

// A yes uses up one of the retries for coins, so this too is not for merely looking.
bool Match3Game::CanCoinAddMoves() {
    if (addMovesCtrl.CoinRetryCount() < 1) return false;
    addMovesCtrl.SetCoinRetryCount(addMovesCtrl.CoinRetryCount() - 1);
    return true;
}

std::string Match3Game::GetAdsRemainingMoveCount() const {
    const std::string free = Translated("Free");
    // The count is shown only if there can be more than one video: one left of two reads as the
    // word for free, then 1/2.
    if (ABTestConfig::AdsConfigV25 > 1 || AdsOutMovesMaxCount < 2) return free;
    return fmt::format("{}  {}/{}", free, addMovesCtrl.AdsRetryCount(), AdsOutMovesMaxCount);
}

}  // namespace QzMatch3
