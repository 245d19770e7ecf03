#include "game/progression/RewardList.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

namespace {

bool IsBox(const std::string& iconPath) { return iconPath.starts_with("box"); }

void Merge(std::vector<Reward>& all, const Reward& reward) {
    for (Reward& known : all) {
        if (known.RewardType != reward.RewardType || reward.RewardType == RewardType::Package) continue;
        if (reward.RewardType == RewardType::NoAds) return;  // one is all there is
        if (reward.RewardType == RewardType::Powerup && known.PowerupType != reward.PowerupType) continue;
        if (reward.RewardType == RewardType::Booster && known.BoosterType != reward.BoosterType) continue;
        if ((known.Amount > 0) != (reward.Amount > 0)) continue;  // some pieces and some minutes stay apart
        known.Amount += reward.Amount;
        known.Minutes += reward.Minutes;
        return;
    }
    all.push_back(reward);
}

}  // namespace

RewardList RewardList::Of(int rewardId, std::string iconPath) {
    RewardList found{{}, std::move(iconPath)};
    GameModule::RewardManager->TryGetRewards(rewardId, found.rewards);
    return found;
}

void RewardList::ShowIn(const Ref<Image>& icon, const Ref<Label>& amount) const {
    if (rewards.empty()) return;
    const Reward& first = rewards.front();
    const bool single = rewards.size() == 1;
    const std::string box = IsBox(iconPath) ? iconPath + "_close" : iconPath;
    icon->sprite = GameModule::RewardManager->GetRewardIconByPath(single ? first.IconPath : box);
    amount->text = single ? RewardAmountMinutesUtility::GetString(first.Amount, first.Minutes) : "x1";
}

void RewardList::Celebrate(const Ref<Image>& icon, const Ref<Object>& effect) const {
    if (rewards.size() > 1) {
        if (IsBox(iconPath))
            GameModule::UI->OpenPanel(UIType::RewardBoxPopup, RewardBoxUserData{rewards, iconPath});
        else
            GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{rewards});
        return;
    }
    QzSoundSystem::Play(SFXType::GoalFly);
    const Ref<Image> rising =
        Clone(icon, icon->GetInParents<PanelBase>());  // in front of all, for lists cut off what leaves them
    rising->GetObject().SetPosition(icon->Position());
    QzUtil::Show(effect);
    Tween::Fade(rising, 0).Over(1.3f);
    Tween::MoveAnchored(rising, rising->GetObject().AnchoredPosition() + Vec2(0, 200))
        .Over(1.5f)
        .OnComplete([rising, effect] {
            QzUtil::Hide(effect);
            Destroy(Ref<Object>(&rising->GetObject()));
        });
}

void Merge(std::vector<Reward>& all, const std::vector<Reward>& more) {
    for (const Reward& reward : more) Merge(all, reward);
}
