#pragma once
#include <functional>

#include "game/garage/model/CarModelInfo.h"
#include "game/shared/ComponentPool.h"
#include "game/shared/input/InputHandler.h"

class CarModel;

/// The looks of a group in a row, and below it the colours of the chosen one.
class CarVariationPanel : public engine::Component {
public:
    struct InitParams {
        engine::Ref<CarModel> car;
        CarModelInfo::VariantGroup variantGroup;
        std::function<void(CarVariationPanel&)> onClosed, onChange;
        engine::Ref<InputHandler> inputHandler;  // a tap on the car closes
    };
    FIELDS(CarVariationPanel, engine::Component, buttonPool, variationButtonPool, variationPanel, OnBackgroundClick)

    ComponentPool buttonPool, variationButtonPool;  // of looks, of colours
    engine::Ref<engine::Object> variationPanel;     // the row of colours

    void Show(const InitParams& params);
    void OnBackgroundClick();
    const CarModelInfo::VariantGroup& variantGroup() const { return initParams.variantGroup; }
    bool isVariationChanged = false;
    InitParams initParams;
};
