#include "game/events/desert_shooter/ChaseRewards.h"

#include "engine/core/Application.h"
#include "engine/storage/Storage.h"

namespace ChaseRewards {
namespace {
constexpr int kKillsForTicket = 16, kMostTickets = 5, kCoinsForEnemy = 10;
constexpr const char *kKills = "KilledEnemiesCount", *kTickets = "GotNoADsCount";

engine::Preferences& Flags() { return engine::Application::Current().storage->preferences; }
}  // namespace

bool PaysTicket(int enemies) {
    return Flags().GetInt(kKills) + enemies >= kKillsForTicket && Flags().GetInt(kTickets) < kMostTickets;
}

std::vector<Reward> CountWonRun(int enemies) {
    std::vector<Reward> rewards{Reward{.Amount = enemies * kCoinsForEnemy, .IconPath = "Coins"}};
    if (PaysTicket(enemies)) rewards.push_back({.RewardType = RewardType::Ticket, .Amount = 1, .IconPath = "Ticket"});
    int kills = Flags().GetInt(kKills) + enemies;
    if (kills >= kKillsForTicket) {
        kills -= kKillsForTicket;
        Flags().SetInt(kTickets, Flags().GetInt(kTickets) + 1);
    }
    Flags().SetInt(kKills, kills);
    return rewards;
}

}  // namespace ChaseRewards
