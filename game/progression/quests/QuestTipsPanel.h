#pragma once
#include "engine/ui/Button.h"
#include "game/progression/quests/QuestView.h"
#include "game/store/TipPopup.h"

/// Introduces a group of quests. However it is closed, the group begins.
class QuestTipsPanel : public TipPopup {
    FIELDS(QuestTipsPanel, TipPopup, view, descText, startBtn)
    engine::Ref<QuestView> view;
    engine::Ref<engine::Label> descText;
    engine::Ref<engine::Button> startBtn;

    void OnClickPlayBtn();

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    void OnClose() override;

private:
    void ShowGroup();
    engine::Routine PointAtStart();
};
