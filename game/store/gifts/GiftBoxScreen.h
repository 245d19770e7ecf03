#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/persistence/economy/Gift.h"
#include "game/shared/ComponentPool.h"
#include "game/store/gifts/UIWaitForTap.h"

/// A screen of the stack that grants a list of gifts and hands it over in a box: one tap opens it, the next ends the
/// screen, and a video in between triples the gifts.
///
///     NavigationManager::instance()->GetObject<GiftBoxScreen>()->Show({.title = "Gift Box", .giftsDefinition = list});
class GiftBoxScreen : public engine::Component {
    FIELDS(GiftBoxScreen, engine::Component, widgetsToHide, giftBoxContainer, giftBoxAnimator, waitForTap,
           openContainer, giftItemPool, titleText, padding, goBtnAd, boxImage, boxLevel2, giftBoxInAnimationName,
           openBoxImage, openBoxLevel2, backgrounds, bg, ButtonCallback_OnADX3)
    using GiftType = ::GiftType;
    using Gift = ::Gift;
    using GiftsDefinition = ::GiftsDefinition;

    struct ShowArguments {
        int boxType = 0;                                 // any other shows the second box
        std::string title;                               // a key of the language table, or the words
        std::function<void()> onComplete;                // none: the screen pops itself
        std::optional<GiftsDefinition> giftsDefinition;  // none: a sample of everything
        bool isGranted = false;                          // the player has them already: they are only shown
    };

    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    engine::Ref<engine::Object> giftBoxContainer;  // the closed box
    engine::Ref<engine::Animator> giftBoxAnimator;
    engine::Ref<UIWaitForTap> waitForTap;
    engine::Ref<engine::Object> openContainer;
    ComponentPool giftItemPool;
    engine::Ref<engine::Label> titleText;
    float padding = 10;  // between two gifts
    engine::Ref<engine::Object> goBtnAd;
    engine::Ref<engine::Image> boxImage, openBoxImage;
    engine::Ref<engine::Sprite> boxLevel2, openBoxLevel2;
    std::string giftBoxInAnimationName;
    std::vector<engine::Ref<engine::Sprite>> backgrounds;  // the next one every twenty levels
    engine::Ref<engine::Image> bg;

    void Show(ShowArguments arguments);
    void ButtonCallback_OnADX3();

    void Awake() override {
        firstBox_ = boxImage->sprite;
        firstOpenBox_ = openBoxImage->sprite;
    }
    void OnEnable() override;
    void Update() override { animation.Step(); }

private:
    void Init(const ShowArguments& arguments);
    void LayOutGifts(int ratio);
    engine::Routine InAnimation();

    ShowArguments showArguments;
    engine::Routine animation;
    engine::Ref<engine::Sprite> firstBox_, firstOpenBox_;
    bool isShown_ = false;  // so that coming back from under another screen gives nothing more
    std::shared_ptr<bool> bX3 = std::make_shared<bool>();  // of this showing; a video may outlast it
};
