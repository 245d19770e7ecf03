#include "game/store/gifts/GiftBoxScreen.h"

#include "engine/Engine.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/store/gifts/GiftsDefinitionDB.h"

using namespace engine;

REGISTER(GiftBoxScreen)
REGISTER(GiftBoxDisplay)

void GiftBoxScreen::OnOpen(const PanelData& userData) {
    gifts_ = userData.Get<RewardBoxUserData>().rewards;
    isTripled_ = false;
    GameModule::RewardManager->SaveRewards(gifts_);
    RewardBoxPopup::OnOpen(userData);
}

void GiftBoxScreen::OnUpdate() { goBtnAd->SetActive(isOpened && !isTripled_); }

void GiftBoxScreen::ButtonCallback_OnADX3() {
    GameModule::Ads->ShowReward(AdsRewardType::GiftBox, [self = Ref<GiftBoxScreen>(this), gifts = gifts_] {
        if (self && std::exchange(self->isTripled_, true)) return;
        // It counts even if the box was closed meanwhile.
        for (int i = 0; i < 2; ++i) GameModule::RewardManager->SaveRewards(gifts);
        if (self && self->IsOpened) self->Triple();
    });
}

void GiftBoxScreen::Triple() {
    for (Reward& gift : gifts_) {
        gift.Amount *= 3;
        gift.Minutes *= 3;
    }
    ClearCells();
    MakeCells(gifts_);
    Start(Reveal());
}

void GiftBoxDisplay::Refresh() {
    const auto* next = GiftsDefinitionDB::instance()->currentGift();
    SetActive(next);
    if (!next) return;
    ready->SetActive(next->isAvailableToCollect());
    countLabel->text =
        fmt::format("{}/{}", std::min(next->StagesPassed(), next->stagesPassedToGive), next->stagesPassedToGive);
}

void GiftBoxDisplay::OnClick() {
    const auto* next = GiftsDefinitionDB::instance()->currentGift();
    if (next && next->isAvailableToCollect()) {
        next->ClaimGifts();
        GameModule::UI->OpenPanel(UIType::RewardBoxNormalPopup, RewardBoxUserData{next->Rewards(), "box06"});
    }
    Refresh();
}
