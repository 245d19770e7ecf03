#pragma once
#include "engine/ui/ScrollView.h"
#include "engine/ui/Touches.h"
#include "game/garage/cars/SelectCarPanel.h"
#include "game/shared/navigation/NavigationManager.h"

/// The card of a car in the row: whose it is, and whether it is finished, in work or still to come.
class SelectCarButton : public engine::Component, public engine::TouchHandler {
    FIELDS(SelectCarButton, engine::Component, characterNameText, characterImage, bg, lockedSprite, unlockedSprite,
           done, lock, isComingSoon)
public:
    engine::Ref<engine::Label> characterNameText;
    engine::Ref<engine::Image> characterImage, bg;
    engine::Ref<engine::Sprite> lockedSprite, unlockedSprite;
    engine::Ref<engine::Object> done, lock;
    bool isComingSoon = false;  // stands for cars that are not made yet
    const CarsDB::Car* car = nullptr;

    void Init(const CarsDB::Car& shown);
    void ChangePanel();
    /// As the one whose car is on show.
    void Choose();
    void ResetButton();

    void Awake() override { _selectCarPanel = GetInParents<SelectCarPanel>(); }
    void OnTouchDown(const engine::Touch&) override;
    void OnTouchUp(const engine::Touch&) override;
    void OnTap(const engine::Touch&) override { Choose(); }
    void OnDisable() override { OnTouchUp({}); }  // nobody tells a hidden one

private:
    engine::Ref<SelectCarPanel> _selectCarPanel;
};

/// Brings the card of a car into view.
class GetCurrentCar : public engine::Component {
    FIELDS(GetCurrentCar, engine::Component, scrollRect, content)
public:
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::Object> content;  // the cards, in the order of the cars

    /// Without one, the car that needs work.
    void ShowTargetCarPanel(const CarsDB::Car* targetCar);
};

/// All cars of the catalogue: those that are finished, the one in work, those to come. From here the player goes back
/// to any of them that is open.
class SelectCarScreen : public QzMatch3::UILayer {
    FIELDS(SelectCarScreen, QzMatch3::UILayer, carContent, contentTrans, commingSoonTrans, getCurrentCar,
           OnCloseClicked)
public:
    using ChangeCarArguments = ::ChangeCarArguments;

    engine::Ref<SelectCarButton> carContent;  // the first card, and the template of the others
    engine::Ref<engine::Object> contentTrans;
    engine::Ref<engine::Object> commingSoonTrans;  // the card after the last car
    engine::Ref<GetCurrentCar> getCurrentCar;
    std::vector<engine::Ref<SelectCarButton>> buttonList;

    void Show(std::optional<ChangeCarArguments> changeCarArguments = {});
    void Init(const std::optional<ChangeCarArguments>& changeRoomArguments);
    void OnCloseClicked();
};
