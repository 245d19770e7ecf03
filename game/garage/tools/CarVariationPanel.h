#pragma once
#include <functional>

#include "engine/ui/Image.h"
#include "game/garage/model/CarModelInfo.h"
#include "game/shared/ComponentPool.h"

class CarVariationPanel;
class CarWorkbench;
class InputHandler;

/// A look, or a colour, that can be chosen.
class CarVariationButton : public engine::Component {
    FIELDS(CarVariationButton, engine::Component, image, topImage, gunImage, ColorSelected, ColorUnselected,
           VariationSelected, VariationUnselected, OnClick)
    using Variation = CarModelInfo::VariantGroup::Variation;

    engine::Ref<engine::Image> image;     // takes the colour, or is the card of a look
    engine::Ref<engine::Image> topImage;  // shows the look, if there is a picture
    engine::Ref<engine::Image> gunImage;  // the edge of a colour
    engine::Ref<engine::Sprite> ColorSelected, ColorUnselected, VariationSelected, VariationUnselected;
    int variationIndex = 0, presetColorIndex = 0;
    bool IsColorBtn = false;

    void Init(std::function<void(CarVariationButton&)> selected, int colorIndex, engine::Color color,
              CarVariationPanel& panel, bool isSelected);
    void Init(CarVariationPanel& panel, int index, const Variation& variation, bool isSelected);
    void OnClick();
    void OnOtherColorClick(CarVariationButton* button);
    void OnOtherVariationClick(CarVariationButton* button);

    void OnDisable() override;

private:
    void Forget();

    engine::Ref<CarVariationPanel> variationPanel;
    std::function<void(CarVariationButton&)> onSelected;
};

/// The looks of a group in a row, and with them the colours of the chosen one.
class CarVariationPanel : public engine::Component {
public:
    struct InitParams {
        engine::Ref<CarWorkbench> screen;
        CarModelInfo::VariantGroup variantGroup;
        std::function<void(CarVariationPanel&)> onClosed, onChange;
        bool showBackground = false;             // a tap on it closes the panel,
        engine::Ref<InputHandler> inputHandler;  // and so does one on this

        void CallOnClosed(CarVariationPanel& panel) const;
        void CallOnChange(CarVariationPanel& panel) const;
    };
    FIELDS(CarVariationPanel, engine::Component, buttonPool, variationButtonPool, variationPanel, buttonPadding,
           backgroundClickArea, OnBackgroundClick)

    ComponentPool buttonPool, variationButtonPool;  // of looks; of colours
    engine::Ref<engine::Object> variationPanel;     // the row of colours
    float buttonPadding = 0;
    engine::Ref<engine::Object> backgroundClickArea;
    engine::Event<CarVariationButton*> OnChangeVariationClick, OnChangeColorClick;
    int variationIndexAtStart = 0, selectedVariation = 0;
    bool isVariationChanged = false;

    void Show(const InitParams& params);
    const CarModelInfo::VariantGroup& variantGroup() const { return initParams.variantGroup; }
    void SetVariant(const CarVariationButton::Variation* variation);
    void ButtonCallback_OnChange(CarVariationButton& button);
    void Color_OnChange(CarVariationButton& button);
    void OnBackgroundClick();
    void OnInputHandlerClick(engine::Vec2) { OnBackgroundClick(); }

    void OnEnable() override;
    void OnDisable() override;

private:
    void Changed();

    InitParams initParams;
};
