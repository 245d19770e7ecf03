#include "game/events/common/EventMatchPanel.h"
#include "game/events/polar_survival/PolarPanels.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/guides/GuideManager.h"
#include "game/garage/guides/GuideSystem.h"
#include "game/garage/guides/PanelControl.h"
#include "game/garage/story/DialogSystem.h"

using engine::Routine;

/// The first time a round opens, the player is led from its start button onto the ice.
void PolarSurvivalManager::StartGuide() {
    GuideSystem::Instance()->StartGuide(GuideState::PolarSurvivalGuide, []() -> Routine {
        PolarSurvivalManager& event = *Instance();
        DialogSystem::Instance()->CheckPolarSurvivalDialog();
        co_await engine::Until([] { return !DialogSystem::Instance()->IsShowing(); });
        GameModule::UI->OpenPanel(UIType::PolarSurvivalStartPanel,
                                  StartPanelParam{event.IsReady(), event.NextUnlockLevel()});
        co_await ShowUntilPressed({PanelControl(UIType::PolarSurvivalStartPanel, &PolarSurvivalStartPanel::startBtn)});
        co_await ShowUntilPressed({PanelControl(UIType::EventMatchPanel, &EventMatchPanel::continueBtn)});
        co_await ShowUntilPressed({PanelControl(UIType::PolarSurvivalPanel, &PolarSurvivalPanel::guideBtn)});
    });
}
