/*
 * Switches the mask over the board and pays out a win. The prize is built in one place, so the
 * panel, the popup and the saved reward agree.
 */
#include "game/events/season_battle/SeasonUIManager.h"

#include "game/events/season_battle/SeasonLevelGameManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/persistence/savemodel/GameModelManager.h"

REGISTER(SeasonUIManager)

namespace {
std::vector<Reward> Prize() { return {Reward{.Amount = SeasonUIManager::prize, .IconPath = "Coins"}}; }
}  // namespace

void SeasonUIManager::BlockMaskSwitch(bool isOpen) {
    // Raising works at any time; lowering is refused once gameEnd is set.
    if (isOpen || !SeasonLevelGameManager::Instance()->gameEnd) blockMask->SetActive(isOpen);
}

void SeasonUIManager::GrantWin() {
    // The flag is set before anything is paid, so a second call neither pays nor counts.
    if (std::exchange(isGranted_, true)) return;
    GameModule::RewardManager->SaveRewards(Prize());
    ++SeasonLevelGameManager::Model().passedLevel;
    GameModelManager::Save();
}

void SeasonUIManager::ShowWinPanel() {
    winPanel->Show(Prize());
    GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{Prize()});
    // Does nothing if the win was granted earlier.
    GrantWin();
}
