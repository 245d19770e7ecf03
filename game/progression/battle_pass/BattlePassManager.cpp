#include "game/progression/battle_pass/BattlePassManager.h"

#include "engine/core/Time.h"
#include "engine/storage/Storage.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/persistence/tables/Tables.h"
#include "game/progression/battle_pass/BattlePassEntries.h"

using namespace engine;

REGISTER(BattlePassManager)

namespace {
constexpr int64_t slot = 30 * Clock::day, playable = 25 * Clock::day;

/// The start of the season that holds a day, on the grid that began on the first one. The day after its 30th still
/// belongs to it.
int64_t SeasonOf(int64_t today, int64_t first) {
    if (today > first) return first + (today - first - Clock::day) / slot * slot;
    return first - (first - today + slot - Clock::day) / slot * slot;
}
}  // namespace

int BattlePassManager::UnlockLevel() const { return ABTestConfig::AdsConfigV26 == 3 ? 99999 : 36; }
bool BattlePassManager::IsUnlock() const { return Match3StagesDB::instance()->passedStages() >= UnlockLevel(); }

void BattlePassManager::OnInit() {
    Pass::Of(IAPItemIndex::BattlePass) = this;
    GameModule::Event->Subscribe(this, &BattlePassManager::OnKeys);
    GameModule::Event->Subscribe(this, &BattlePassManager::OnGameSettled);
    ProcedureLogin::SaveLoaded().Add(this, &BattlePassManager::SetLifeCaps);
}

// --- seasons ---

BattlePassManager::Season* BattlePassManager::CurrentSeason() const {
    if (!IsUnlock()) return nullptr;
    auto& model = GameModelManager::GetGameModel().battlePassModel;
    const int64_t today = Clock::Today();
    if (!model) {
        model = std::make_shared<BattlePassModel>();
        model->initTime = today;
    }
    const int64_t start = SeasonOf(today, model->initTime);
    const auto [season, isNew] = model->allBattlePassModel.try_emplace(start);
    if (isNew) {
        season->second.startTime = start;
        season->second.freeRewardStates[0] = TierRewardState::Unlocked;
        season->second.premiumRewardStates[0] = TierRewardState::Locked;
        GameModelManager::Save();
    }
    return &season->second;
}

int64_t BattlePassManager::StartTime() const {
    const Season* season = CurrentSeason();
    return season ? season->startTime : 0;
}
int64_t BattlePassManager::EndTime() const { return StartTime() + playable; }
int64_t BattlePassManager::GetRemainTime() const { return EndTime() - Clock::Now(); }
bool BattlePassManager::IsTimeOver() const { return !CurrentSeason() || GetRemainTime() < 0; }

void BattlePassManager::Save() {
    GameModelManager::Save();
    changed();
}

bool BattlePassManager::Buy() {
    if (!CanBuy()) return false;
    Season& season = *CurrentSeason();
    season.ownsBattlePass = true;
    for (auto& [tier, state] : season.premiumRewardStates)
        if (state != TierRewardState::Claimed) state = TierRewardState::Unlocked;
    season.premiumRewardStates[0] = TierRewardState::Claimed;  // the purchase itself pays it
    PlayerInventory::instance()->AddStepItem(1);
    SetLifeCaps();
    Save();
    return true;
}

void BattlePassManager::SetLifeCaps() {
    if (ABTestConfig::AdsConfigV26 == 3) return;
    const bool isOwned = IsOwned();
    EnergyControlConfig& lives = *EnergyControlConfig::instance();
    lives.totalCoin = isOwned ? 8 : 5;
    lives.maxEnergy = isOwned ? 80 : 50;
}

/// The level that opens the pass introduces it, once.
void BattlePassManager::OnGameSettled(Match3GameSuccessEvent&) {
    Preferences& flags = Application::Current().storage->preferences;
    if (Match3StagesDB::instance()->passedStages() != UnlockLevel() || flags.GetInt("FirstUnlockBattlePass")) return;
    flags.SetInt("FirstUnlockBattlePass", 1);
    SetLifeCaps();
    AnimQueueData::AddAnimData({StartBattlePassGuide, 0.5f, AnimDataPriority::BattlePassGetKey});
}

// --- keys ---

const cfg::BattlePassTier& BattlePassManager::Row(int tier) {
    return GameModule::DataTable->Table().TbBattlePass[std::min(tier, bank)];
}

void BattlePassManager::OnKeys(BattlePassGetKeyEventArgs& e) {
    Season* season = CurrentSeason();
    if (!season || e.keyCount < 1) return;
    season->playerKeyCount += e.keyCount;
    newKeys = e.keyCount;
    Save();
}

int BattlePassManager::GetNextLevelNeedKeyNum() const {
    const Season* season = CurrentSeason();
    return std::max(1, Row(season ? season->battlePassUnlockLevel + 1 : 1).KeyNumPerTier);
}

bool BattlePassManager::UnLockBattlePassTier() {
    Season* season = CurrentSeason();
    const int need = GetNextLevelNeedKeyNum();
    if (!season || season->playerKeyCount < need) return false;
    season->playerKeyCount -= need;
    if (season->battlePassUnlockLevel < bank) {
        const int tier = ++season->battlePassUnlockLevel;
        season->freeRewardStates[tier] = season->premiumRewardStates[tier] = TierRewardState::Unlocked;
    }
    if (season->battlePassUnlockLevel == bank) ++season->bankClaimCount;
    Save();
    return true;
}

// --- rewards ---

RewardList BattlePassManager::GetReward(int tier, bool isFree) const {
    const cfg::BattlePassTier& row = Row(tier);
    return isFree ? RewardList::Of(row.FreeRewardId, row.FreeIconPath)
                  : RewardList::Of(row.PremiumRewardId, row.PremiumIconPath);
}

bool BattlePassManager::CanClaim(int tier, bool isFree) const {
    const Season* season = CurrentSeason();
    if (!season || tier > lastTier || (!isFree && !season->ownsBattlePass)) return false;
    const auto& states = isFree ? season->freeRewardStates : season->premiumRewardStates;
    const auto state = states.find(tier);
    return state != states.end() && state->second != TierRewardState::Claimed;
}

bool BattlePassManager::ClaimReward(int tier, bool isFree) {
    if (!CanClaim(tier, isFree)) return false;
    Season& season = *CurrentSeason();
    (isFree ? season.freeRewardStates : season.premiumRewardStates)[tier] = TierRewardState::Claimed;
    GameModule::RewardManager->SaveRewards(GetReward(tier, isFree).rewards);
    Save();
    return true;
}

bool BattlePassManager::ClaimBankReward() {
    Season* season = CurrentSeason();
    if (!season || !season->ownsBattlePass || season->bankClaimCount < 1) return false;
    --season->bankClaimCount;
    GameModule::RewardManager->SaveRewards(GetReward(bank, false).rewards);
    Save();
    return true;
}

int BattlePassManager::GetUnlockedRewardCount() const {
    const Season* season = CurrentSeason();
    if (!season) return 0;
    int count = season->ownsBattlePass ? season->bankClaimCount : 0;
    for (int tier = 0; tier <= lastTier; ++tier) count += CanClaim(tier, true) + CanClaim(tier, false);
    int keys = season->playerKeyCount;
    for (int tier = season->battlePassUnlockLevel + 1; keys >= std::max(1, Row(tier).KeyNumPerTier); ++tier) {
        keys -= std::max(1, Row(tier).KeyNumPerTier);
        count += (tier <= lastTier) + season->ownsBattlePass;
    }
    return count;
}
