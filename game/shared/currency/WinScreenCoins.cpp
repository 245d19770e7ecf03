/*
 * Shows the coins of a win and flies them into a counter. Init sets the counter and stops routines
 * that still run; DoMoveCoinsCoroutine then launches one coin for each start place, and each goes
 * through DoMoveCoinCoroutine and on to DoMoveCoinToDest. The counter shows the start balance
 * before the first launch and the end balance once the last coin has landed.
 */
#include "game/shared/currency/WinScreenCoins.h"

#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(WinScreenCoins)

namespace {
constexpr float kSpawnScale = 2;

// With a duration of 0.5 the curve is read at 0.5 when a quarter of the time has gone by. A
// duration of 0 gives 1, the end of the way, without dividing.
float Way(const Curve& curve, float part, float duration) {
    return duration > 0 ? std::clamp(curve.At(part / duration), 0.f, 1.f) : 1;
}
}  // namespace

void WinScreenCoins::Init(int64_t wonCoins, Ref<CurrencyDisplay> display) {
    display_ = std::move(display);
    SetActive(wonCoins > 0);
    StopRoutines();
    coinsPool.Reset(coinsPool.prefab);
    RefreshWonCoins(wonCoins);
    QzUtil::Show(coinImage);
}

void WinScreenCoins::RefreshWonCoins(int64_t wonCoins) const { QzUtil::ChangeText(coinsLabel, wonCoins); }

Routine WinScreenCoins::DoMoveCoinsCoroutine(int count, Ref<Object> destination, int64_t startCoins, int64_t endCoins) {
    if (count == 0) co_return;
    if (display_) display_->DisplayCount(startCoins);
    coinsPool.Reset(coinsPool.prefab);
    // Counts down so that index 0 is launched last; awaiting that flight alone is enough, as all
    // flights take equally long. Five places at the default times: launches from 0 to 0.4 s, the
    // last landing at about 1.9 s.
    for (size_t i = coinStartPosArray.size(); i-- > 0;) {
        const Ref<Object> coin = coinsPool.Next();
        // Local to the coin's parent, because the burst scales this vector up from the parent's
        // origin; the destination stays in world space.
        const Vec3 spawn = coin->Parent()->ToLocal(coinStartPosArray[i]->Position());
        Routine flight = DoMoveCoinCoroutine(coin, spawn, destination->Position());
        if (i == 0) {
            co_await std::move(flight);
        } else {
            Start(std::move(flight));
            co_await Seconds(interval);
        }
    }
    if (display_) display_->DisplayCount(endCoins);
}

Routine WinScreenCoins::DoMoveCoinCoroutine(Ref<Object> coin, Vec3 spawn, Vec3 destination) {
    const auto pose = [this, coin, spawn](float part) {
        coin->SetLocalPosition(spawn * Way(genCurve, part, genDuration));
    };
    coin->SetLocalScale(kSpawnScale);
    pose(0);
    co_await Tween::Value(0, 1, pose).Over(genDuration).Ease(Ease::Linear).With(this);
    co_await DoMoveCoinToDest(coin, destination);
}

Routine WinScreenCoins::DoMoveCoinToDest(Ref<Object> coin, Vec3 destination) {
    const auto pose = [this, coin, start = coin->Position(), destination](float part) {
        coin->SetPosition(glm::mix(start, destination, Way(moveCurve, part, moveDuration)));
        // The size follows the plain part of the time, not the curve: 1.5 halfway.
        coin->SetLocalScale(glm::mix(kSpawnScale, 1.f, part));
    };
    co_await Tween::Value(0, 1, pose).Over(moveDuration).Ease(Ease::Linear).With(this);
    QzSoundSystem::Play(SFXType::RecieveCoin);
    if (display_) display_->ShowShineParticle();
    coin->SetActive(false);
}
