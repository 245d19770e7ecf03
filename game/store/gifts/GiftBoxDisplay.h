#pragma once
#include "engine/ui/Label.h"
#include "game/garage/MainEntryButtons.h"

/// The next gift box on the home screen: how many levels it still takes, and the way to open it.
class GiftBoxDisplay : public MainEntryBtnBase {
    FIELDS(GiftBoxDisplay, MainEntryBtnBase, mainContainer, countLabel, fillSprite, buttonContainer)
    engine::Ref<engine::Object> mainContainer;
    engine::Ref<engine::Label> countLabel;
    engine::Ref<engine::Image> fillSprite;
    engine::Ref<engine::Object> buttonContainer;  // seen when it can be opened

    void Init();
    void ButtonCallback_OnClick();

    void Refresh() override { Init(); }
    void OnClick() override { ButtonCallback_OnClick(); }
    void OnEnable() override { Init(); }
};
