#pragma once

#include <array>

#include "engine/animation/Animator.h"
#include "engine/ui/Button.h"
#include "game/framework/ui/PanelBase.h"
#include "game/Match3Core/levels/LevelData.h"
#include "game/Match3Core/ui/EnterGameMessage.h"
#include "game/Match3Core/ui/StreakWidget.h"
#include "game/Match3Core/ui/TargetItemCell.h"

namespace Match3Core {

/// A booster that a level can start with: chosen or not, owned or not, free for a time, or locked.
class PreGameBoosterCell : public engine::Component {
    FIELDS(PreGameBoosterCell, engine::Component, itemUnlockImage, itemNumImage, itemNumText, itemBuyImage, selectImage,
           selectBg, effectObject, freeObject, freeText, lockText)

public:
    engine::Ref<engine::Object> itemUnlockImage, itemNumImage, selectImage, selectBg, effectObject, freeObject,
        lockText;
    engine::Ref<engine::Button> itemBuyImage;
    engine::Ref<engine::Label> itemNumText, freeText;
};

/// Shown before every level: its number, its goals or the win streak, the boosters to start with.
class EnterGamePanel : public CommonPanelBase {
    FIELDS(EnterGamePanel, CommonPanelBase, rect, mask, Title, playBtn, titleImg, playImg, titleText, playText,
           startGameBtn, hardMark, DlgBG3, targetContainer, targetCell, boosterCells, streak, left, right, levelFail,
           mechanic, offers, arrow, doubleReward, StartBtnClick, OnClickCloseBtn, SwitchGoalsAndStreak, FirstBtnClick,
           SecondBtnClick, ThirdBtnClick, FirstLockImageClick, SecondLockImageClick, ThirdLockImageClick)

public:
    engine::Ref<engine::Object> rect;
    engine::Ref<engine::Object> mask;                            // hides the level that is over
    engine::Ref<engine::Image> Title, playBtn;                   // show one ...
    std::vector<engine::Ref<engine::Sprite>> titleImg, playImg;  // ... of these, by the level's difficulty
    engine::Ref<engine::Label> titleText, playText, hardMark;
    engine::Ref<engine::Button> startGameBtn;
    engine::Ref<engine::Object> DlgBG3;  // the goals with their ground; they take turns with the streak
    engine::Ref<engine::Object> targetContainer, targetCell;
    std::vector<engine::Ref<PreGameBoosterCell>> boosterCells;
    engine::Ref<StreakWidget> streak;
    engine::Ref<engine::Object> left, right;
    engine::Ref<engine::Object> levelFail, mechanic;  // after a loss: what is beside the card and behind it
    engine::Ref<engine::Object> offers;               // carries an OfferCarousel
    engine::Ref<engine::Object> arrow, doubleReward;

    void OnInit(const PanelData& userData) override;
    void OnOpen(const PanelData& userData) override { Open(userData); }
    void OnClose() override;
    void OnResume() override;
    void OnUpdate() override;
    void OnGoBack() override { OnClickCloseBtn(); }
    PanelData SampleData() override { return EnterGameMessage{EnterGameType::GameLose}; }

    void Open(const PanelData& userData);
    void ShowLoss(bool shown);
    /// Takes the hints of the locks away.
    void Close(bool isAnim);
    void Show();
    void GetLevelData();
    void ShowTarget();
    void ShowItem();
    void UpdateSelectImage();
    /// In the level where the booster is new, or for a time.
    static bool IsFree(int index);
    bool JudgeCanUse(int index) const;
    void DealBuyBtn(int number, int index);

    void StartBtnClick();
    void OnClickCloseBtn();
    void SwitchGoalsAndStreak();
    void ItemBtnClick(int index);
    void FirstBtnClick() { ItemBtnClick(0); }
    void SecondBtnClick() { ItemBtnClick(1); }
    void ThirdBtnClick() { ItemBtnClick(2); }
    void LockButtonClick(int index);
    void FirstLockImageClick() { LockButtonClick(0); }
    void SecondLockImageClick() { LockButtonClick(1); }
    void ThirdLockImageClick() { LockButtonClick(2); }

private:
    void OpenShop(int index);
    void UseBoosters();
    void StartOffers();
    engine::Routine ShowOffers();
    engine::Routine Leave();

    engine::Ref<engine::Animator> _dialog, _transAnim;  // of the body, and of the offers beside it
    EnterGameType _curType = EnterGameType::Normal;
    ComponentPool targetCells_;
    std::optional<LevelData> levelData;
    std::array<int, 3> selectIndex{-1, -1, -1};  // 1 where the booster is chosen
    std::array<bool, 3> timed_{};                // its clock is shown
    bool offersShown_ = false, leaving_ = false;
};

}  // namespace Match3Core
