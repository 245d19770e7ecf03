#pragma once
#include "game/match3_classic/screen/StageDialogs.h"
#include "game/match3_classic/screen/StageState.h"
#include "game/shared/ComponentPool.h"

namespace QzMatch3 {

/// A booster that the stage can start with; chosen or not, for sale when there is none.
class PreGameDialogBoosterPrefab : public engine::Component {
    FIELDS(PreGameDialogBoosterPrefab, engine::Component, picture, count, owned, forSale, chosen, timed,
           ButtonCallback_OnClick)
public:
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Label> count;
    engine::Ref<engine::Object> owned, forSale, chosen, timed;
    BoosterType type{};
    bool active = false;

    void Init(BoosterType shown);
    void Refresh();
    void ButtonCallback_OnClick();
};

/// Before a stage: what it asks for, and what to start it with.
class PreGameDialog : public StageDialog {
    FIELDS(PreGameDialog, StageDialog, title, goals, boosters, difficulties, doubleReward,
           ButtonCallback_OnPlayButtonClicked, ButtonCallback_Hide)
public:
    engine::Ref<engine::Label> title;
    engine::Ref<engine::Object> goals, boosters, doubleReward;
    std::vector<engine::Ref<engine::Object>> difficulties;

    void Show(const Match3StagesDB::Stage& stage, std::function<void()> onHide,
              std::function<void(Match3GameParams)> onStart);
    void ButtonCallback_OnPlayButtonClicked();
    void ButtonCallback_Hide();

    /// Like goals of the stage's boards together.
    static std::vector<GoalConfig> GoalsOf(const std::vector<const LevelDefinition*>& levels);

private:
    const Match3StagesDB::Stage* stage_ = nullptr;
    std::function<void()> onHide_;
    std::function<void(Match3GameParams)> onStart_;
    std::vector<engine::Ref<PreGameDialogBoosterPrefab>> usedBoosters_;
    ComponentPool goalCells_, boosterTiles_;
};

}  // namespace QzMatch3
