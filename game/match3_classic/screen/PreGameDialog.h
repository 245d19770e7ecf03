#pragma once
#include "engine/ui/Button.h"
#include "game/match3_classic/game/Match3GameParams.h"
#include "game/match3_classic/screen/BuyDialogs.h"
#include "game/match3_classic/screen/PreGameTiles.h"
#include "game/match3_classic/screen/RankedBoosters.h"

class RacingTimeGameSidebar;

namespace QzMatch3 {

/// Before a stage: what it asks for or how the win streak stands, and what to start it with. Beside it stand tips,
/// offers or the race.
class PreGameDialog : public StageDialog {
    FIELDS(PreGameDialog, StageDialog, levelDifficultyWidgets, normalDifficultySlyle, hardDifficultySlyle,
           nightmareDifficultySlyle, stageNameLabel, goalsPool, boostersPool, widgetsToHide, starStyle, boostersStyle,
           collectableGoalStyle, rankedBooster, goalGo, streak, leftImg, rightImg, barArray, streakText, leftSprArray,
           rightSprArray, leftBtn, rightBtn, doubleReward, playButton, tipsPage, TipsEnableSaveObject,
           TipsDisableSaveObject, ChangeTipsToPurchase, racingTimeGameSidebar, buyBoosterDialog,
           ButtonCallback_OnPlayButtonClicked, ButtonCallback_Hide, OnLeftBtnClicked, OnRightBtnClicked,
           OnStreakClicked, PlayBack)
public:
    template <class T> using Ref = engine::Ref<T>;
    using Object = engine::Object;

    /// The goals of all boards of a stage; like ones are counted together.
    struct StageGoalsConfig {
        std::vector<GoalConfig> goals;
        void Add(const LevelDefinition& level);
    };

    std::vector<Ref<Object>> widgetsToHide, levelDifficultyWidgets;
    VisualStyleSet normalDifficultySlyle, hardDifficultySlyle, nightmareDifficultySlyle;
    VisualStyleSet starStyle, boostersStyle, collectableGoalStyle;
    Ref<engine::Label> stageNameLabel;
    ComponentPool goalsPool, boostersPool;
    Ref<RankedBoostersContainer> rankedBooster;
    Ref<Object> doubleReward;
    Ref<engine::Button> playButton;
    Ref<BuyBoosterDialog> buyBoosterDialog;

    // The goals and the streak share a place.
    Ref<Object> goalGo, streak, leftBtn, rightBtn;
    Ref<engine::Image> leftImg, rightImg;
    std::vector<Ref<engine::Sprite>> leftSprArray, rightSprArray;  // by the streak's count
    std::vector<Ref<Object>> barArray;
    Ref<engine::Label> streakText;

    std::vector<Ref<Object>> tipsPage;  // one more with each passed stage
    Ref<Object> TipsEnableSaveObject, TipsDisableSaveObject;
    int ChangeTipsToPurchase = 16;  // from so many passed stages on, offers take their place
    Ref<RacingTimeGameSidebar> racingTimeGameSidebar;

    const Match3StagesDB::Stage* stage = nullptr;

    void Show(const Match3StagesDB::Stage& shown, std::function<void()> hidden,
              std::function<void(Match3GameParams)> started);
    void OnBoosterClicked(PreGameDialogBoosterPrefab& tile);
    void ButtonCallback_OnPlayButtonClicked();
    void ButtonCallback_Hide();
    void OnLeftBtnClicked() { ShowStreakArea(true); }
    void OnRightBtnClicked() { ShowStreakArea(false); }
    void OnStreakClicked() {}  // the streak's guide ends on this button; it does no more
    void PlayBack();

    void OnEnable() override;
    void OnDisable() override;
    void OnGoBack(NavigationManager&) override { ButtonCallback_Hide(); }

private:
    void Init();
    void InitGoals();
    void InitStreak();
    void InitBoosters();
    void ShowPlayGuides() const;
    void ShowStreakGuide() const;
    void AddTipsDate();
    bool HasTips() const;
    void ShowStreakArea(bool isShown);
    void OnBuyBoosterCompleted(bool) { Init(); }

    std::function<void()> onHide;
    std::function<void(Match3GameParams)> onStart;
    std::vector<Ref<PreGameDialogBoosterPrefab>> usedBoosters;
    bool isBlurring_ = false;
};

}  // namespace QzMatch3
