#pragma once
#include <map>

#include "engine/core/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "game/Match3Core/element/GoalDisplay.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/BoosterBar.h"
#include "game/shared/ComponentPool.h"

namespace Match3Core {

/// What stands around the board of a level: its number, the moves left, the goals, the boosters and the settings.
/// It is there before the board is.
class UIMainGamePanel : public engine::Component, public GoalDisplay {
    FIELDS(UIMainGamePanel, engine::Component, targetInfoPanel, gameBoosterPanel, btnSetting, settingPanel, targetRoot,
           goldRoot, targetCell, moveText, levelText, goldText, goldIcon, TapToSkip, PingYu, boosters,
           BtnSettingClicked)
public:
    static engine::Ref<UIMainGamePanel> Instance();

    engine::Ref<engine::Object> targetInfoPanel, gameBoosterPanel, settingPanel, targetRoot, goldRoot, targetCell,
        goldIcon, TapToSkip;
    engine::Ref<engine::Button> btnSetting;
    engine::Ref<engine::Label> moveText, levelText, goldText;
    engine::Ref<engine::Label> PingYu;  // praise for a turn
    engine::Ref<BoosterBar> boosters;

    /// Shows a level that has just been built, and follows it.
    void Attend(Match3Logic& logic);
    void SetLevelText(int level);
    void SetMoveText(int moves);
    /// An icon with its number for every goal.
    void InitTargetInfo(const std::map<int, int>& targetDic);
    void ActivePingYu(int praise);
    void BtnSettingClicked();
    /// Notes what the level pays as it stands, so that it is not lost with the game.
    void KeepReward();

    engine::Vec3 GetCollectEndPos(int goal) const override;
    engine::Vec3 GoldPosition() const override;
    engine::Vec3 MovesPosition() const override;
    void UpdateTargetNum(int goal) override;
    void Congratulate() override;
    void ActiveCoinCollection() override;
    void UpdateCoinNumInGameScene(int num) override;
    void SetCanSkipFinish(bool can) override;
    bool IsCanSkipFinish() const { return canSkip_; }
    /// Ends the show after a won level at once.
    void SkipFinish();

    void Awake() override;
    void LateUpdate() override;

private:
    struct Goal {
        engine::Ref<engine::Object> icon, done;
        engine::Ref<engine::Label> text;
        int shown = 0;
    };
    void SlideOut();

    std::map<int, Goal> goals_;
    ComponentPool goalCells_;
    bool canSkip_ = false;
};

}  // namespace Match3Core
