#pragma once
#include "engine/ui/Button.h"
#include "game/framework/reddot/RedDotItem.h"
#include "game/framework/ui/PanelBase.h"
#include "game/garage/MainEntryButtons.h"
#include "game/persistence/economy/RewardItemView.h"
#include "game/progression/mail/MailSystem.h"
#include "game/shared/ComponentPool.h"

/// The mailbox: letters on the left, the chosen one on the right.
class MailPanel : public CommonPopupPanelBase {
    FIELDS(MailPanel, CommonPopupPanelBase, claimBtn, deleteBtn, allClaimBtn, titleText, messageText, rewardList, mails,
           empty, mailItemPool, ClaimReward, DeleteMail, AllClaimMailReward)
    engine::Ref<engine::Object> claimBtn, deleteBtn, allClaimBtn;
    engine::Ref<engine::Label> titleText, messageText;
    std::vector<engine::Ref<RewardItemView>> rewardList;  // a slot for each reward id of a letter
    engine::Ref<engine::Object> mails, empty;             // what stands there with and without letters
    ComponentPool mailItemPool;
    std::optional<MailInfo> curMail;

    void SetDefaultMail();
    /// Opens a letter, which is read then.
    void SetMessageBox(MailInfo mailInfo);
    void SetEmpty();
    void ClaimReward();
    /// Pays all letters, with one entry for each kind of reward.
    void AllClaimMailReward();
    void DeleteMail();

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData&) override { SetDefaultMail(); }
    PanelData SampleData() override;

private:
    void ShowRows();
    void OnMailChanged();
    void Pay(const std::vector<Reward>& rewards);
};

/// The way to the mailbox.
class MailEntryButton : public MainEntryBtnBase {
    FIELDS(MailEntryButton, MainEntryBtnBase)
    void Refresh() override {}
    void OnClick() override;
};

/// A letter in the list.
class MailItem : public engine::Component {
    FIELDS(MailItem, engine::Component, title, back, redDotItem, selectedSprite, unselectSprite, selectedColor,
           unselectColor, OnClickBtn)
    engine::Ref<engine::Label> title;
    engine::Ref<engine::Image> back;
    engine::Ref<RedDotItem> redDotItem;  // not read yet
    engine::Ref<engine::Sprite> selectedSprite, unselectSprite;
    engine::Color selectedColor, unselectColor;
    MailInfo mailInfo;

    void Init(const MailInfo& shown);
    void Selected();
    void Unselect();
    void OnClickBtn() { GetInParents<MailPanel>()->SetMessageBox(mailInfo); }
};
