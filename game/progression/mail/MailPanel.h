#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"
#include "game/garage/MainEntryButtons.h"
#include "game/persistence/economy/RewardItemView.h"
#include "game/shared/ComponentPool.h"

/// The mailbox: letters on the left, the chosen one on the right.
class MailPanel : public CommonPopupPanelBase {
    FIELDS(MailPanel, CommonPopupPanelBase, claimBtn, deleteBtn, allClaimBtn, titleText, messageText, letter, empty,
           mailItemPool, rewardPool, ClaimReward, DeleteMail, AllClaimMailReward)
    engine::Ref<engine::Object> claimBtn, deleteBtn, allClaimBtn;
    engine::Ref<engine::Label> titleText, messageText;
    engine::Ref<engine::Object> letter, empty;  // what stands there with and without a letter
    ComponentPool mailItemPool, rewardPool;

    void Open(const PanelData& userData) override;
    PanelData SampleData() override;

    void SetMessageBox(int id);
    void ClaimReward();
    void DeleteMail();
    void AllClaimMailReward();

private:
    void Pay(const std::vector<int>& ids);
    int curMail = 0;
};

/// The way to the mailbox; letters come to those who have cards.
class MailEntryButton : public MainEntryBtnBase {
    FIELDS(MailEntryButton, MainEntryBtnBase)
public:
    void Refresh() override;
    void OnClick() override;
};

/// A letter in the list.
class MailItem : public engine::Component {
    FIELDS(MailItem, engine::Component, title, back, dot, OnClickBtn)
public:
    engine::Ref<engine::Label> title;
    engine::Ref<engine::Image> back;
    engine::Ref<engine::Object> dot;  // not read yet
    int id = 0;

    void Show(bool selected);
    void OnClickBtn();
};
