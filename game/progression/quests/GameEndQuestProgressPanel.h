#pragma once
#include "engine/ui/Button.h"
#include "game/framework/ui/PanelBase.h"
#include "game/progression/quests/QuestView.h"

/// After a won level: what it brought flies into the quest, which grows, and through all those that are finished.
class GameEndQuestProgressPanel : public CommonPanelBase {
    FIELDS(GameEndQuestProgressPanel, CommonPanelBase, view, button, targetCollect, collectImg, targetNum)
    engine::Ref<QuestView> view;
    engine::Ref<engine::Button> button;  // closes it once the rewards are paid
    engine::Ref<engine::Object> targetCollect;
    engine::Ref<engine::Image> collectImg;
    engine::Ref<engine::Label> targetNum;

    engine::Tween PlayAnim(float curProgress, const std::vector<int32_t>& ids);

    void OnInit(const PanelData&) override { start_ = targetCollect->AnchoredPosition(); }
    void OnOpen(const PanelData& userData) override;
    void OnClose() override;
    PanelData SampleData() override;

private:
    engine::Vec2 start_{0};
    engine::Tween playing_;
};
