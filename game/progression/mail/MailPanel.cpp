#include "game/progression/mail/MailPanel.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/progression/mail/MailSystem.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/store/Pass.h"

using namespace engine;

REGISTER(MailPanel)
REGISTER(MailItem)
REGISTER(MailEntryButton)

namespace {
MailSystem& Mailbox() { return *MailSystem::Instance(); }
}  // namespace

void MailEntryButton::Refresh() {
    const auto card = Pass::Of(IAPItemIndex::Week);
    SetActive(card && card->IsUnlock());
}
void MailEntryButton::OnClick() {
    QzSoundSystem::Play(SFXType::ButtonPress);
    GameModule::UI->OpenPanel(UIType::MailPanel);
}

void MailPanel::Open(const PanelData&) {
    const std::vector<int> mails = Mailbox().GetMails();
    SetMessageBox(mails.empty() ? 0 : mails.front());
}

PanelData MailPanel::SampleData() {
    Mailbox().Register(1);
    Mailbox().Register(2);
    return {};
}

void MailPanel::SetMessageBox(int id) {
    curMail = id;
    const std::vector<int> mails = Mailbox().GetMails();
    mailItemPool.Clear();
    bool canClaimAny = false;
    for (int mail : mails) {
        const Ref<MailItem> row = mailItemPool.Next<MailItem>();
        row->id = mail;
        row->Show(mail == id);
        canClaimAny = canClaimAny || !Mailbox().IsClaimed(mail);
    }
    mailItemPool.HideNotUsed();
    allClaimBtn->SetActive(canClaimAny && mails.size() > 1);

    const MailData* mail = Mailbox().GetMailInfoById(id);
    letter->SetActive(mail);
    empty->SetActive(!mail);
    if (!mail) return;
    titleText->SetKey(mail->title);
    messageText->SetKey(mail->text);
    rewardPool.Clear();
    for (const Reward& reward : Mailbox().GetRewards(id)) rewardPool.Next<RewardItemView>()->SetItemInfo(reward);
    rewardPool.HideNotUsed();
    claimBtn->SetActive(!Mailbox().IsClaimed(id));
    deleteBtn->SetActive(Mailbox().IsClaimed(id));
}

void MailPanel::Pay(const std::vector<int>& ids) {
    const std::vector<Reward> rewards = Mailbox().Claim(ids);
    if (!rewards.empty()) GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{rewards});
    SetMessageBox(curMail);
}

void MailPanel::ClaimReward() { Pay({curMail}); }
void MailPanel::AllClaimMailReward() { Pay(Mailbox().GetMails()); }

void MailPanel::DeleteMail() {
    Mailbox().DeleteMail(curMail);
    Open({});
}

void MailItem::Show(bool selected) {
    title->SetKey(Mailbox().GetMailInfoById(id)->title);
    back->sprite = Assets::Get<Sprite>(selected ? "ui/row_gold" : "ui/row_cream");
    dot->SetActive(!Mailbox().IsRead(id));
}

void MailItem::OnClickBtn() {
    Mailbox().Read(id);
    GetInParents<MailPanel>()->SetMessageBox(id);
}
