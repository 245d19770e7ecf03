#include "game/events/racing/RacingTimeGameManager.h"

#include <algorithm>

#include "engine/Engine.h"
#include "game/events/common/EventAi.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"

using engine::Clock;
using engine::Random;

REGISTER(RacingTimeGameManager)

namespace {
int PassedStages() { return Match3StagesDB::instance()->passedStages(); }
}  // namespace

int RacingTimeGameConfig::GetNextUnlockLevel(int level) const {
    for (int unlock : unlockLevels)
        if (unlock > level) return unlock;
    return 999;
}

int RacingTimeGameConfig::GeneratorAiDifficult(int level) const {
    std::vector<const AiDifficultData*> candidates;
    int weights = 0;
    for (const AiDifficultData& data : aiDifficultDataList) {
        if (level < data.startLevel || level > data.endLevel) continue;
        candidates.push_back(&data);
        weights += data.generatorWeight;
    }
    int drawn = Random::Effects().Range(0, weights);
    for (const AiDifficultData* data : candidates)
        if ((drawn -= data->generatorWeight) < 0) return data->id;
    return 0;
}

std::vector<int> RacingTimeGameConfig::GetRewardsIdByRank(int ranking) const {
    const GeneratorRewardConfig& counts = rewardConfigs.at(ranking - 1);
    std::vector<int> rewards;
    const auto draw = [&](std::vector<int> pool, int count) {
        Random::Effects().Shuffle(pool);
        rewards.insert(rewards.end(), pool.begin(), pool.begin() + std::min(size_t(count), pool.size()));
    };
    draw(boosterRewardList, counts.boosterCount);
    draw(powerupRewardList, counts.powerupCount);
    return rewards;
}

RacingTimeGameConfig& RacingTimeGameManager::config() {
    return *ConfigAsset<RacingTimeGameConfig>("RacingTimeGameConfig");
}

LimitTimeGameModel& RacingTimeGameManager::Model() {
    auto& model = GameModelManager::GetGameModel().limitTimeGameModel;
    if (!model) model = std::make_shared<LimitTimeGameModel>();
    return *model;
}

void RacingTimeGameManager::Awake() { GameModule::Event->Subscribe(this, &RacingTimeGameManager::OnSuccess); }

void RacingTimeGameManager::OnSuccess(Match3GameSuccessEvent&) {
    if (IsOpening()) return RefreshAiState();
    const auto& seen = GameModelManager::GetGameModel().dialogModel;
    if (IsReady() && !(seen && seen->isFirstOpenRacingTime))
        AnimQueueData::AddAnimData({[] { StartGuide(); }, 0.5f, AnimDataPriority::RacingTime});
}

bool RacingTimeGameManager::IsOpening() {
    const int64_t started = Model().lastStartTime;
    return started > 0 && Clock::Now() - started < config().eventDuration * Clock::minute;
}
int64_t RacingTimeGameManager::EndEventTime() {
    return IsOpening() ? Model().lastStartTime + config().eventDuration * Clock::minute : 0;
}
bool RacingTimeGameManager::IsReady() { return PassedStages() >= NextUnlockLevel(); }
int RacingTimeGameManager::NextUnlockLevel() {
    const auto& started = Model().startedLevelList;
    return config().GetNextUnlockLevel(started.empty() ? 0 : started.back());
}
int RacingTimeGameManager::StartLevel() { return Model().curStartLevel; }
int RacingTimeGameManager::PlayerCurStep() { return PassedStages() - Model().curStartLevel; }
bool RacingTimeGameManager::IsClaimedReward() { return Model().isClaimedReward; }
bool RacingTimeGameManager::IsWinner() { return IsOpening() && PlaceOf(0) > 0; }

int RacingTimeGameManager::PlaceOf(int id) {
    const auto& arrived = Model().rankIdList;
    const size_t prizes = std::min(arrived.size(), size_t(config().failedCondition));
    const auto end = arrived.begin() + prizes, found = std::find(arrived.begin(), end, id);
    return found == end ? 0 : int(found - arrived.begin()) + 1;
}

std::vector<int> RacingTimeGameManager::PlaceReward(int place) {
    LimitTimeGameModel& model = Model();
    auto& stored = place == 1 ? model.firstRewardList : place == 2 ? model.secondRewardList : model.thirdRewardList;
    if (stored.empty()) {
        stored = config().GetRewardsIdByRank(place);
        GameModelManager::Save();
    }
    return stored;
}

std::vector<std::string> RacingTimeGameManager::GeneratorAi() {
    const int count = config().aiCount, level = PassedStages();
    const std::vector<std::string> names = EventAi::GetRandomNames(count), avatars = EventAi::GetAvatarPaths(count);
    auto& racers = Model().playerInfoList;
    racers.clear();
    const auto add = [&](int id, std::string name, std::string avatar, int difficulty) {
        LimitTimeGameModel::PlayerInfo racer;
        racer.id = id;
        racer.fakeName = std::move(name);
        racer.avatarPath = std::move(avatar);
        racer.difficultId = difficulty;
        racers.push_back(std::move(racer));
    };
    add(0, "You", EventAi::playerAvatar, -1);
    for (int i = 0; i < count; ++i) add(i + 1, names.at(i), avatars[i], config().GeneratorAiDifficult(level));
    GameModelManager::Save();
    return avatars;
}

void RacingTimeGameManager::StartEvent(int level) {
    LimitTimeGameModel& model = Model();
    model.startedLevelList.push_back(level);
    model.curStartLevel = level;
    model.lastStartTime = Clock::Now();
    model.firstRewardList = config().GetRewardsIdByRank(1);
    model.secondRewardList = config().GetRewardsIdByRank(2);
    model.thirdRewardList = config().GetRewardsIdByRank(3);
    model.rankIdList.clear();
    model.isClaimedReward = false;
    GameModelManager::Save();
}

/// The player comes first: whoever arrives in the same moment as a computer racer is ahead of it. A racer's chances are
/// counted, so it makes no difference how often somebody looks.
void RacingTimeGameManager::RefreshAiState() {
    if (!IsOpening()) return;
    LimitTimeGameModel& model = Model();
    const int length = config().passLevelCount;
    const int64_t elapsed = (Clock::Now() - model.lastStartTime) / Clock::second;
    for (auto& racer : model.playerInfoList) {
        if (racer.id == 0) {
            racer.totalSetp = PlayerCurStep();
            racer.curForwardSetp = std::clamp(racer.totalSetp, 0, length);
        } else {
            const auto& all = config().aiDifficultDataList;
            const auto strength =
                std::find_if(all.begin(), all.end(), [&](const auto& data) { return data.id == racer.difficultId; });
            if (strength == all.end()) continue;
            const int chances = int(elapsed / std::max(strength->forwardTimeInterval, 1));
            for (; racer.totalSetp < chances; ++racer.totalSetp)
                if (Random::Effects().Chance(strength->forwardProbability) && racer.curForwardSetp < length)
                    ++racer.curForwardSetp;
        }
        const bool known = std::count(model.rankIdList.begin(), model.rankIdList.end(), racer.id) > 0;
        if (racer.curForwardSetp >= length && !known) model.rankIdList.push_back(racer.id);
    }
    GameModelManager::Save();
}

std::vector<AiPlayerData> RacingTimeGameManager::AiPlayerDataList() {
    RefreshAiState();
    const LimitTimeGameModel& model = Model();
    std::vector<AiPlayerData> racers;
    for (const auto& racer : model.playerInfoList)
        racers.push_back({racer.id, racer.fakeName, racer.avatarPath, racer.curForwardSetp});

    std::vector<AiPlayerData*> order;
    for (auto& racer : racers) order.push_back(&racer);
    const auto arrival = [&](const AiPlayerData* racer) {
        return std::find(model.rankIdList.begin(), model.rankIdList.end(), racer->id) - model.rankIdList.begin();
    };
    std::stable_sort(order.begin(), order.end(), [&](const AiPlayerData* a, const AiPlayerData* b) {
        return std::pair(arrival(a), -a->curForwardStep) < std::pair(arrival(b), -b->curForwardStep);
    });
    for (size_t i = 0; i < order.size(); ++i) order[i]->curRanking = int(i) + 1;
    return racers;
}

std::vector<int> RacingTimeGameManager::ClaimReward() {
    const int place = PlaceOf(0);
    Model().isClaimedReward = true;
    std::vector<int> rewards;
    if (place >= 1 && place <= 3) {
        rewards = PlaceReward(place);
        GameModule::RewardManager->SaveRewards(rewards);
    }
    GameModelManager::Save();
    return rewards;
}
