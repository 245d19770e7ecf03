#include "game/events/common/EventPanel.h"

#include "game/events/common/EventBasics.h"
#include "game/framework/language/Translate.h"

void EventStartPanel::Open(const PanelData& userData) {
    const auto param = userData.Get<StartPanelParam>();
    const bool looksReady = param.isReady || userData.Is<Sample>();
    startBtn->SetActive(looksReady);
    lockedGo->SetActive(!looksReady);
    unlockLevelText->text = Translate("Unlock level {0}", param.nextUnlockLevel);
    avatars_ = param.isReady ? DrawOpponents() : std::vector<std::string>();
}

void EventStartPanel::OnStartClick() {
    ClosePanel();
    if (!avatars_.empty()) FindPlayers(std::exchange(avatars_, {}));
}
