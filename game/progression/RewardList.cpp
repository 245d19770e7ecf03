#include "game/progression/RewardList.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

RewardList RewardList::Of(int rewardId, std::string iconPath) {
    RewardList found{{}, std::move(iconPath)};
    GameModule::RewardManager->TryGetRewards(rewardId, found.rewards);
    return found;
}

void RewardList::ShowIn(const Ref<Image>& icon, const Ref<Label>& amount) const {
    if (rewards.empty()) return;
    const Reward& first = rewards.front();
    const bool single = rewards.size() == 1;
    icon->sprite = GameModule::RewardManager->GetRewardIconByPath(single ? first.IconPath : iconPath);
    amount->text = single ? RewardAmountMinutesUtility::GetString(first.Amount, first.Minutes) : "";
}

void RewardList::Celebrate(const Ref<Image>& icon) const {
    if (rewards.size() > 1) {
        if (iconPath.starts_with("box"))
            GameModule::UI->OpenPanel(UIType::RewardBoxPopup, RewardBoxUserData{rewards, iconPath});
        else
            GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{rewards});
        return;
    }
    QzSoundSystem::Play(SFXType::GoalFly);
    const Ref<Image> rising =
        Clone(icon, icon->GetInParents<PanelBase>());  // in front of all, for lists cut off what leaves them
    rising->GetObject().SetPosition(icon->Position());
    Tween::Fade(rising, 0).Over(1.3f);
    Tween::MoveAnchored(rising, rising->GetObject().AnchoredPosition() + Vec2(0, 200)).Over(1.5f).OnComplete([rising] {
        Destroy(Ref<Object>(&rising->GetObject()));
    });
}
