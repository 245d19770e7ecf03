#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"
#include "game/shared/ComponentPool.h"

struct EventMatchPanelParam {
    int totalPlayerCount = 5;   // with the player
    UIType openPanelType = {};  // what opens when all are there
    PanelData continueParam;    // and with what
    std::vector<std::string> playerAvatars;
    std::function<void()> continueCallback;  // starts the round
};

/// Gathers the other players of a round: four one after the other, or a hundred in a crowd.
class EventMatchPanel : public CommonPanelBase {
    FIELDS(EventMatchPanel, CommonPanelBase, playerCountText, matchPopup, racingTimePanel, polarSurvivalPanel,
           playerSlot, crowdSlot, continueBtn, Continue)
public:
    engine::Ref<engine::Label> playerCountText;
    engine::Ref<engine::Object> matchPopup;                           // says that it searches
    engine::Ref<engine::Object> racingTimePanel, polarSurvivalPanel;  // where few and where many stand
    engine::Ref<engine::Image> playerSlot, crowdSlot;                 // the templates; the first of each is the player
    engine::Ref<engine::Button> continueBtn;

    void OnOpen(const PanelData& userData) override;
    void Continue();
    PanelData SampleData() override;

private:
    engine::Routine Match();
    engine::Routine Crowd();
    void Show(size_t slot);

    EventMatchPanelParam param;
    ComponentPool slots;
};
