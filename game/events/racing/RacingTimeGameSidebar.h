#pragma once
#include "engine/ui/Image.h"
#include "game/shared/format/Countdown.h"

/// A row of the sidebar.
class RacingTimePlayerViewItem : public engine::Component {
    FIELDS(RacingTimePlayerViewItem, engine::Component, passedLevelText, rankText, avatarImg, itemBg,
           playerItemBgSprite, normalItemBgSprite)
public:
    struct InitParam {
        int passedLevel = 0, ranking = 0;
        std::string avatarPath;
        bool isPlayer = false;
    };

    engine::Ref<engine::Label> passedLevelText;
    engine::Ref<engine::Label> rankText;  // for those without a medal
    engine::Ref<engine::Image> avatarImg, itemBg;
    engine::Ref<engine::Sprite> playerItemBgSprite, normalItemBgSprite;

    void Init(const InitParam& param);
};

/// The places of a running race, beside the window before a level.
class RacingTimeGameSidebar : public engine::Component {
    FIELDS(RacingTimeGameSidebar, engine::Component, countdownText, playerViewItems, Show, Hide)
public:
    engine::Ref<Countdown> countdownText;
    std::vector<engine::Ref<RacingTimePlayerViewItem>> playerViewItems;  // by place

    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }
    void Init();

    void OnEnable() override;
};
