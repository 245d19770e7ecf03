/*
 * Shows stars and coins as heaps in a row, pops them in one after another, lets them bob, and on a
 * tap flies them to their counters. Show builds the row from a pool and starts a routine that runs
 * until it is stopped; a tap swaps it for the travel routine, which hides the component and then
 * reports back. Both routines scale the same heaps, so StopRoutines comes before each start.
 */
#include "game/match3_classic/views/effects/MoneyPickupAnimation.h"

#include "game/framework/language/Translate.h"
#include "game/match3_classic/model/Match3Settings.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(MoneyPickupAnimationMoney)
REGISTER(MoneyPickupAnimation)

using engine::Routine;
using engine::Vec2;
using engine::Vec3;

namespace {
SettingsPart<MoneyPickupAnimation::Settings> pickup{&Match3Settings::moneyPickupAnimationSettings};

float Through(const std::optional<engine::Curve>& curve, float part) { return curve ? curve->At(part) : part; }
float PartOf(float time, float duration) { return duration > 0 ? glm::clamp(time / duration, 0.f, 1.f) : 0; }
// Runs from 0 up to length and back: with a length of 1, a time of 0.25 gives 0.25, 1 gives 1 and
// 1.5 gives 0.5.
float PingPong(float time, float length) {
    return length > 0 ? length - std::abs(std::fmod(time, 2 * length) - length) : 0;
}
}  // namespace

void MoneyPickupAnimationMoney::Init(int place, Vec3 position) {
    index = place;
    startLocalPosition = position;
    GetObject().SetLocalPosition(position);
}

void MoneyPickupAnimationMoney::Init(int place, Vec3 position, Style look, int count) {
    Init(place, position);
    bottomLabel->text = look == Style::Coin ? std::to_string(count) : Translate("Ornel Star");
    SetStyle(look);
    StylePool* icons = GetStylePool(look);
    if (!icons) return;
    // A lone icon gets no offset; several are strewn over the parent's size, so a width of 100
    // gives x from -50 to 50.
    const Vec2 room = count > 1 ? icons->pool.parent->Size() * 0.5f : Vec2(0);
    engine::Random& chance = engine::Random::Effects();
    icons->pool.Clear();
    for (int i = 0; i < count; ++i)
        icons->pool.Next()->SetLocalPosition({chance.Range(-room.x, room.x), chance.Range(-room.y, room.y), 0});
    icons->pool.HideNotUsed();
}

void MoneyPickupAnimationMoney::SetStyle(Style look) {
    style = look;
    QzUtil::SetActive(starStyle, look == Style::Star);
    QzUtil::SetActive(coinStyle, look == Style::Coin);
}

// The pointer leads into stylePools and holds only until that vector changes; it is null for a
// style without a pool.
MoneyPickupAnimationMoney::StylePool* MoneyPickupAnimationMoney::GetStylePool(Style look) {
    const auto found = std::ranges::find(stylePools, look, &StylePool::style);
    return found == stylePools.end() ? nullptr : &*found;
}

const MoneyPickupAnimation::Settings& MoneyPickupAnimation::settings() { return *pickup; }

void MoneyPickupAnimation::Show(ShowParams params) {
    showParams = std::move(params);
    isInAnimationComplete = isInTranslateAnimation = false;
    coinPool.Clear();
    moneyElements.clear();

    std::vector<std::pair<MoneyStyle, int>> elements;
    if (showParams.numberOfStars > 0) elements.emplace_back(MoneyStyle::Star, showParams.numberOfStars);
    if (showParams.numberOfCoins > 0) elements.emplace_back(MoneyStyle::Coin, showParams.numberOfCoins);
    for (const auto& [style, count] : elements) {
        const int index = int(moneyElements.size());
        // Centres the row on x = 0: with a width of 200, two heaps stand at -100 and 100, a single
        // one at 0.
        const float x = elementWith * (float(index) + 0.5f - float(elements.size()) / 2);
        const auto& money = moneyElements.emplace_back(coinPool.Next<MoneyPickupAnimationMoney>());
        money->Init(index, {x, 0, 0}, style, count);
        // Hidden until DoInAnimation shows it and sets its scale in the same step, since a pooled
        // heap may still have the scale of its last flight.
        money->SetActive(false);
    }
    coinPool.HideNotUsed();
    SetActive(true);
    StopRoutines();
    Start(DoInAnimation());
}

Routine MoneyPickupAnimation::DoInAnimation() {
    const Settings s = settings();
    // The total delay is shared out: 0.5 s for two heaps gives 0.25 s, so with a duration of 1 s
    // the second is in at 1.25 s.
    const float delay = s.totalDelayForInAnimationIndexes / float(std::max<size_t>(moneyElements.size(), 1));
    for (float time = 0;; time += engine::Time::Delta()) {
        bool isAnyComing = false;
        for (const auto& money : moneyElements) {
            const float own = time - delay * float(money->index);
            const bool isComing = own < s.inAnimationDuration;
            isAnyComing |= isComing;
            const float scale =
                isComing
                    ? Through(s.inScaleCurve, PartOf(own, s.inAnimationDuration))
                    : 1 + (s.bobScale - 1) * Through(s.bobCurve, PingPong(own - s.inAnimationDuration, s.bobDuration));
            QzUtil::Show(money);
            money->GetObject().SetLocalScale({scale, scale, 1});
        }
        isInAnimationComplete = !isAnyComing;
        co_await engine::NextFrame();
    }
}

void MoneyPickupAnimation::Callback_OnClick() {
    // A tap that comes too early returns before the exchange and leaves the flag clear, so a later
    // one still works; further taps during the flight are ignored.
    if (!isInAnimationComplete || std::exchange(isInTranslateAnimation, true)) return;
    TravelToAnimation();
}

void MoneyPickupAnimation::TravelToAnimation() {
    StopRoutines();
    Start(DoTravelToAnimation());
}

Routine MoneyPickupAnimation::DoTravelToAnimation() {
    const Settings s = settings();
    // Heaps move in the local space of the pool's parent, so a counter's position is converted to
    // it. Without a counter the target is the origin.
    const auto placeOf = [&](const engine::Ref<engine::Object>& counter) {
        return counter ? coinPool.parent->ToLocal(counter->Position()) : Vec3(0);
    };
    const Vec3 stars = placeOf(showParams.starDestinationTransform),
               coins = placeOf(showParams.coinDestinationTransform);
    const float delay = s.totalDelayForIndexes / float(std::max<size_t>(moneyElements.size(), 1));
    // The bob can be cut off at any point, so the flight starts from the scale each heap has now.
    for (const auto& money : moneyElements) money->startTravelScale = money->GetObject().LocalScale();

    float time = 0;
    for (bool isAnyFlying = true; isAnyFlying;) {
        co_await engine::NextFrame();
        time += engine::Time::Delta();
        isAnyFlying = false;
        for (const auto& money : moneyElements) {
            const float own = time - delay * float(money->index), part = PartOf(own, s.travelDuration);
            isAnyFlying |= own < s.travelDuration;
            const Vec3 target = money->style == MoneyStyle::Star ? stars : coins;
            const Vec3 endScale(s.travelEndScale, s.travelEndScale, 0);
            money->GetObject().SetLocalPosition(
                glm::mix(money->startLocalPosition, target, Through(s.travelCurve, part)));
            money->GetObject().SetLocalScale(
                glm::mix(money->startTravelScale, endScale, Through(s.travelScaleCurve, part)));
        }
    }
    // Taken out first and called last, so that a callback may call Show again: neither the hiding
    // nor the clearing of onComplete then undoes the new run.
    const std::function<void()> onComplete = std::exchange(showParams.onComplete, {});
    SetActive(false);
    if (onComplete) onComplete();
}

}  // namespace QzMatch3
