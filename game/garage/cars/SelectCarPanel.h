#pragma once
#include "engine/core/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/garage/cars/CarChoice.h"

class SelectCarButton;

class SelectCarProgress : public engine::Component {
    FIELDS(SelectCarProgress, engine::Component, progressFill, progressText)
public:
    engine::Ref<engine::Slider> progressFill;
    engine::Ref<engine::Label> progressText;

    void SetProgress(int progress);  // percent
};

/// All about one car, and the way to it.
class CarInfoPanel : public engine::Component {
public:
    struct ProgressWidget {
        FIELDS(ProgressWidget, engine::Record, widget, episodeText)
        engine::Ref<engine::Object> widget;
        engine::Ref<engine::Label> episodeText;
    };
    FIELDS(CarInfoPanel, engine::Component, title, description, carImage, doneProgressWidget, inFixingProgressWidget,
           lockProgressWidget, comingSoon, progressWidgetsToHide, viewButton, OnViewButtonClick)

    engine::Ref<engine::Label> title, description;
    engine::Ref<engine::Image> carImage;
    ProgressWidget doneProgressWidget, inFixingProgressWidget, lockProgressWidget;
    engine::Ref<engine::Object> comingSoon;  // stands in place of a car that is not made yet
    std::vector<engine::Ref<engine::Object>> progressWidgetsToHide;
    engine::Ref<engine::Object> viewButton;
    const CarsDB::Car* car = nullptr;

    /// The index counts from 1. Without a car it tells of those to come.
    void Init(const CarsDB::Car* shown, int carIndex);
    void ComingSoonPanel();
    void UpdateCarFixProgress();
    void OnViewButtonClick();
};

/// Two of them, of which one fades into the other when another card is chosen.
class SelectCarPanel : public engine::Component {
    FIELDS(SelectCarPanel, engine::Component, selectedPanel, unselectedPanel, animTime)
public:
    engine::Ref<CarInfoPanel> selectedPanel, unselectedPanel;
    float animTime = 0;
    int currentCarIndex = 0;  // counts from 1
    engine::Ref<SelectCarButton> selectedCarButton;

    void ChangeSelectedPanel(const CarsDB::Car* car, int selectedCarIndex);
    void ChangeSelectedButton(const engine::Ref<SelectCarButton>& btn);
    void SwitchSelectedPanel();

    void OnEnable() override { selectedPanel->SetActive(true); }
    void OnDisable() override { ChangeSelectedButton({}); }

private:
    engine::Tween slide_;
};
