#include "game/events/monopoly/MonopolyReward.h"

#include "game/events/common/EventBasics.h"
#include "game/events/monopoly/MonopolyBoard.h"
#include "game/events/monopoly/MonopolyManager.h"
#include "game/framework/language/Translate.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(MonopolyReward)

namespace {
MonopolyManager& Tour() { return *MonopolyManager::Instance(); }
}  // namespace

void MonopolyReward::Init(const MapGridUnlockReward& reward) {
    rewardInfo_ = reward;
    originHeight_ = GetObject().Size().y;
    showBtn->SetActive(false);
    description->SetActive(false);
    title->SetKey(reward.gridName);
    picture->sprite = reward.picture;
    Describe(false);

    for (const Ref<Object>& slot : rewardContainer->Children()) slot->SetActive(false);
    size_t used = 0;
    for (const Reward& each : reward.unlockRewards) {
        if (each.RewardType == RewardType::Coins) {
            coinRewardText->text = fmt::format("+{0}", each.Amount);
            coinRewardText->GetObject().Parent()->SetActive(true);
        } else if (used < rewardList.size()) {
            rewardList[used]->SetItemInfo(each);
            rewardList[used++]->SetActive(true);
        }
    }
    Reset();
}

/// By what the board shows: a place that the car is still on its way to is not given away.
void MonopolyReward::Reset() {
    const bool isLocked = !Tour().map->GetDestination(rewardInfo_.gridId - 1)->IsUnlock();
    ShowLock(isLocked);
    if (isLocked)
        GetObject().SetSiblingIndex(-1);
    else if (Tour().IsClaimReward(rewardInfo_.gridId))
        SetClaimed();
    else
        GetObject().SetSiblingIndex(0);
}

void MonopolyReward::ShowLock(bool isLocked) {
    nameTextBg->sprite = isLocked ? lockNameSprite : unlockNameSprite;
    nameText->color = isLocked ? lockNameTextColor : unlockNameTextColor;
    getBtn->image->sprite = isLocked ? lockClaimSprite : unlockClaimSprite;
    getBtn->interactable = !isLocked;
}

void MonopolyReward::SetClaimed() {
    getBtn->SetActive(false);
    rewardContainer->SetActive(false);
    showBtn->SetActive(true);
    description->SetActive(true);
}

void MonopolyReward::ClaimReward() {
    QzSoundSystem::Play(SFXType::ButtonPress);
    Tour().ClaimReward(rewardInfo_.gridId, false);
    SetClaimed();
}

void MonopolyReward::Expand(bool isOpen) {
    QzSoundSystem::Play(SFXType::ButtonPress);
    GetObject().SetSize({GetObject().Size().x, isOpen ? openHeight : originHeight_});
    showBtn->GetObject().SetLocalAngles({0, 0, isOpen ? 180 : 0});
    Describe(isOpen);
}

/// Closed, it has one line, which ends in dots where it is cut.
void MonopolyReward::Describe(bool isWhole) {
    showBtn->onClick.Clear();
    showBtn->onClick.Add(this, isWhole ? &MonopolyReward::HideDescription : &MonopolyReward::ShowDescription);
    std::string words = description->text = Translate(rewardInfo_.gridDescription);
    for (size_t cut; !isWhole && description->Lines() > 1 && (cut = words.rfind(' ')) != words.npos;) {
        words.resize(cut);
        description->text = words + "...";
    }
}
