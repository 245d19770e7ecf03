#include "game/events/piggy_bank/PiggyBankCoinFlyAnimation.h"

#include "engine/Engine.h"

using namespace engine;

REGISTER(PiggyBankCoinFlyAnimation)

void PiggyBankCoinFlyAnimation::Awake() {
    for (const Ref<Object>& coin : coins) coinsInitialPos_.push_back(coin ? coin->LocalPosition() : Vec3(0));
    textInitialPos_ = coinsText->GetObject().LocalPosition();
    textInitialColor_ = coinsText->color;
    Restore();
}

void PiggyBankCoinFlyAnimation::Restore() {
    for (size_t i = 0; i < coins.size(); ++i) {
        if (!coins[i]) continue;
        Tween::KillAll(coins[i]);
        coins[i]->SetLocalPosition(coinsInitialPos_[i]);
        coins[i]->SetActive(false);
    }
    if (!coinsText) return;
    Tween::KillAll(coinsText);
    coinsText->GetObject().SetLocalPosition(textInitialPos_);
    coinsText->color = textInitialColor_;
    coinsText->SetActive(false);
}

void PiggyBankCoinFlyAnimation::StopAndReset() {
    StopRoutines();
    if (targetButton) Tween::KillAll(targetButton, true);
    Restore();
    isAnimating = false;
}

void PiggyBankCoinFlyAnimation::PlayCoinFlyAnimation(int coinAmount) {
    if (isAnimating || !IsActive()) return;
    if (!targetButton) return Log::Error("[PiggyBankCoinFlyAnimation] The coins have nowhere to fly.");
    Start(Flight(coinAmount));
}

Routine PiggyBankCoinFlyAnimation::Flight(int coinAmount) {
    isAnimating = true;
    Restore();
    coinsText->text = fmt::format("+{0}", coinAmount);
    coinsText->SetActive(true);
    for (size_t i = 1; i < coins.size(); ++i)
        if (coins[i]) coins[i]->SetActive(true);
    for (size_t i = 1; i < coins.size(); ++i) {
        if (coins[i]) Fly(coins[i]);
        co_await Seconds(coinDelay);
    }
    Tween::MoveLocalY(coinsText, textInitialPos_.y + textMoveDistance).Over(textFadeTime).Ease(Ease::OutQuad);
    Tween::Fade(coinsText, 0).Over(textFadeTime);
    co_await Seconds(coinFlyTime + textFadeTime);
    Restore();
    isAnimating = false;
}

/// In the space of this object, so that the way holds while the dialog still comes in.
void PiggyBankCoinFlyAnimation::Fly(const Ref<Object>& coin) {
    const Vec3 start = coin->LocalPosition(), target = coin->Parent()->ToLocal(targetButton->Position());
    Log::Debug("[PiggyBankCoinFlyAnimation] A coin flies from {}, {} to {}, {}", start.x, start.y, target.x, target.y);
    const Vec3 end(target.x + 2, target.y < start.y - 2 ? start.y - 1 : target.y, target.z);
    const Vec3 middle = (start + end) / 2.f + Vec3(0, std::max(15.f, 0.15f * glm::distance(start, end)), 0);
    Tween::Path(coin, {middle, end}, true, true).Over(coinFlyTime).Ease(Ease::OutQuad).OnComplete([this, coin] {
        coin->SetActive(false);
        Tween::Sequence()
            .Append(Tween::Scale(targetButton, 1.1f).Over(0.1f))
            .Append(Tween::Scale(targetButton, 1).Over(0.1f));
    });
}
