#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"
#include "game/persistence/economy/RewardItemView.h"
#include "game/shared/ComponentPool.h"

/// Base of the popups out of which rewards fly to their places, one after another. They show what was granted already.
class FlyingRewardsPanel : public PanelBase {
    FIELDS(FlyingRewardsPanel, PanelBase, cell, tagetPoints1, tagetPoints2, tagetPoints3, tagetPoints4, tagetPoints5,
           tagetPoints6, tagetPoints7, tagetPoints8, tagetPoints9, tagetPoints10, shootPos, rays, OnClickClose)

    using Points = std::vector<engine::Ref<engine::Object>>;

    engine::Ref<RewardItemView> cell;  // the template
    /// Where the cells come to stand: the third list when there are three.
    Points tagetPoints1, tagetPoints2, tagetPoints3, tagetPoints4, tagetPoints5, tagetPoints6, tagetPoints7,
        tagetPoints8, tagetPoints9, tagetPoints10;
    engine::Ref<engine::Object> shootPos;  // where they come from
    engine::Ref<engine::Object> rays;      // turn while the popup is open

    static constexpr size_t kMostCells = 10;

    void OnClickClose() { ClosePanel(); }
    void OnGoBack() override { ClosePanel(); }
    void OnInit(const PanelData& userData) override;
    void OnPause() override {}
    void OnResume() override {}
    void OnClose() override;

protected:
    void FadeIn();
    void MakeCells(const std::vector<Reward>& rewards);
    void ClearCells();
    engine::Routine Reveal();

private:
    engine::Tween Fade(float alpha);
    void Fly(const engine::Ref<engine::Object>& shown, engine::Vec3 from);
    std::vector<Points> tagetPointsList;
    std::vector<engine::Ref<engine::Object>> goList;  // the cells of this showing
};

ENUM(RewardBgType, int, Normal, ShowCar)

struct RewardPopupUserData {
    std::vector<Reward> Rewardslist;
    RewardBgType BgType = RewardBgType::Normal;  // ShowCar stands on black, for the end of a show
};

class RewardPopup : public FlyingRewardsPanel {
    FIELDS(RewardPopup, FlyingRewardsPanel, bg, bgSprites)

    engine::Ref<engine::Image> bg;
    std::vector<engine::Ref<engine::Sprite>> bgSprites;  // the first is the usual one

    void OnOpen(const PanelData& userData) override;
    PanelData SampleData() override;
};

/// A gift box that wobbles until it is tapped.
struct RewardBoxUserData {
    std::vector<Reward> rewards;
    std::string box;  // its pictures are this name with "_close" and "_open"
};

class RewardBoxPopup : public FlyingRewardsPanel {
    FIELDS(RewardBoxPopup, FlyingRewardsPanel, boxImage, boxOpenFx, boxTraget, tapToOpenButton, tapText, OnTap)

    engine::Ref<engine::Image> boxImage;
    engine::Ref<engine::Object> boxOpenFx;
    engine::Ref<engine::Object> boxTraget;  // where the box goes when it opens
    engine::Ref<engine::Button> tapToOpenButton;
    engine::Ref<engine::Label> tapText;  // says what a tap does

    /// Opens the box, and closes the popup once everything has come out.
    void OnTap();

    void OnInit(const PanelData& userData) override;
    void OnOpen(const PanelData& userData) override;
    void OnClose() override;
    void OnGoBack() override {}
    PanelData SampleData() override;

protected:
    bool isOpened = false;  // and everything has come out

private:
    engine::Routine Open();
    engine::Tween opening;
    std::string box;
    engine::Vec2 boxImageOriginPos{0};
};

/// Rewards with a title and some words, on a panel of paper.
struct RewardPanelInfo {
    std::string Title, Desc, ButtonDesc;
    std::vector<Reward> Rewards;
};

class GetRewardsPopupPanel : public CommonPopupPanelBase {
    FIELDS(GetRewardsPopupPanel, CommonPopupPanelBase, TitleText, DescText, ButtonText, GridTrans)

    engine::Ref<engine::Label> TitleText, DescText, ButtonText;
    engine::Ref<engine::Object> GridTrans;
    void Open(const PanelData& userData) override;
    void Close() override;
    PanelData SampleData() override;

private:
    void ReturnCells();
};
