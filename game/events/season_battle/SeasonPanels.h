#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/events/season_battle/SeasonCars.h"
#include "game/framework/ui/PanelBase.h"

/// The battles of the season, and the way into the next one.
class SeasonPregamePanel : public CommonPopupPanelBase {
    FIELDS(SeasonPregamePanel, CommonPopupPanelBase, levelList, playBtn, Play)
public:
    std::vector<engine::Ref<engine::Object>> levelList;  // one for each battle; "Won" below it is its mark
    engine::Ref<engine::Button> playBtn;

    void Open(const PanelData& userData) override;
    void Play();
};

class SeasonUIExitConfirmPanel : public ScalePopupPanelBase {
    FIELDS(SeasonUIExitConfirmPanel, ScalePopupPanelBase, OnQuitButtonClicked)
public:
    void OnQuitButtonClicked();
};

/// Who drives a car, and how much it still takes.
class CharacterInfoUI : public engine::Component {
    FIELDS(CharacterInfoUI, engine::Component, characterImage, characterName, hpFill, car)
public:
    engine::Ref<engine::Image> characterImage, hpFill;
    engine::Ref<engine::Label> characterName;
    engine::Ref<SeasonCarCtrl> car;

    void Begin() override;

private:
    void UpdateHealthUI(int health);
};

/// Offers the skill that is enhanced in this battle, stronger after a video.
class SeasonCardManager : public engine::Component {
    FIELDS(SeasonCardManager, engine::Component, cards, PickPlain, PickWithVideo)
public:
    std::vector<engine::Ref<engine::Object>> cards;  // the plain one first

    void Begin() override;
    void PickPlain() { Hide(); }
    void PickWithVideo();

private:
    void Hide();
};
