#pragma once

#include <map>

#include "engine/ui/CanvasGroup.h"
#include "game/Match3Core/element/GoalDisplay.h"
#include "game/Match3Core/ui/BoosterBar.h"
#include "game/Match3Core/ui/TargetItemCell.h"

namespace Match3Core {

/// What stands around the board of a level: its number, the moves left, the goals, the boosters and the settings.
/// It is there before the board is.
class UIMainGamePanel : public BoosterBar, public GoalDisplay {
    FIELDS(UIMainGamePanel, BoosterBar, targetInfoPanel, gameBoosterPanel, settingPanel, btnSetting, targetRoot,
           goldRoot, targetCell, moveText, levelText, goldText, goldIcon, TapToSkip, PingYu, sssss, BtnSettingClicked,
           BtnPassClicked, BtnFailClicked)

public:
    static engine::Ref<UIMainGamePanel> Instance();

    engine::Ref<engine::Object> targetInfoPanel, gameBoosterPanel, settingPanel, targetRoot, goldRoot, targetCell,
        goldIcon, TapToSkip;
    engine::Ref<engine::Button> btnSetting;
    engine::Ref<engine::Label> moveText, levelText, goldText;
    int sssss = 195;      // so much more height of the display brings a unit more into the camera
    float matchRate = 1;  // how much more than 3.8 units it shows

    /// Shows a level that has just been built, and follows it.
    void Attend(Match3Logic& logic);
    void SetLevelText(int level);
    void SetMoveText(int moves);
    /// An icon with its number for every goal.
    void InitTargetInfo(const std::map<int, int>& targetDic);

    void BtnSettingClicked();
    void BtnPassClicked();  // for developers: won ...
    void BtnFailClicked();  // ... or out of moves

    engine::Vec3 GetCollectEndPos(int goal) const override;
    engine::Vec3 goldPos() const override;
    engine::Vec3 MovesPosition() const override;
    void UpdateTargetNum(int goal) override;
    void Congratulate() override;
    void ActiveCoinCollection(bool active) override;
    void UpdateCoinNumInGameScene(int num) override;
    void SetCanSkipFinish(bool can) override;
    /// Ends the show after a won level at once.
    void SkipFinish();

    void Awake() override;
    void Begin() override;
    void Update() override { FitCamera(); }
    void LateUpdate() override;

    // --- the game itself calls none of these ---
    /// Copies of a cell, one for each goal that is still open.
    std::vector<engine::Ref<TargetItemCell>> CopyOpenGoals(const engine::Ref<TargetItemCell>& cell) const;
    /// Words of praise over the board, by the number of their picture in GeneralConfig. They would cover what the
    /// player looks for next.
    void ActivePingYu(int picture);
    engine::Ref<engine::Image> PingYu;                                   // its picture
    engine::Vec3 GetGoldEndPos() const { return goldIcon->Position(); }  // in the world
    int GetCollectGoldNum() const { return collectGoldNum; }
    bool IsCanSkipFinish() const { return _isCanSkipFinish; }

private:
    struct Goal {
        engine::Ref<TargetItemCell> cell;
        engine::Ref<engine::Object> gou;  // its tick
        int shown = 0;
    };

    engine::Rect BoardWindow(const engine::Object& space) const override;
    void FitCamera();
    void SlideOut();

    std::map<int, Goal> goals_;
    ComponentPool goalCells_;
    bool _isCanSkipFinish = false;
};

}  // namespace Match3Core
