#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/framework/ui/ScrollHelpers.h"
#include "game/Match3Core/ui/OfferCarousel.h"
#include "game/store/shop/ShopExpToggleTool.h"
#include "game/store/shop/ShopRowContents.h"

struct ShopPanelRreshEventArgs;

ENUM(ShopExposurePanelType, int, PreGameDialog, Continue, BuyBoosterDialog, RefillLive)

/// One offer of the carousel, a row of `TbIAPShop`.
class ShopExposureItemView : public engine::Component {
    FIELDS(ShopExposureItemView, engine::Component, buyButton, buyButtonText, tittleGroup, tittleText, picture,
           battlePassLook, weeklyLook, monthlyLook, starterLook, extraMovesBadge, extraLivesBadge, onlyonceText,
           contents)
    int configId = 0;
    engine::Ref<engine::Button> buyButton;
    engine::Ref<engine::Label> buyButtonText, tittleText;
    engine::Ref<engine::Object> tittleGroup;
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Object> battlePassLook, weeklyLook, monthlyLook, starterLook;
    engine::Ref<engine::Object> extraMovesBadge, extraLivesBadge, onlyonceText;
    engine::Ref<ShopRowContents> contents;

    void Init(int id);
    /// 0 points out the extra moves, 1 the lives, 2 both.
    void SetBattlePassParam(int index);

private:
    void Buy();
    void OnBought();
};

/// A few offers beside a dialog of a level, which turn by themselves. The dialog shows and hides it:
///
///     offers->Init(ShopExposurePanelType::Continue);
///     offers->SetActive(offers->NeedShow());
class ShopExposurePanel : public engine::Component, public Match3Core::OfferCarousel {
    FIELDS(ShopExposurePanel, engine::Component, toggleTool, scrollRect, card, width)
    engine::Ref<ShopExpToggleTool> toggleTool;
    engine::Ref<UIScrollRect> scrollRect;
    engine::Ref<ShopExposureItemView> card;  // the template
    float width = 420;                       // of a page

    std::vector<int> needshowItemIds;  // in the order of the pages
    int currentIndex = 0;

    /// The first call chooses the offers. The action runs when the last of them has gone.
    void Init(ShopExposurePanelType type, std::function<void()> action = {});
    void InitBeforeLevel(std::function<void()> whenEmpty) override {
        Init(ShopExposurePanelType::PreGameDialog, std::move(whenEmpty));
    }
    /// Whether the player is far enough, and there is something left to buy.
    bool NeedShow() override;
    void Refresh();
    void Check();
    /// Turns the dialog's own pages instead of offers: their numbers, and their views in the list's content.
    void SetNeedshowItemIdsAndItemsDic(const std::vector<std::pair<int, engine::Ref<engine::Object>>>& pages);

    void Begin() override;
    void OnEnable() override;
    void Update() override;

    // --- the game itself calls none of these ---
    /// What the starter card's badges point out: 0 extra moves, 1 extra lives, 2 both. `Init` chooses that itself.
    void SetBattlePassParam(int type);

private:
    void ShowPage(int index, float seconds);
    void OnEndDrag();
    void OnShopChanged(ShopPanelRreshEventArgs&);

    std::vector<int> configIds;
    std::function<void()> emptyAction;
    std::map<int, engine::Ref<ShopExposureItemView>> itemsDic;
    bool isInit = false, onDrag = false;
    int battlepassType = 0, startPageJumpNum = 0;
    float scorllTimer = 5;
    engine::Tween turning_;
};
