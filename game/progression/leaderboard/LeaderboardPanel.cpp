#include "game/progression/leaderboard/LeaderboardPanel.h"

#include "engine/Engine.h"
#include "engine/ui/RecyclingList.h"
#include "game/framework/core/GameModule.h"
#include "game/progression/leaderboard/LeaderboardManager.h"
#include "game/progression/RewardList.h"

using namespace engine;

REGISTER(LeaderboardPanel)
REGISTER(LeaderboardItem)

void LeaderboardPanel::Open(const PanelData&) {
    GameModule::Leaderboard->SettleReward();
    const auto& units = GameModule::Leaderboard->GetAllDatas();
    // The last computer player makes room for the player, whose row says more.
    scroll->Get<OnScrollStart>()->Init(units.empty() ? 0 : int(units.size()) - !units.back().IsPlayer);
    scroll->Get<RecyclingList>()->ScrollTo(std::max(GameModule::Leaderboard->GetPlayerRank() - 2, 0));
}

PanelData LeaderboardPanel::SampleData() {
    GameModule::Leaderboard->Open();
    GameModule::Leaderboard->OnUpdate(0, 0);
    GameModule::Event->FireNow(UserScoreEventArgs::Create(150));
    return {};
}

void LeaderboardItem::RefreshItem(int index) {
    LeaderboardManager& board = *GameModule::Leaderboard.Get();
    const RankUnit& unit = board.GetAllDatas()[size_t(index)];
    const bool onPodium = index < 3;
    rankImg->SetActive(onPodium);
    rankText->SetActive(!onPodium);
    if (onPodium) rankImg->sprite = Assets::Get<Sprite>("icon/medal_" + std::to_string(index + 1));
    rankText->text = std::to_string(board.GetShownRank(index));
    nameText->text = unit.Name;
    scoreText->text = std::to_string(unit.Score);
    backImg->sprite = Assets::Get<Sprite>(unit.IsPlayer ? "ui/row_gold" : "ui/row_cream");
    const size_t face = unit.IsPlayer ? 1 : 2 + std::hash<std::string>()(unit.Name) % 15;
    headImg->sprite = Assets::Get<Sprite>(fmt::format("avatar/avatar_{:02}", face));
    rewardId = onPodium ? board.GetRankRewardId(index + 1) : -1;
    rewardBtn->SetActive(rewardId > 0);
}

void LeaderboardItem::ShowReward() {
    GetInParents<LeaderboardPanel>()->tipBubble->Show(RewardList::Of(rewardId, {}).rewards, rewardImg->GetObject());
}
