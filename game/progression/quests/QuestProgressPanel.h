#pragma once
#include "game/framework/procedure/ProcedureData.h"
#include "game/garage/MainEntryButtons.h"
#include "game/progression/quests/QuestView.h"

/// The way into the quests on the home screen. It also pays quests whose panel the player never saw.
class QuestProgressPanel : public MainEntryBtnBase {
    FIELDS(QuestProgressPanel, MainEntryBtnBase, view)
    engine::Ref<QuestView> view;

    void RefreshAll();
    /// The bar grows to a part of the present quest, through the finished ones `ids`, which are paid at its end.
    engine::Tween PlayAnim(float curProgress, const std::vector<int32_t>& ids);

    void Refresh() override;
    void OnClick() override;
    void Awake() override;
    void Update() override;

private:
    engine::Tween growing_;
    std::optional<PopupData> reward_;  // is paid, and waits to be shown
};
