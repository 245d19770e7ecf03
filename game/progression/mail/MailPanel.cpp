/*
 * Runs the mailbox window: pooled rows for the letters, the chosen letter, and the buttons to
 * claim, claim all and delete. The chosen letter is a copy in curMail, while the mailbox rebuilds
 * its own list at each save, so paying has to mark both. Changes in the mailbox come back through
 * its event, which redraws the rows or, if no letter is chosen, picks the first.
 */
#include "game/progression/mail/MailPanel.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/progression/RewardList.h"
#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(MailPanel)
REGISTER(MailItem)
REGISTER(MailEntryButton)

namespace {

MailSystem& Mailbox() { return *MailSystem::Instance(); }

}  // namespace

void MailEntryButton::OnClick() { GameModule::UI->OpenPanel(UIType::MailPanel); }

PanelData MailPanel::SampleData() {
    Mailbox().Register(1);
    Mailbox().Register(2);
    return {};
}

// --- what is seen ---

void MailPanel::OnInit(const PanelData& userData) {
    CommonPopupPanelBase::OnInit(userData);
    Mailbox().changed.Add(this, &MailPanel::OnMailChanged);
}

/// A letter may come while the box is open.
void MailPanel::OnMailChanged() {
    // With a letter chosen only the rows are redrawn, so the text being read stays as it is.
    if (IsOpened) curMail ? ShowRows() : SetDefaultMail();
}

void MailPanel::SetDefaultMail() {
    if (Mailbox().mailInfos.empty())
        SetEmpty();
    else
        SetMessageBox(Mailbox().mailInfos.front());
}

void MailPanel::SetEmpty() {
    curMail.reset();
    ShowRows();
}

void MailPanel::ShowRows() {
    mailItemPool.Clear();
    bool canClaimAny = false;
    for (const MailInfo& mail : Mailbox().mailInfos) {
        const Ref<MailItem> row = mailItemPool.Next<MailItem>();
        row->Init(mail);
        // Init leaves a row unselected, so this must come after it.
        if (curMail && curMail->id == mail.id) row->Selected();
        canClaimAny |= !mail.isClaimedReward;
    }
    // Rows that the loop did not take are left from a longer list, for example after a letter was
    // deleted.
    mailItemPool.HideNotUsed();
    mails->SetActive(curMail.has_value());
    empty->SetActive(!curMail);
    allClaimBtn->Get<Button>()->interactable = canClaimAny;
}

// Taken by value, as callers pass an entry of the mailbox's list or curMail itself, which is then
// assigned to.
void MailPanel::SetMessageBox(MailInfo mailInfo) {
    curMail = std::move(mailInfo);
    // Before the rows are drawn, so that this letter's dot is already gone in them.
    Mailbox().Read(curMail->id);
    ShowRows();
    titleText->SetKey(curMail->title);
    messageText->SetKey(curMail->text);
    // The slots may still show a letter with more rewards. The loop then fills as many as there
    // are both slots and ids: five ids and three slots show three.
    QzUtil::Hide(rewardList);
    for (size_t i = 0; i < std::min(rewardList.size(), curMail->rewardIds.size()); ++i) {
        const std::optional<Reward> reward = GameModule::RewardManager->GetReward(curMail->rewardIds[i]);
        QzUtil::SetActive(rewardList[i], reward.has_value());
        if (reward) rewardList[i]->SetItemInfo(*reward);
    }
    claimBtn->SetActive(!curMail->isClaimedReward);
    deleteBtn->SetActive(curMail->isClaimedReward);
}

// --- its buttons ---

void MailPanel::Pay(const std::vector<Reward>& rewards) {
    GameModule::RewardManager->SaveRewards(rewards);
    if (!rewards.empty()) GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{rewards});
    // Callers have marked the letter in the mailbox; this marks the panel's copy, and showing it
    // again swaps the claim button for the delete button. Both callers make sure that curMail is
    // set.
    curMail->isClaimedReward = true;
    SetMessageBox(*curMail);
}

void MailPanel::ClaimReward() {
    if (!curMail || curMail->isClaimedReward) return;
    // This rebuilds the mailbox's list and redraws the rows, but curMail is a copy and can still
    // name its rewards afterwards.
    Mailbox().ClaimedReward(curMail->id);
    Pay(curMail->Rewards());
}

void MailPanel::AllClaimMailReward() {
    if (!curMail) return;
    std::vector<Reward> merged;
    // Goes through a copy, because ClaimedReward rebuilds mailInfos, which would invalidate the
    // iterators of this loop.
    for (const MailInfo& mail : MailInfos(Mailbox().mailInfos)) {
        if (mail.isClaimedReward) continue;
        Merge(merged, mail.Rewards());
        Mailbox().ClaimedReward(mail.id);
    }
    Pay(merged);
}

void MailPanel::DeleteMail() {
    // The list is rebuilt without the letter before the next line picks the first that is left, or
    // shows the empty box.
    if (curMail) Mailbox().DeleteMail(curMail->id);
    SetDefaultMail();
}

// --- a row ---

void MailItem::Init(const MailInfo& shown) {
    mailInfo = shown;
    title->SetKey(mailInfo.title);
    redDotItem->SetDotState(!Mailbox().IsRead(mailInfo.id));
    // A pooled row may still carry the highlight of the letter it showed before.
    Unselect();
}

void MailItem::Selected() {
    back->sprite = selectedSprite;
    title->color = selectedColor;
}

void MailItem::Unselect() {
    back->sprite = unselectSprite;
    title->color = unselectColor;
}
