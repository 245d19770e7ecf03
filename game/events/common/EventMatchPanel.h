#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"

struct EventMatchPanelParam {
    int totalPlayerCount = 5;   // with the player
    UIType openPanelType = {};  // what opens when all are there
    std::vector<std::string> playerAvatars;
    std::function<void()> continueCallback;  // starts the round
    PanelData continueParam;                 // for the panel that opens
};

/// Gathers the other players of a round: four one after the other, or a hundred in a crowd.
class EventMatchPanel : public CommonPanelBase {
    FIELDS(EventMatchPanel, CommonPanelBase, continueBtn, playerCountText, matchPopup, playerAvatars, playerAvatarList,
           racingTimePanel, polarSurvivalPanel, Continue)
public:
    using Slots = std::vector<engine::Ref<engine::Object>>;

    engine::Ref<engine::Button> continueBtn;
    engine::Ref<engine::Label> playerCountText;
    engine::Ref<engine::Object> matchPopup;                           // says that it searches
    Slots playerAvatars;                                              // of the four others
    Slots playerAvatarList;                                           // of the crowd; the first is the player's
    engine::Ref<engine::Object> racingTimePanel, polarSurvivalPanel;  // where few and where many stand

    void OnOpen(const PanelData& userData) override;
    void Continue();
    PanelData SampleData() override;

private:
    void Fill(const Slots& slots, size_t from);
    void Count(size_t here);
    engine::Routine Match();
    engine::Routine Crowd();

    EventMatchPanelParam param_;
};
