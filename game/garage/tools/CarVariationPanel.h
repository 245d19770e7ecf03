#pragma once
#include <functional>

#include "engine/ui/Image.h"
#include "game/garage/model/CarModelInfo.h"
#include "game/shared/ComponentPool.h"

class CarWorkbench;

/// A look, or a colour, that can be chosen.
class CarVariationButton : public engine::Component {
    FIELDS(CarVariationButton, engine::Component, image, topImage, selected, OnClick)
    engine::Ref<engine::Image> image, topImage;  // takes the colour; shows the look, if there is a picture
    engine::Ref<engine::Object> selected;
    std::function<void()> onClick;

    void Init(engine::Color color, const engine::Ref<engine::Sprite>& item, bool isSelected,
              std::function<void()> click);
    void OnClick();
};

/// The looks of a group in a row, and above it the colours of the chosen one.
class CarVariationPanel : public engine::Component {
public:
    struct InitParams {
        CarModelInfo::VariantGroup variantGroup;
        std::function<void()> onClosed, onChange;
    };
    FIELDS(CarVariationPanel, engine::Component, buttonPool, variationButtonPool, variationPanel, OnBackgroundClick)

    engine::Ref<CarWorkbench> workbench;
    ComponentPool buttonPool, variationButtonPool;  // of looks; of colours
    engine::Ref<engine::Object> variationPanel;     // the row of colours

    /// Stays until the player taps the car or the button that closes it.
    void Show(const InitParams& params);
    void OnBackgroundClick();

    void OnDisable() override;

private:
    void ShowChoices();
    void Changed();
    void CloseAt(engine::Vec2) { OnBackgroundClick(); }

    InitParams initParams_;
};
