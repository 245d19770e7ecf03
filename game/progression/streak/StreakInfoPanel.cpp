#include "game/progression/streak/StreakInfoPanel.h"

#include "game/framework/core/GameModule.h"
#include "game/progression/streak/StreakManager.h"

using namespace engine;

REGISTER(StreakInfoPanel)
REGISTER(EngineEffect)

namespace {
const char* PictureOf(BoosterType booster) {
    switch (booster) {
        case BoosterType::BombBooster: return "match3/AreaBomb";
        case BoosterType::DiscoBooster: return "match3/ColorBomb";
        case BoosterType::SeekingMissle: return "match3/FlyBomb";
        default: return "match3/VerticalBomb";
    }
}
}  // namespace

void StreakInfoPanel::Open(const PanelData&) {
    stageRows_.Renew(stage, stages);
    piece->SetActive(false);
    const int wins = GameModule::StreakManager->StraekCount();
    const auto& steps = StreakReward::Instance().streakStages;
    for (int i = 0; i < int(steps.size()); ++i) {
        const Ref<Object> made = stageRows_.Next();
        made->FindBelow("Wheel")->Get<Image>()->sprite =
            Assets::Get<Sprite>("ui/streak_" + std::to_string(std::min(i + 1, 3)));
        made->FindBelow("Number")->Get<Label>()->text = std::to_string(i + 1);
        made->FindBelow("Reached")->SetActive(i < wins);
        for (const BoosterConfig& booster : steps[size_t(i)].boosters) {
            const Ref<Image> shown = Clone(piece, made->FindBelow("Pieces"));
            shown->sprite = Assets::Get<Sprite>(PictureOf(booster.boosterType));
            shown->SetActive(true);
        }
    }
}

void EngineEffect::Show() {
    Hide();
    const Ref<StreakManager>& streak = GameModule::StreakManager.Get();
    if (!streak || !streak->isUnLock() || streak->StraekCount() < 1 || EngineArray.empty()) return;
    if (bg) bg->SetActive(true);
    EngineArray[std::min(size_t(streak->StraekCount()), EngineArray.size()) - 1]->SetActive(true);
    if (!Tween::IsTweening(this)) Tween::Scale(this, 1.08f).Over(0.5f).Ease(Ease::InOutSine).Loops(-1, true);
}

void EngineEffect::Hide() {
    for (const auto& effect : EngineArray) effect->SetActive(false);
    if (bg) bg->SetActive(false);
}
