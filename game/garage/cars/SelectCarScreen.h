#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "game/garage/cars/CarsDB.h"
#include "game/shared/ComponentPool.h"
#include "game/shared/navigation/NavigationManager.h"

/// The card of a car in the row: whose it is, and whether it is finished, in work or still to come.
class SelectCarButton : public engine::Component {
    FIELDS(SelectCarButton, engine::Component, characterImage, characterNameText, selected, done, lock, OnClick)
public:
    engine::Ref<engine::Image> characterImage;
    engine::Ref<engine::Label> characterNameText;
    engine::Ref<engine::Object> selected, done, lock;
    std::function<void()> onClick;

    void Init(const CarsDB::Car& car);
    void Select(bool on);
    void OnClick() { onClick(); }
};

/// All about one car, and the way to it.
class CarInfoPanel : public engine::Component {
    FIELDS(CarInfoPanel, engine::Component, rect, title, description, episodeText, carImage, progress, progressText,
           done, lock, viewButton, OnViewButtonClick)
public:
    engine::Ref<engine::Object> rect;  // slides when another car comes
    engine::Ref<engine::Label> title, description, episodeText;
    engine::Ref<engine::Image> carImage;
    engine::Ref<engine::Slider> progress;
    engine::Ref<engine::Label> progressText;
    engine::Ref<engine::Object> done, lock, viewButton;

    /// Slides to another car; the same one is only filled anew.
    void Show(const CarsDB::Car& car);
    void OnViewButtonClick();

private:
    void Init();
    engine::Routine Slide(float way);

    int carIndex_ = -1;
};

/// All cars of the catalogue: those that are finished, the one in work, those to come. From here the player goes back
/// to any of them that is open.
class SelectCarScreen : public QzMatch3::UILayer {
    FIELDS(SelectCarScreen, QzMatch3::UILayer, cards, scrollRect, carInfo, OnCloseClicked)
public:
    ComponentPool cards;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<CarInfoPanel> carInfo;

    /// With the car that was just finished and the one that it opened, if any: that one is shown first.
    void Show(CarsDB::Car* passedCar = nullptr, CarsDB::Car* unlockedCar = nullptr);
    void OnCloseClicked();

private:
    void Choose(const CarsDB::Car& car);
};
