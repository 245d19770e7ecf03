#include "game/match3_classic/screen/OutMovesPanel.h"

#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/StageScreens.h"
#include "game/persistence/economy/PlayerInventory.h"

namespace QzMatch3 {

REGISTER(OutMovesPanel)

void OutMovesPanel::Open(const PanelData& userData) {
    data_ = userData.Get<OutMovesRewardData>();
    if (data_.game && data_.game->gameScreen) data_.game->gameScreen->DoEndHide();
    QzSoundSystem::Play(SFXType::TipOpen);
    itemNum->text = std::to_string(PlayerInventory::instance()->GetStepItemCount());
    words->text = Translated("ItemGivesMoves", movesOfItem);
    continueButton->onClick.Clear();
    continueButton->onClick.Add(this, &OutMovesPanel::OnContinue);
    backButton->onClick.Clear();
    backButton->onClick.Add(this, &OutMovesPanel::OnClickCloseBtn);
}

void OutMovesPanel::Close() {
    QzSoundSystem::Play(SFXType::TipClose);
    data_ = {};
    SetActive(false);
}

void OutMovesPanel::OnContinue() {
    const OutMovesRewardData data = std::exchange(data_, {});
    if (data.game && data.game->gameScreen) data.game->gameScreen->DoEndShow();
    QzSoundSystem::Play(SFXType::ButtonPress);
    ClosePanel();
    data.callBack(data.game);
}

void OutMovesPanel::OnClickCloseBtn() {
    const OutMovesRewardData data = std::exchange(data_, {});
    QzSoundSystem::Play(SFXType::ButtonPress);
    ClosePanel();
    data.notUseCallBack();
}

}  // namespace QzMatch3
