/*
 * Grants a list of gifts and plays the box that presents them. `Show` stores the arguments, resets
 * the state of the showing and pushes the screen; the first `OnEnable` after it grants the gifts
 * and starts `InAnimation`. `Update` steps that routine through the closed box, a tap, the open
 * box and a second tap, which leaves the screen. Meanwhile the video button can grant the rest of
 * the tripled gifts and lay out the row again.
 */
#include "game/store/gifts/GiftBoxScreen.h"

#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/store/gifts/GiftBoxScreenGiftItem.h"

using namespace engine;
using QzMatch3::NavigationManager;

REGISTER(GiftBoxScreen)

namespace {

constexpr int levelsPerBackground = 20, videoRatio = 3;

GiftsDefinition SampleGifts() {
    return {{Gift::CreateCoins(1000), Gift::CreatePowerup(PowerupType::Hammer, 2),
             Gift::CreatePowerup(PowerupType::Serrated, 3), Gift::CreateBooster(BoosterType::BombBooster, 4),
             Gift::CreateBooster(BoosterType::DiscoBooster, 5),
             Gift::CreateBooster(BoosterType::VerticalRocketBooster, 6), Gift::CreateStars(2), Gift::CreateEnergy(1)}};
}

}  // namespace

void GiftBoxScreen::Show(ShowArguments arguments) {
    showArguments = std::move(arguments);
    // `OnEnable` reads the arguments and this flag, so both are set before the push.
    isShown_ = false;
    // A new flag, not the old one reset: a video begun in an earlier showing still holds that
    // showing's flag and cannot mark this one as tripled.
    bX3 = std::make_shared<bool>();
    NavigationManager::instance()->Push(Ref<Component>(this));
    QzUtil::Hide(goBtnAd);
    boxImage->sprite = showArguments.boxType ? boxLevel2 : firstBox_;
    openBoxImage->sprite = showArguments.boxType ? openBoxLevel2 : firstOpenBox_;
    const int level = Match3StagesDB::instance()->passedStages() + 1;
    // Level 45 gives 45 / 20 = 2, which with two backgrounds wraps to the first. An empty list is
    // kept out, as the remainder by zero is undefined.
    if (!backgrounds.empty()) bg->sprite = backgrounds[size_t(level / levelsPerBackground) % backgrounds.size()];
}

void GiftBoxScreen::OnEnable() {
    // Later enables of the same showing stop here, before anything is granted.
    if (std::exchange(isShown_, true)) return;
    if (!showArguments.giftsDefinition) showArguments.giftsDefinition = SampleGifts();
    if (!showArguments.isGranted) showArguments.giftsDefinition->ConsumeGift(1);
    Init(showArguments);
}

void GiftBoxScreen::Init(const ShowArguments& arguments) {
    titleText->SetKey(arguments.title);
    if (arguments.title.empty()) titleText->text.clear();
    QzUtil::Hide(widgetsToHide);
    waitForTap->Hide();
    LayOutGifts(1);
    // Replaces the routine of an earlier showing, and the step below starts this one without
    // waiting for the next `Update`.
    animation = InAnimation();
    animation.Step();
}

void GiftBoxScreen::LayOutGifts(int ratio) {
    const std::vector<Gift>& gifts = showArguments.giftsDefinition->gifts;
    const float step = giftItemPool.prefabSizeDelta().x + padding;
    // Centres the row on 0: three gifts with a step of 110 stand at -110, 0 and 110.
    float x = -step * (float(gifts.size()) - 1) / 2;
    giftItemPool.Clear();
    for (const Gift& gift : gifts) {
        const auto item = giftItemPool.Next<GiftBoxScreenGiftItem>();
        item->Init(gift, ratio);
        item->GetObject().SetLocalPosition({std::exchange(x, x + step), 0, 0});
    }
    giftItemPool.HideNotUsed();
}

Routine GiftBoxScreen::InAnimation() {
    QzUtil::Show(giftBoxContainer);
    QzSoundSystem::Play(SFXType::GiftPresented);
    co_await NextFrame();  // the box wakes after its screen
    co_await Until([this] { return !giftBoxAnimator->IsPlaying(giftBoxInAnimationName); });
    co_await waitForTap->DoWaitForTap();

    QzUtil::Hide(giftBoxContainer);
    QzUtil::Show(openContainer);
    QzSoundSystem::Play(SFXType::GiftOpen);
    QzUtil::Show(goBtnAd);
    co_await waitForTap->DoWaitForTap();

    QzSoundSystem::Play(SFXType::FlyIn);
    // Called through a copy, because the callback may lead to another `Show`, which overwrites
    // `showArguments`.
    if (const auto onComplete = showArguments.onComplete)
        onComplete();
    else
        NavigationManager::instance()->Pop(true);
}

void GiftBoxScreen::ButtonCallback_OnADX3() {
    if (*bX3) return;
    // The video may end after this screen has gone or shows something else, so the callback takes
    // its own copy of the gifts, the flag of this showing and a reference it can test.
    const auto pay = [self = Ref<GiftBoxScreen>(this), isTripled = bX3, list = *showArguments.giftsDefinition] {
        if (std::exchange(*isTripled, true)) return;
        GiftsDefinition again = list;
        // One share was given when the screen opened, so two more make three: 1000 coins become
        // 3000.
        for (int i = 1; i < videoRatio; ++i) again.ConsumeGift(1);
        // Tested after the grant: the player keeps the gifts of a watched video, and only the
        // redraw is dropped when this showing is over.
        if (!self || self->bX3 != isTripled) return;
        QzUtil::Hide(self->goBtnAd);
        self->LayOutGifts(videoRatio);
    };
    GameModule::Ads->ShowReward(AdsRewardType::GiftBox, pay);
}
