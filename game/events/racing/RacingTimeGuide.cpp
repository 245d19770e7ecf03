/*
 * Supplies the race's own steps to the shared event guide: the check whether the story was told,
 * the story itself, the start panel and the button to press.
 */
#include "game/events/racing/RacingTimeGuide.h"

#include "game/events/racing/RacingTimeGameManager.h"
#include "game/events/racing/RacingTimeGamePanel.h"
#include "game/garage/guides/PanelControl.h"
#include "game/garage/story/DialogSystem.h"
#include "game/persistence/savemodel/GameModelManager.h"

using namespace engine;

bool RacingTimeGuide::IsStoryTold() const { return SavedPart(&GameModel::dialogModel).isFirstOpenRacingTime; }

void RacingTimeGuide::TellStory() { DialogSystem::Instance()->CheckRacingTimeDialog(); }

Ref<EventStartPanel> RacingTimeGuide::OpenStartPanel() {
    RacingTimeGameManager& race = *RacingTimeGameManager::Instance();
    // The panel has to be opened before it is fetched below; its parameters tell whether the race
    // is ready and which level unlocks it.
    GameModule::UI->OpenPanel(UIType::RacingTimeStartPanel, StartPanelParam{race.IsReady(), race.NextUnlockLevel()});
    return GameModule::UI->GetPanel<EventStartPanel>(UIType::RacingTimeStartPanel);
}

Ref<Control> RacingTimeGuide::GuideBtn() const {
    return PanelControl(UIType::RacingTimeGamePanel, &RacingTimeGamePanel::guideBtn);
}
