// Unused: parts are sold in the list that the TasksButton opens.
#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Object.h"

class AssembleCarScreen;
class CarModelPart;

/// Floats over a part that is for sale, and sells it for one star.
class CarVisualItemButton : public engine::Component {
    FIELDS(CarVisualItemButton, engine::Component, widgetsToHide, buyButtonContanier, ButtonCallback_OnBuyButton)
public:
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    engine::Ref<engine::Object> buyButtonContanier;
    engine::Ref<CarModelPart> part;

    void Init(const engine::Ref<CarModelPart>& forPart, const engine::Ref<AssembleCarScreen>& onScreen);
    void SetPositionOfBuyButton();
    void HideButton();
    void ButtonCallback_OnBuyButton();

    void Update() override { SetPositionOfBuyButton(); }

private:
    engine::Ref<AssembleCarScreen> screen;
};
