/*
 * Keeps the race in the saved game and derives the standing from it on demand. GeneratorAi stores
 * the field, and StartEvent then sets the clock, the prizes and an empty list of arrivals.
 * RefreshAiState moves everybody up to the present and notes who has arrived, in order; places and
 * prizes are read from that list. No timer moves the racers: they catch up when an event or a
 * panel asks.
 */
#include "game/events/racing/RacingTimeGameManager.h"

#include "game/events/common/EventBasics.h"
#include "game/events/racing/RacingTimeGuide.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"

using engine::Clock;

REGISTER(RacingTimeGameManager)

RacingTimeGameConfig& RacingTimeGameManager::config() {
    return *ConfigAsset<RacingTimeGameConfig>("RacingTimeGameConfig");
}

LimitTimeGameModel& RacingTimeGameManager::Model() { return SavedPart(&GameModel::limitTimeGameModel); }

void RacingTimeGameManager::Init() {
    Model();
    GameModule::Event->Subscribe(this, &RacingTimeGameManager::OnGameSuccess);
    GameModule::Event->Subscribe(this, &RacingTimeGameManager::OnKeys);
    GameModule::Event->Subscribe(this, &RacingTimeGameManager::OnSuccess);
}

// The story is queued only if a race could start, none is running and it has not been told yet.
void RacingTimeGameManager::OnSuccess(Match3GameSuccessEvent&) {
    if (!IsOpening() && IsReady() && !RacingTimeGuide::Instance()->IsStoryTold())
        AnimQueueData::AddAnimData(
            {[] { RacingTimeGuide::Instance()->StartGuide(); }, 0.5f, AnimDataPriority::RacingTime});
}

// --- when ---

TimeSpan RacingTimeGameManager::Run() { return {Model().lastStartTime, config().EventDuration() * Clock::second}; }
bool RacingTimeGameManager::IsOpening() { return Run().IsRunning(); }
int64_t RacingTimeGameManager::EndEventTime() { return IsOpening() ? Run().End() : 0; }

bool RacingTimeGameManager::IsReady() { return PassedStages() >= NextUnlockLevel(); }

int RacingTimeGameManager::NextUnlockLevel() {
    const auto& started = Model().startedLevelList;
    // Counts from the level at which the last race really started. With races at 16, 30 and 45, a
    // start at 35 makes 45 the next; the one at 30 is passed over.
    return config().GetNextUnlockLevel(started.empty() ? 0 : started.back());
}

// --- who ---

int RacingTimeGameManager::PlayerCurStep() { return PassedStages() - StartLevel(); }

// The id keeps its default 0, by which the player is known throughout. The strength -1 is not
// used, as RefreshAiState handles id 0 first.
AiPlayerData RacingTimeGameManager::PlayerData() {
    return {
        .name = "You", .avatarPath = EventAiConfig::playerAvatar, .curForwardStep = PlayerCurStep(), .diffcultId = -1};
}

// Call this before StartEvent, which does not touch the racers' steps. Clearing the list gives
// everyone a new entry, so nothing is carried over from the last race. The player is stored first,
// which the order of lanes and the breaking of ties rely on.
std::vector<AiPlayerData> RacingTimeGameManager::GeneratorAi() {
    const auto store = [this](const AiPlayerData& racer) {
        LimitTimeGameModel::PlayerInfo& stored = Model().playerInfoList.emplace_back();
        stored.id = racer.id;
        stored.fakeName = racer.name;
        stored.avatarPath = racer.avatarPath;
        stored.difficultId = racer.diffcultId;
    };
    const std::vector<AiPlayerData> others = config().GeneratorAiPlayers(PassedStages());
    Model().playerInfoList.clear();
    store(PlayerData());
    std::ranges::for_each(others, store);
    GameModelManager::Save();
    return others;
}

void RacingTimeGameManager::StartEvent(int level) {
    LimitTimeGameModel& model = Model();
    // NextUnlockLevel reads the last entry, so from here on IsReady waits for a later race.
    model.startedLevelList.push_back(level);
    model.curStartLevel = level;
    model.lastStartTime = Clock::Now();
    model.firstRewardList = config().GetRewardsIdByRank(1);
    model.secondRewardList = config().GetRewardsIdByRank(2);
    model.thirdRewardList = config().GetRewardsIdByRank(3);
    // With the old arrivals goes any prize not yet claimed; the flag is reset for the new one.
    model.rankIdList.clear();
    SetIsClaimedReward(false);
    GameModelManager::Save();
}

/// The player comes first: whoever arrives in the same moment as a computer racer is ahead of it. A racer's chances are
/// counted, so it makes no difference how often somebody looks.
void RacingTimeGameManager::RefreshAiState() {
    // After the end nobody moves and the arrivals stay as they are, so a prize can still be told
    // from them.
    if (!IsOpening()) return;
    LimitTimeGameModel& model = Model();
    const int64_t elapsed = Run().Elapsed() / Clock::second;
    for (auto& racer : model.playerInfoList) {
        if (racer.id == 0) {
            // Taken from the passed stages, not counted up, so a missed event loses no step.
            racer.totalSetp = PlayerCurStep();
            racer.curForwardSetp = std::clamp(racer.totalSetp, 0, MaxStep());
        } else if (const auto* strength = config().GetAiDataById(racer.difficultId)) {
            // With an interval of 600 seconds, 1500 seconds make 2 chances; if totalSetp is 1, one
            // more is drawn. The lower bound of 1 avoids a division by zero.
            const int chances = int(elapsed / std::max(strength->forwardTimeInterval, 1));
            for (; racer.totalSetp < chances; ++racer.totalSetp)
                if (CanForward(strength->forwardProbability) && racer.curForwardSetp < MaxStep())
                    ++racer.curForwardSetp;
        }
        // An id enters once, at its first arrival. Its position in this list is its final place.
        if (racer.curForwardSetp >= MaxStep() && !std::ranges::count(model.rankIdList, racer.id))
            model.rankIdList.push_back(racer.id);
    }
    GameModelManager::Save();
}

std::vector<AiPlayerData> RacingTimeGameManager::AiPlayerDataList() {
    RefreshAiState();
    const LimitTimeGameModel& model = Model();
    std::vector<AiPlayerData> racers;
    for (const auto& racer : model.playerInfoList) {
        const int steps = std::min(racer.curForwardSetp, MaxStep());  // it began in a build whose races were longer
        racers.push_back({racer.id, racer.fakeName, racer.avatarPath, steps, racer.difficultId});
    }

    // Pointers are sorted so that the racers keep their stored order and only receive a number.
    // They are taken once the list has stopped growing.
    std::vector<AiPlayerData*> order;
    for (auto& racer : racers) order.push_back(&racer);
    std::ranges::stable_sort(order, {}, [&](const AiPlayerData* racer) {
        // Who has not arrived gets the length of the list, which puts them behind all arrivals,
        // and more steps come first among them. Say racer 2 has arrived and the player and racer 1
        // both have 4 steps: the keys are (0, -7) for racer 2 if a race has 7 steps, and (1, -4)
        // twice. The stable sort then leaves the player ahead of racer 1.
        const auto arrival = std::ranges::find(model.rankIdList, racer->id) - model.rankIdList.begin();
        return std::pair(arrival, -racer->curForwardStep);
    });
    for (size_t i = 0; i < order.size(); ++i) order[i]->curRanking = int(i) + 1;
    return racers;
}

// --- prizes ---

int RacingTimeGameManager::PlayerPlace() {
    const auto& arrived = Model().rankIdList;
    const int before = int(std::ranges::find(arrived, 0) - arrived.begin());
    // With arrivals 3, 0 and three winning places, `before` is 1 and the place 2. A player who has
    // not arrived has `before` equal to the size, which is never below the minimum, so the answer
    // is 0.
    return before < std::min(int(arrived.size()), config().failedCondition) ? before + 1 : 0;
}

bool RacingTimeGameManager::IsWinner() { return IsOpening() && PlayerPlace() > 0; }

bool RacingTimeGameManager::IsPrizeWaiting() {
    // An arrival since the last look must be noted before the place is read.
    RefreshAiState();
    return PlayerPlace() > 0 && !IsClaimedReward();
}

std::vector<int> RacingTimeGameManager::PlaceReward(int place) {
    LimitTimeGameModel& model = Model();
    auto& stored = place == 1 ? model.firstRewardList : place == 2 ? model.secondRewardList : model.thirdRewardList;
    // Once drawn, a prize is saved, so the box shows the same rewards that ClaimReward pays.
    if (stored.empty()) {
        stored = config().GetRewardsIdByRank(place);
        GameModelManager::Save();
    }
    return stored;
}

// The claimed flag is set but not checked here, so callers ask first. Without a winning place the
// race still counts as claimed and the answer is empty.
std::vector<int> RacingTimeGameManager::ClaimReward() {
    const int place = PlayerPlace();
    SetIsClaimedReward(true);
    GameModelManager::Save();
    if (place < 1 || place > 3) return {};
    GameModule::RewardManager->SaveRewards(PlaceReward(place));
    return PlaceReward(place);
}
