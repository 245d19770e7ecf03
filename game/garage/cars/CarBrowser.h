// Unused: players choose a car in the SelectCarScreen. `--screen CarBrowser` shows these simpler ways.
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/garage/cars/CarChoice.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/view/VisualStyleSet.h"

/// What the cards share.
class CarCard : public engine::Component {
    FIELDS(CarCard, engine::Component, titleLabel, descriptionLabel, widgetsToHide, completeStyle, unLockStyle,
           mainImage)
public:
    engine::Ref<engine::Label> titleLabel, descriptionLabel;
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    VisualStyleSet completeStyle, unLockStyle;
    engine::Ref<engine::Image> mainImage;
    const CarsDB::Car* car = nullptr;

protected:
    /// The words, and the style of a car that is finished or open.
    void ShowState();
    void Open(bool behindCurtain) const;
};

/// A card with three looks: finished, open and locked.
class SelectCarScreenButton : public CarCard {
    FIELDS(SelectCarScreenButton, CarCard, lockStyle, carIndex, Callback_OnClick)
public:
    VisualStyleSet lockStyle;
    int carIndex = -1;  // a layout may say which car of the catalogue it shows

    void Init(const CarsDB::Car& shown);
    void Callback_OnClick();
    void OnEnable() override;
};

class ScrollableSelectCarScreenButton : public CarCard {
    FIELDS(ScrollableSelectCarScreenButton, CarCard, lockImage, Callback_OnClick, ShowLocked, ShowOpenNotPassed,
           ShowPassedAnimation, ShowUnlockAnimation)
public:
    engine::Ref<engine::Image> lockImage;

    void Init(const CarsDB::Car& shown);
    void Callback_OnClick() { Open(false); }

    // For clips. Whichever moment they stand for, the card says what the car is now.
    void ShowLocked() { ShowState(); }
    void ShowOpenNotPassed() { ShowState(); }
    void ShowPassedAnimation() { ShowState(); }
    void ShowUnlockAnimation() { ShowState(); }
};

/// One car at a time, with arrows to the others.
class ScrollableSelectCarScreen : public QzMatch3::UILayer {
    FIELDS(ScrollableSelectCarScreen, QzMatch3::UILayer, widgetsToHide, carContent, nextBtn, precviousBtn, carNumText,
           NextCallback_OnClick, PreviousCallback_OnClick)
public:
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    engine::Ref<ScrollableSelectCarScreenButton> carContent;
    engine::Ref<engine::Object> nextBtn, precviousBtn;
    engine::Ref<engine::Label> carNumText;
    int nowIndex = 0;

    void NextCallback_OnClick() { Turn(1); }
    void PreviousCallback_OnClick() { Turn(-1); }
    void UpdateCarInfo();

    void OnEnable() override;

    // --- the game itself calls none of these ---
    void Show();
    /// Moves what holds an item so that it stands in the middle: at once, or gliding.
    static void CenterContainerToCenterChild(const engine::Object& item);
    static engine::Routine MoveCenterContainerToCenterChild(engine::Ref<engine::Object> item, float duration);

private:
    void Turn(int by);
};
