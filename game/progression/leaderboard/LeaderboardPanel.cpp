/*
 * Shows the ranking in a recycling list and scrolls it to the player's own row. Opening settles
 * the reward first and then gives the list its length; the rows fetch their data from the manager
 * by index when they are refreshed. A tapped reward reaches the panel as an event, fired by the
 * row with the reward id and the picture's position, and the panel, subscribed since OnInit, shows
 * the bubble there.
 */
#include "game/progression/leaderboard/LeaderboardPanel.h"

#include "engine/ui/RecyclingList.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/language/Translate.h"
#include "game/progression/leaderboard/LeaderboardManager.h"
#include "game/progression/RewardList.h"

using namespace engine;

REGISTER(LeaderboardPanel)
REGISTER(LeaderboardItem)

namespace {
LeaderboardManager& Board() { return *GameModule::Leaderboard.Get(); }
}  // namespace

void LeaderboardPanel::OnInit(const PanelData& userData) {
    CommonPopupPanelBase::OnInit(userData);
    GameModule::Event->Subscribe(this, &LeaderboardPanel::OnRankItemClickEvent);
}

void LeaderboardPanel::Open(const PanelData&) {
    tipBubble->Close();
    Board().SettleReward();
    // With 50 entries the list gets 49 rows, or 50 if the last one is the player. An empty list
    // has no last entry to ask and gets 0.
    const auto& dataList = Board().GetAllDatas();
    // The last computer player makes room for the player, whose row says more.
    scrollStart->Init(dataList.empty() ? 0 : int(dataList.size()) - !dataList.back().IsPlayer);
    ScrollToPlayer(scrollStart->Get<RecyclingList>());
}

/// From a hundred places above it at most, so that one sees how many are ahead.
void LeaderboardPanel::ScrollToPlayer(const Ref<RecyclingList>& list) {
    constexpr float farthest = 100, speed = 6000;
    // A negative rank counts as place 0. Place 250 starts from 150, while place 40 starts where it
    // ends and does not move.
    const float place = float(std::max(Board().GetPlayerRank(), 0)),
                start = place > farthest ? place - farthest : place;
    list->ScrollTo(start);
    // The duration grows with the way: 100 rows of 110 with a spacing of 10 are 12000, which at
    // this speed gives 2.
    const float way = (place - start) * (list->row->Size().y + list->spacing);
    Tween::Value(start, place, [list](float row) { list->ScrollTo(row); }).Over(way / speed).With(this);
}

void LeaderboardPanel::OnRankItemClickEvent(RankItemEventArgs& e) {
    constexpr float halfARow = 50;
    tipBubble->Show(RewardList::Of(e.RewardId, {}).rewards, e.Pos, halfARow);
}

PanelData LeaderboardPanel::SampleData() {
    Board().Open();
    Board().OnUpdate(0, 0);
    GameModule::Event->FireNow(UserScoreEventArgs::Create(900));
    return {};
}

void LeaderboardItem::Awake() {
    rewardBtn->onClick.Add(
        this, [this] { GameModule::Event->Fire(RankItemEventArgs::Create(rewardId, rewardImg->Position())); });
}

void LeaderboardItem::RefreshItem(int index) {
    const RankUnit& unit = Board().GetAllDatas()[size_t(index)];
    const bool onPodium = index < LeaderboardManager::paidPlaces;
    rankImg->SetActive(onPodium);
    rankText->SetActive(!onPodium);
    // There are three podium sprites, so paidPlaces must not exceed 3.
    if (onPodium) rankImg->sprite = rankSprArray[size_t(index)];
    rankText->text = std::to_string(Board().GetShownRank(index));
    nameText->text = unit.IsPlayer ? Translate("You") : unit.Name;
    scoreText->text = std::to_string(unit.Score);
    backImg->sprite = backSprArray[unit.IsPlayer];
    headImg->SetActive(!onPodium && !unit.IsPlayer);
    // The picture follows from the name's hash, so a name keeps its face when its row is
    // refreshed; the remainder 0 to 14 gives avatar_02 to avatar_16.
    headImg->sprite =
        Assets::Get<Sprite>(fmt::format("avatar/avatar_{:02}", 2 + std::hash<std::string>()(unit.Name) % 15));
    // Rewards are asked for by place, from 1: index 0 asks for place 1.
    rewardId = onPodium ? Board().GetRankRewardId(index + 1) : -1;
    // The icon is looked up for paid places only, and the button stays hidden if none is found.
    rewardBtn->SetActive(onPodium && Board().TryGetRewardIcon(index + 1, rewardImg->sprite));
}
