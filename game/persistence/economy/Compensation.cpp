#include "game/persistence/economy/Compensation.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/persistence/settings/SaveManager.h"

namespace {
constexpr int kReward = 111002;
constexpr const char* kSetting = "NeedCompensation";
}  // namespace

void Compensation::GrantOnce() {
    if (!GameModule::SaveManager->GetBool(kSetting)) return;
    GameModule::SaveManager->RemoveSave(kSetting);
    RewardPanelInfo info{"Compensation",
                         "As this is a major update, we are offering you the following compensation rewards!",
                         "Get Them"};
    GameModule::RewardManager->SaveReward(kReward);
    GameModule::RewardManager->TryGetRewards(kReward, info.Rewards);
    PopupQueueData::AddDataToQueue({UIType::GetRewardsPopupPanel, info});
}
