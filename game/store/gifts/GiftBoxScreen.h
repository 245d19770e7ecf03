#pragma once
#include "game/garage/MainEntryButtons.h"
#include "game/persistence/economy/RewardPopup.h"

/// A gift box that grants what is in it, and once more twice of it for a video. It opens with a `RewardBoxUserData`.
class GiftBoxScreen : public RewardBoxPopup {
    FIELDS(GiftBoxScreen, RewardBoxPopup, goBtnAd, ButtonCallback_OnADX3)
public:
    engine::Ref<engine::Object> goBtnAd;  // offers the video

    void ButtonCallback_OnADX3();

    void OnOpen(const PanelData& userData) override;
    void OnUpdate() override;

private:
    void Triple();

    std::vector<Reward> gifts_;
    bool isTripled_ = false;
};

/// The next gift box on the home screen: how many levels it still takes, and the way to open it.
class GiftBoxDisplay : public MainEntryBtnBase {
    FIELDS(GiftBoxDisplay, MainEntryBtnBase, countLabel, ready)
public:
    engine::Ref<engine::Label> countLabel;
    engine::Ref<engine::Object> ready;  // seen when it can be opened

    void Refresh() override;
    void OnClick() override;
};
