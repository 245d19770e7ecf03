#include "game/events/polar_survival/PolarSurvivalGuide.h"

#include "game/events/polar_survival/PolarSurvivalPanel.h"
#include "game/garage/guides/PanelControl.h"
#include "game/garage/story/DialogSystem.h"
#include "game/persistence/savemodel/GameModelManager.h"

using namespace engine;

bool PolarSurvivalGuide::IsStoryTold() const { return SavedPart(&GameModel::dialogModel).isFirstOpenPolarSurvival; }

void PolarSurvivalGuide::TellStory() { DialogSystem::Instance()->CheckPolarSurvivalDialog(); }

Ref<EventStartPanel> PolarSurvivalGuide::OpenStartPanel() {
    PolarSurvivalPanel::OpenAsItStands();
    return GameModule::UI->GetPanel<EventStartPanel>(UIType::PolarSurvivalStartPanel);
}

Ref<Control> PolarSurvivalGuide::GuideBtn() const {
    return PanelControl(UIType::PolarSurvivalPanel, &PolarSurvivalPanel::guideBtn);
}
