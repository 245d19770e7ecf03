#include "game/progression/streak/StreakManager.h"

#include "engine/storage/Storage.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/stages/Match3StagesDB.h"

using namespace engine;

REGISTER(StreakManager)

namespace {
constexpr const char* countKey = "StraekCount";  // as players' devices know it
Preferences& Stored() { return Application::Current().storage->preferences; }
}  // namespace

StreakReward& StreakReward::Instance() { return *ConfigAsset<StreakReward>("StreakReward"); }
int StreakReward::UnLockLevel() const { return ABTestConfig::AdsConfigV26 == 3 ? 99999 : unLockLevel; }

void StreakManager::OnInit() {
    SetCount(std::clamp(Stored().GetInt(countKey), 0, StreakReward::Instance().MaxStreakCount()));
    Single<Match3Core::GlobalVariables>()->winStreak = this;
}

std::vector<int> StreakManager::Boosters(int wins) const {
    const auto& stages = StreakReward::Instance().streakStages;
    std::vector<int> boosters;
    if (wins <= 0 || stages.empty() || !IsUnlocked()) return boosters;
    for (const BoosterConfig& booster : stages[std::min<size_t>(wins, stages.size()) - 1].boosters)
        boosters.push_back(int(booster.boosterType));
    return boosters;
}

bool StreakManager::IsUnlocked() const {
    return Match3StagesDB::instance()->passedStages() + 1 >= StreakReward::Instance().UnLockLevel();
}

void StreakManager::Add() {
    if (!IsUnlocked()) return;
    isAlreadyFill = straekCount >= StreakReward::Instance().MaxStreakCount();
    if (!isAlreadyFill) SetCount(straekCount + 1);
}

void StreakManager::Reset() { SetCount(0); }

void StreakManager::SetCount(int count) {
    straekCount = count;
    if (Stored().GetInt(countKey) != count) Stored().SetInt(countKey, count);
}
