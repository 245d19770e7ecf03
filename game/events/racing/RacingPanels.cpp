/*
 * Fills the screens of a race from what RacingTimeGameManager keeps: the offer, the race itself
 * and the short list beside the window before a level. The start panel leads through the match
 * panel to StartEvent. On opening, the race panel fetches the racers, gives each a lane from the
 * pool and then moves the prize boxes to the lanes of the leaders. It pays a prize that is due
 * last, when the places have been brought up to date.
 */
#include "game/events/racing/RacingPanels.h"

#include "engine/animation/Animator.h"
#include "engine/Engine.h"
#include "game/events/common/EventAi.h"
#include "game/events/common/EventMatchPanel.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"

using namespace engine;

REGISTER(RacingTimeStartPanel)
REGISTER(PlayerView)
REGISTER(PlaceAwardView)
REGISTER(RacingTimeGamePanel)
REGISTER(RacingTimeGameSidebar)

namespace {
RacingTimeGameManager& Race() { return *RacingTimeGameManager::Instance(); }
int PassedStages() { return Match3StagesDB::instance()->passedStages(); }
}  // namespace

// --- the offer ---

void RacingTimeStartPanel::Open(const PanelData& userData) {
    const auto param = userData.Get<StartPanelParam>();
    startBtn->SetActive(param.isReady);
    lockedGo->SetActive(!param.isReady);
    unlockLevelText->text = fmt::format("Unlock level {}", param.nextUnlockLevel);
    if (param.isReady) avatars = Race().GeneratorAi();
}

// Nothing starts here yet: StartEvent runs in the callback handed to the match panel, and the
// race's time counts from there.
void RacingTimeStartPanel::StartRace() {
    ClosePanel();
    GameModule::UI->OpenPanel(UIType::EventMatchPanel,
                              EventMatchPanelParam{.totalPlayerCount = 5,
                                                   .openPanelType = UIType::RacingTimeGamePanel,
                                                   .continueParam = PassedStages(),
                                                   .playerAvatars = avatars,
                                                   .continueCallback = [] { Race().StartEvent(PassedStages()); }});
    ProductAnalyticsTrack::IndependentEventRecord("RacingTime");
}

// --- the race ---

void PlayerView::Init(const AiPlayerData& racer, float part, float distance, int startLevel) {
    avatar->sprite = Assets::Get<Sprite>(racer.avatarPath);
    nameText->text = racer.name;
    currentProgress->text = std::to_string(startLevel + racer.curForwardStep);
    // The player, id 0, gets picture 4; the ids 1 to 4 get 5, 6, 0 and 1. Up to seven racers thus
    // have different cars.
    carPicture->sprite = Assets::Get<Sprite>(fmt::format("match3/CarRight_{}", (racer.id + 4) % 7));

    // A drive still under way would pull the car away from the start again, so it is ended before
    // the car is put back.
    Tween::KillAll(car);
    car->SetAnchoredPosition({0, 0});
    const Ref<Animator> looks = car->Get<Animator>();
    looks->Play("Idle");
    if (part <= 0) return;
    // The way is a share of the track: with 3 of 10 steps and a track 800 wide the car stops at
    // 240. It waits 0.3 seconds and drives for 1.5.
    Tween::Sequence()
        .Interval(0.3f)
        .Call([=] { looks->Play("Start"); })
        .Append(Tween::MoveAnchored(car, {part * distance, 0}).Over(1.5f).Ease(Ease::InOutQuad))
        .Call([=] { looks->Play("Stop"); });
}

void PlaceAwardView::Init(const std::vector<int>& rewardIds) {
    rewardViews.Reset(reward);
    for (int id : rewardIds) {
        const auto entry = GameModule::RewardManager->GetReward(id);
        // An id without a reward entry is left out, so a box can hold fewer items than ids.
        if (entry) rewardViews.Next<RewardItemView>()->SetItemInfo(*entry);
    }
    CloseRewardList();
}

void PlaceAwardView::Toggle() {
    // Read before the lists are closed, since that closes this one too. Read afterwards it would
    // always be true, and a second tap could never shut the box.
    const bool open = !rewardContainer->IsActiveSelf();
    GetObject().GetInParents<RacingTimeGamePanel>()->CloseRewardLists();
    rewardContainer->SetActive(open);
}

void RacingTimeGamePanel::CloseRewardLists() {
    for (const auto& box : placeAwards) box->CloseRewardList();
}

void RacingTimeGamePanel::OnOpen(const PanelData& userData) {
    for (size_t i = 0; i < placeAwards.size(); ++i) placeAwards[i]->Init(Race().PlaceReward(int(i) + 1));
    currentLevelText->text = std::to_string(userData.Get<int>());
    countdownText->Run(Race().EndEventTime(), "00:00", &Countdown::Minutes);
    racingTimeRewardPanel->Hide();

    racers.Renew(racer);
    const float steps = float(Race().config().passLevelCount);
    for (const AiPlayerData& data : Race().AiPlayerDataList()) {
        const Ref<PlayerView> lane = racers.Next<PlayerView>();
        lane->Init(data, float(data.curForwardStep) / steps, path->Size().x, Race().StartLevel());
    }
    // The new lanes have to be arranged before the loop below reads their heights.
    ArrangeNow(Ref<Object>(racer->GetObject().Parent()));
    // Only the height of a box changes. If racer 3 leads, box 0 moves to the height of lane 3. The
    // lane is found by id, which works because lanes are made in list order, with the player as 0
    // and the others counted from 1. Racers placed behind the last box get none.
    for (const AiPlayerData& data : Race().AiPlayerDataList())
        if (data.curRanking <= int(placeAwards.size())) {
            Object& box = placeAwards[data.curRanking - 1]->GetObject();
            Vec3 place = box.Position();
            place.y = racers.usedObjects[data.id]->Position().y;
            box.SetPosition(place);
        }

    // IsWinner holds only while the race runs. ClaimReward sets the claimed flag, so opening the
    // panel again does not pay twice.
    if (Race().IsWinner() && !Race().IsClaimedReward()) {
        // It is paid before it is shown: closing the panel meanwhile costs nothing.
        const std::vector<int> prize = Race().ClaimReward();
        if (!prize.empty()) After(1.5f, [this, prize] { racingTimeRewardPanel->Show(prize); });
    }
}

// Works on the saved game itself: it draws a field and starts a race.
PanelData RacingTimeGamePanel::SampleData() {
    Race().GeneratorAi();
    Race().StartEvent(std::max(PassedStages() - 3, 0));
    auto& racers = GameModelManager::GetGameModel().limitTimeGameModel->playerInfoList;
    // Racers 1 to 4 get 3, 6, 2 and 5 steps. The player's own value is replaced at the next
    // refresh by the stages passed since the start, 3 if there are that many.
    for (auto& racer : racers) racer.curForwardSetp = racer.id * 3 % 7;
    return PassedStages();
}

// --- beside the window before a level ---

void RacingTimeGameSidebar::OnEnable() {
    rows.Reset(row);
    if (!Race().IsOpening()) return SetActive(false);
    countdownText->Run(Race().EndEventTime(), "00:00", &Countdown::Minutes);
    std::vector<AiPlayerData> racers = Race().AiPlayerDataList();
    // The manager lists racers in their stored order and only numbers the places. No two share a
    // number, so the sort need not be stable.
    std::sort(racers.begin(), racers.end(), [](const auto& a, const auto& b) { return a.curRanking < b.curRanking; });
    for (const AiPlayerData& data : racers) {
        const Ref<Object> line = rows.Next();
        line->Find("Avatar")->Get<Image>()->sprite = Assets::Get<Sprite>(data.avatarPath);
        line->Find("Rank")->Get<Label>()->text = std::to_string(data.curRanking);
        line->Find("Level")->Get<Label>()->text = std::to_string(Race().StartLevel() + data.curForwardStep);
        line->Get<Image>()->sprite = Assets::Get<Sprite>(data.id == 0 ? "ui/row_gold" : "ui/row_cream");
    }
}
