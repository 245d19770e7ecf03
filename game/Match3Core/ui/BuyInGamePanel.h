#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/framework/ui/PanelBase.h"
#include "game/Match3Core/levels/LocalizationText.h"
#include "game/Match3Core/runtime/ElementType.h"

namespace Match3Core {

/// Sells three of a booster for coins. It is opened with the booster's DropType.
class BuyInGamePanel : public ScalePopupPanelBase {
    FIELDS(BuyInGamePanel, ScalePopupPanelBase, buyBtn, titleText, itemDescriptionText, itemImage, coinCost, buyCount,
           BuyBtnCLick)
public:
    static constexpr int buyItemNumber = 3;

    engine::Ref<engine::Button> buyBtn;
    engine::Ref<LocalizationText> titleText, itemDescriptionText;
    engine::Ref<engine::Label> coinCost, buyCount;
    engine::Ref<engine::Image> itemImage;

    void Open(const PanelData& userData) override;
    void Show(const PanelData& obj);
    void OnUpdate() override;  // the purse may be filled in the shop meanwhile
    void OnClose() override;
    void BuyBtnCLick();
    PanelData SampleData() override { return DropType::Spoon; }

private:
    DropType buyIndex = DropType::None;
    int coinCostNumber = 0;
    bool blocked_ = false;  // the board waits
};

}  // namespace Match3Core
