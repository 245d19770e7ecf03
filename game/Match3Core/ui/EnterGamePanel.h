#pragma once
#include <array>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"
#include "game/Match3Core/levels/LevelData.h"
#include "game/Match3Core/ui/EnterGameMessage.h"
#include "game/Match3Core/ui/EventButton.h"
#include "game/shared/ComponentPool.h"

namespace Match3Core {

/// A booster that a level can start with: chosen or not, owned or not, free for a time, or locked.
class PreGameBoosterCell : public engine::Component {
    FIELDS(PreGameBoosterCell, engine::Component, itemUnlockImage, itemNumImage, itemNumText, itemBuyImage, selectImage,
           freeObject, freeText, lockText, Select, Buy, ShowLockHint)
public:
    engine::Ref<engine::Object> itemUnlockImage, itemNumImage, itemBuyImage, selectImage, freeObject, lockText;
    engine::Ref<engine::Label> itemNumText, freeText;
    int index = 0;

    void Select();
    void Buy();
    void ShowLockHint();
};

/// Shown before every level: its number, its goals, the boosters to start with.
class EnterGamePanel : public ScalePopupPanelBase {
    FIELDS(EnterGamePanel, ScalePopupPanelBase, ribbon, titleText, hardMark, targetContainer, targetCell, boosterCells,
           streak, levelFail, arrow, doubleReward, StartBtnClick)
public:
    engine::Ref<engine::Image> ribbon;  // the ribbon, in the colour of the difficulty
    engine::Ref<engine::Label> titleText;
    engine::Ref<engine::Label> hardMark;
    engine::Ref<engine::Object> targetContainer, targetCell;
    std::vector<engine::Ref<PreGameBoosterCell>> boosterCells;
    engine::Ref<StreakWidget> streak;
    engine::Ref<engine::Object> levelFail, arrow, doubleReward;

    void Open(const PanelData& userData) override;
    void OnClickCloseBtn() override;
    PanelData SampleData() override { return EnterGameMessage{EnterGameType::GameLose}; }
    void OnUpdate() override;

    void StartBtnClick();
    void ItemBtnClick(int index);
    void OpenShop(int index);
    void LockButtonClick(int index);
    void ShowItem();

private:
    void ShowTarget();
    bool IsSelected(int index) const { return selected_[index]; }
    void UseBoosters();

    EnterGameType _curType = EnterGameType::Normal;
    ComponentPool targetCells_;
    std::optional<LevelData> levelData;
    std::array<bool, 3> selected_{};
};

}  // namespace Match3Core
