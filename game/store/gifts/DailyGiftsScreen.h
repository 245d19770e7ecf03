#pragma once
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "game/shared/ComponentPool.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/view/VisualStyleSet.h"

/// One day of the calendar.
class DailyGiftsScreenGiftCard : public engine::Component {
    FIELDS(DailyGiftsScreenGiftCard, engine::Component, gift, label, widgetsToHide, selectedStyle, canvasGroup,
           alphaWenNotSelected)
    engine::Ref<engine::Object> gift;
    engine::Ref<engine::Label> label;
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    VisualStyleSet selectedStyle;
    engine::Ref<engine::CanvasGroup> canvasGroup;
    float alphaWenNotSelected = 0.85f;

    void Init(int index, float giftScale, bool isSelected);
};

/// A calendar of a week's gifts, as a screen of the stack. A tap anywhere hands out today's, once a day.
class DailyGiftsScreen : public QzMatch3::UILayer {
    FIELDS(DailyGiftsScreen, QzMatch3::UILayer, smallGiftPanels, bigGiftPanels, scalingTransform, screenSizePercent,
           padding, hint, ButtonCallback_OnBackgroundClick)
    ComponentPool smallGiftPanels, bigGiftPanels;
    engine::Ref<engine::Object> scalingTransform;
    float screenSizePercent = 0.9f;  // that the calendar may fill
    int padding = 1;
    engine::Ref<engine::Label> hint;  // says what a tap does

    void Init();
    void ButtonCallback_OnBackgroundClick();

    void OnEnable() override { Init(); }
    void Update() override;
};
