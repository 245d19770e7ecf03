#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"
#include "game/shared/ComponentPool.h"

/// Explains the win streak: what waits after each win, and how far the player is.
class StreakInfoPanel : public ScalePopupPanelBase {
    FIELDS(StreakInfoPanel, ScalePopupPanelBase, stage, stages, piece, OnClickClose)

    engine::Ref<engine::Object> stage;   // the template of a step; its parts are Wheel, Number, Pieces and Reached
    engine::Ref<engine::Object> stages;  // where they stand
    engine::Ref<engine::Image> piece;    // the template of what a step gives

    /// The panel before the level, which it has covered, comes back.
    void OnClickClose() { ClosePanel(); }
    void Open(const PanelData& userData) override;

private:
    ComponentPool stageRows_;
};

/// The fire beside the board, in a level that a streak led to: the more wins, the larger.
class EngineEffect : public engine::Component {
    FIELDS(EngineEffect, engine::Component, EngineArray, bg)
    std::vector<engine::Ref<engine::Object>> EngineArray;  // one for each step of the streak
    engine::Ref<engine::Object> bg;

    void OnEnable() override { Show(); }
    void Show();
    void Hide();
};
