#include "game/progression/wheel/WheelRewardPanel.h"

#include <numeric>

#include "engine/Engine.h"
#include "engine/storage/Storage.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/progression/RewardList.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(WheelRewardPanel)

namespace {
constexpr const char *dayKey = "LastOpenWheelReward", *turnsKey = "WheelRemainTurnCount";
Preferences& Stored() { return Application::Current().storage->preferences; }
WheelRewardConfig& Prizes() { return *ConfigAsset<WheelRewardConfig>("WheelRewardConfig"); }
}  // namespace

int WheelRewardConfig::SlotOf(int number) const {
    for (size_t i = 0; i < rewardDataList.size(); ++i)
        if ((number -= rewardDataList[i].weight) < 0) return int(i);
    return 0;
}

int WheelRewardConfig::GetRandomIndex() const {
    const int total = std::accumulate(rewardDataList.begin(), rewardDataList.end(), 0,
                                      [](int sum, const WheelRewardData& slot) { return sum + slot.weight; });
    return SlotOf(Random::Play().Range(0, total));
}

void WheelRewardPanel::OnInit(const PanelData& userData) {
    ScalePopupPanelBase::OnInit(userData);
    for (size_t i = 0; i < std::min(slots.size(), Prizes().rewardDataList.size()); ++i)
        RewardList::Of(Prizes().rewardDataList[i].rewardId, "icon/gift").ShowIn(slots[i]->itemIcon, slots[i]->itemNum);
}

void WheelRewardPanel::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::TipOpen);
    const int64_t today = Clock::Today(), last = std::strtoll(Stored().GetString(dayKey).c_str(), nullptr, 10);
    if (last < today) Stored().SetInt(turnsKey, maxTurnCount);
    if (last != today)
        Stored().SetString(dayKey,
                           std::to_string(today));  // a clock that was set back must not stop the wheel for long
    ShowTurns();
}

void WheelRewardPanel::ShowTurns() {
    remainTurnCount = Stored().GetInt(turnsKey, maxTurnCount);
    fillbar->Set(float(remainTurnCount) / float(maxTurnCount));
    progressText->text = fmt::format("{}/{}", remainTurnCount, maxTurnCount);
    drawBtn->interactable = remainTurnCount > 0 && !isSpinning;
}

void WheelRewardPanel::OnClickCloseBtn() {
    if (!isSpinning) ScalePopupPanelBase::OnClickCloseBtn();
}

void WheelRewardPanel::OnClickDrawBtn() {
    if (remainTurnCount < 1 || isSpinning) return;
    GameModule::Ads->ShowReward(AdsRewardType::Wheel, [self = Ref<WheelRewardPanel>(this)] {
        if (self && !self->isSpinning) self->Draw();
    });
}

/// The prize is drawn and paid before the wheel turns: whoever closes the game meanwhile has it all the same.
void WheelRewardPanel::Draw() {
    const int slot = Prizes().GetRandomIndex();
    const RewardList prize = RewardList::Of(Prizes().rewardDataList.at(size_t(slot)).rewardId, {});
    GameModule::RewardManager->SaveRewards(prize.rewards);
    isSpinning = true;
    Stored().SetInt(turnsKey, remainTurnCount - 1);
    ShowTurns();
    wheelBody->SetLocalAngles(Vec3(0));
    const float angle = 360.f / float(slots.size()) * float(slot) - float(turnNum) * 360;
    Tween::Rotate(wheelBody, angle).Over(5).Ease(Ease::InOutQuad).OnComplete([this, prize] {
        isSpinning = false;
        ShowTurns();
        if (!prize.rewards.empty()) GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{prize.rewards});
    });
}
