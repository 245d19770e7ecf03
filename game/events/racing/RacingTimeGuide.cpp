#include "game/events/common/EventMatchPanel.h"
#include "game/events/racing/RacingPanels.h"
#include "game/events/racing/RacingTimeGameManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/guides/GuideManager.h"
#include "game/garage/guides/GuideSystem.h"
#include "game/garage/guides/PanelControl.h"
#include "game/garage/story/DialogSystem.h"

using engine::Ref;
using engine::Routine;

/// The first time a race opens, the player is led from its start button into it.
void RacingTimeGameManager::StartGuide() {
    GuideSystem::Instance()->StartGuide(GuideState::RacingTimeGuide, []() -> Routine {
        RacingTimeGameManager& race = *Instance();
        DialogSystem::Instance()->CheckRacingTimeDialog();
        co_await engine::Until([] { return !DialogSystem::Instance()->IsShowing(); });
        GameModule::UI->OpenPanel(UIType::RacingTimeStartPanel,
                                  StartPanelParam{race.IsReady(), race.NextUnlockLevel()});
        co_await ShowUntilPressed({PanelControl(UIType::RacingTimeStartPanel, &RacingTimeStartPanel::startBtn)});
        co_await ShowUntilPressed({PanelControl(UIType::EventMatchPanel, &EventMatchPanel::continueBtn)});
        co_await ShowUntilPressed({PanelControl(UIType::RacingTimeGamePanel, &RacingTimeGamePanel::guideBtn)});
    });
}
