/*
 * Shows the race on lanes laid out in advance, with the prize boxes beside the leaders. OnInit
 * wires the boxes and notes where the cars start; OnOpen then gathers a Standing from the manager,
 * or takes a ready one, and hands it to Show. Show only draws, while PayPrize claims and presents
 * a prize that waits. It has to follow Show, which hides the reward panel.
 */
#include "game/events/racing/RacingTimeGamePanel.h"

#include "game/events/common/EventBasics.h"
#include "game/events/racing/RacingTimeGameManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/language/Translate.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/persistence/economy/RewardManager.h"

using namespace engine;

REGISTER(PlayerView)
REGISTER(PlaceAwardView)
REGISTER(RacingTimeGamePanel)

namespace {
RacingTimeGameManager& Race() { return *RacingTimeGameManager::Instance(); }
}  // namespace

void PlayerView::Init(const AiPlayerData& racer, float distance, int startLevel, float startPos) {
    avatarWidget.avatar->sprite = EventAiConfig::Avatar(racer.avatarPath);
    // Only the player's name is a text to translate; those of computer racers are shown as drawn.
    avatarWidget.nameText->text = isAiPlayer ? racer.name : Translate(racer.name);
    currentProgress->text = std::to_string(startLevel + racer.curForwardStep);

    // The track is measured from the start position: 3 of 10 steps on a track of 800 from a start
    // at 50 lead to 290.
    const float target = float(racer.curForwardStep) / float(Race().MaxStep()) * distance + startPos;
    if (target <= 0) return;
    const auto play = [this](const char* animation, bool loop = false) {
        return [this, animation, loop] { car->Play(0, animation, loop); };
    };
    car->GetObject().SetAnchoredPosition({startPos, 0});
    // Should the panel open again during a drive, two sequences would otherwise move the same car.
    driving_.Kill();
    // Times count from the beginning of the sequence and overlap. The car moves from 0.3 to 1.8
    // seconds, its stopping animation sets in at 1.5, before it stands, and the idle loop follows
    // at 2.1.
    driving_ = Tween::Sequence()
                   .Insert(0.3f, Tween::MoveAnchored(car, {target, 0}).Over(1.5f).Ease(Ease::InOutQuad))
                   .InsertCall(0.3f, play("carFX_start"))
                   .InsertCall(0.7f, play("carFX_running"))
                   .InsertCall(1.5f, play("carFX_stop"))
                   .InsertCall(2.1f, play("carFX_idle_01", true))
                   .With(Ref<Managed>(this));
}

void PlaceAwardView::Init(const std::vector<int>& rewardIds) {
    rewardViews_.Reset(reward);
    for (int id : rewardIds)
        if (const auto entry = GameModule::RewardManager->GetReward(id))
            rewardViews_.Next<RewardItemView>()->SetItemInfo(*entry);
    CloseRewardList();
}

void RacingTimeGamePanel::OnInit(const PanelData& userData) {
    EventPanel::OnInit(userData);
    racingTimeRewardPanel->covered = &guideBtn->GetObject();
    for (size_t i = 0; i < placeAwards.size(); ++i) {
        placeAwards[i]->boxBtn->onClick.Add(this, [this, i] { ShowRankReward(int(i) + 1); });
        // Each box listens to OnClickBtn, so one call closes every list, whether it comes from the
        // mask or from ShowRankReward.
        OnClickBtn.Add(placeAwards[i], &PlaceAwardView::CloseRewardList);
    }
    maskBtn->onClick.Add(this, [this] { OnClickBtn(); });
    // Read once, before a drive has moved the car; later it could be any point of the track. All
    // lanes share the start of the first, so there must be at least one.
    startPos_ = aiPlayers.front()->car->GetObject().AnchoredPosition().x;
}

void RacingTimeGamePanel::ShowRankReward(int place) {
    // Closing comes first, as it would also shut the list that is about to open.
    OnClickBtn();
    placeAwards.at(size_t(place - 1))->ShowRewardList();
}

void RacingTimeGamePanel::OnOpen(const PanelData& userData) {
    // A ready Standing is only drawn: the saved race is not asked and no prize is paid.
    if (userData.Is<Standing>()) return Show(userData.Get<Standing>());
    Show({.prizes = {Race().FirstPlaceReward(), Race().SecondPlaceReward(), Race().ThirdPlaceReward()},
          .racers = Race().AiPlayerDataList(),
          .startLevel = Race().StartLevel(),
          .level = userData.Get<int>(),
          .endTime = Race().EndEventTime()});
    // Asks for a waiting prize and not for IsWinner, so it is also paid after the race has ended.
    if (Race().IsPrizeWaiting()) Start(PayPrize());
}

void RacingTimeGamePanel::Show(const Standing& standing) {
    for (size_t i = 0; i < placeAwards.size(); ++i) placeAwards[i]->Init(standing.prizes.at(i));
    // The width of the path and the positions for the boxes are read below, so the layout must be
    // settled by now.
    ArrangeNow(Ref<Object>(&GetObject()));
    // Lanes are not created here; racers beyond their number are not shown.
    for (size_t i = 0; i < std::min(standing.racers.size(), aiPlayers.size()); ++i) {
        const AiPlayerData& racer = standing.racers[i];
        aiPlayers[i]->Init(racer, path->Size().x, standing.startLevel, startPos_);
        // A place of 0 wraps round to a huge index and fails the comparison, like any place
        // without a box. The position is chosen by the racer's id, the box by the place: if racer
        // 2 leads, box 0 goes to position 2.
        if (const size_t box = size_t(racer.curRanking - 1); box < placeAwards.size())
            placeAwards[box]->GetObject().SetPosition(rewardPosList.at(size_t(racer.id))->Position());
    }
    currentLevelText1->text = currentLevelText2->text = std::to_string(standing.level);
    countdownText->Run(standing.endTime, Translate("Finish!"), &Countdown::Minutes);
    racingTimeRewardPanel->Hide();
}

/// It is paid before it is shown: closing the panel meanwhile costs nothing.
Routine RacingTimeGamePanel::PayPrize() {
    const std::vector<int> prize = Race().ClaimReward();
    // The claim has just changed what IsPrizeWaiting answers, so the garage, if there is one,
    // refreshes its button.
    if (const auto garage = AssembleCarScreen::Instance()) garage->RefreshMainBtn();
    co_await Seconds(1.5f);
    if (!prize.empty()) racingTimeRewardPanel->Show(prize);
}

// An invented standing that leaves the saved race alone; its prizes are drawn from the config
// without being stored. The values agree with each other: the steps 5, 4, 3, 1 and 0 give the
// places 1 to 5, and level 20 is the start at 16 plus the player's 4 steps.
PanelData RacingTimeGamePanel::SampleData() {
    const RacingTimeGameConfig& config = Race().config();
    return Standing{
        .prizes = {config.GetRewardsIdByRank(1), config.GetRewardsIdByRank(2), config.GetRewardsIdByRank(3)},
        .racers = {{0, "You", "avatar_01", 4, -1, 2},
                   {1, "Agnes", "avatar_04", 3, 1, 3},
                   {2, "Bartholomew", "avatar_07", 5, 1, 1},
                   {3, "Aiko", "avatar_11", 0, 1, 5},
                   {4, "Milo", "avatar_14", 1, 1, 4}},
        .startLevel = 16,
        .level = 20,
        .endTime = Clock::Now() + 42 * Clock::minute};
}
