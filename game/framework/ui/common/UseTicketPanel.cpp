#include "game/framework/ui/common/UseTicketPanel.h"

#include "game/framework/core/GameModule.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(UseTicketPanel)

void UseTicketPanel::OnInit(const PanelData& userData) {
    CommonPopupPanelBase::OnInit(userData);
    yesButton->onClick.Add(this, &UseTicketPanel::UseTicket);
    noButton->onClick.Add(this, &UseTicketPanel::OnClickCloseBtn);
}

void UseTicketPanel::Open(const PanelData& userData) {
    QzSoundSystem::Play(SFXType::TipOpen);
    if (!userData.Is<AdsRewardData>()) return;
    asked = userData.Get<AdsRewardData>();
    ticketNum->text = std::to_string(PlayerInventory::instance()->GetTicketItemCount());
}

void UseTicketPanel::Close() {
    QzSoundSystem::Play(SFXType::TipClose);
    SetActive(false);
}

void UseTicketPanel::UseTicket() {
    PlayerInventory::instance()->UseTicketItem(1);
    ClosePanel();
    const auto grant = asked.Callback;  // it may ask for the next video, and so open this panel again
    if (grant) grant();
}

void UseTicketPanel::OnClickCloseBtn() {
    ClosePanel();
    const AdsRewardData video = asked;
    GameModule::Ads->ShowReward(video.Type, video.Callback, false);
}
