#include "game/events/polar_survival/PolarPanels.h"

#include "engine/Engine.h"
#include "game/events/common/EventAi.h"
#include "game/events/common/EventMatchPanel.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"

using namespace engine;
using EventState = PolarSurvivalManager::EventState;

REGISTER(PolarSurvivalStartPanel)
REGISTER(PolarSurvivalPanel)

namespace {
PolarSurvivalManager& Polar() { return *PolarSurvivalManager::Instance(); }
}  // namespace

void PolarSurvivalStartPanel::Open(const PanelData& userData) {
    const auto param = userData.Get<StartPanelParam>();
    startBtn->SetActive(param.isReady);
    lockedGo->SetActive(!param.isReady);
    unlockLevelText->text = fmt::format("Unlock level {}", param.nextUnlockLevel);
}

void PolarSurvivalStartPanel::StartRound() {
    ClosePanel();
    GameModule::UI->OpenPanel(UIType::EventMatchPanel,
                              EventMatchPanelParam{.totalPlayerCount = 100,
                                                   .openPanelType = UIType::PolarSurvivalPanel,
                                                   .continueParam = false,
                                                   .playerAvatars = EventAi::GetAvatarPaths(17),
                                                   .continueCallback = [] { Polar().StartEvent(); }});
    ProductAnalyticsTrack::IndependentEventRecord("PolarSurvival");
}

void PolarSurvivalPanel::OnOpen(const PanelData& userData) {
    const int passed = Polar().passedLevelCount(), all = Polar().config().needPassedLevelCount;
    floes.Renew(iceItem);
    iceItems.clear();
    for (int i = 0; i <= all; ++i) iceItems.push_back(floes.Next<Animator>());
    ArrangeNow(scroll->content);
    playerCar->GetObject().SetSiblingIndex(-1);

    playerCountText->text = fmt::format("{}/{}", Polar().playerCount(), Polar().config().maxPlayerCount);
    fill->fillAmount = float(passed) / float(all);
    countdownText->Run(Polar().EndEventTime(), "00:00:00", &Countdown::Hours);
    rewardPanel->Hide();
    dropAnim->SetActive(false);
    continueBtn->SetActive(true);

    const bool step = userData.Get<bool>() && passed > 0;
    Place(step ? passed - 1 : passed);
    if (step && Polar().CurEventState() != EventState::Failed)
        Start(Step(passed - 1));
    else
        Settle();
}

void PolarSurvivalPanel::OnClose() {
    dropAnim->SetActive(false);
    EventPanel::OnClose();
}

void PolarSurvivalPanel::Place(int floe) {
    for (int i = 0; i < floe; ++i) iceItems[i]->GetObject().Find("Ice")->SetActive(false);
    playerCar->GetObject().SetPosition(iceItems[floe]->GetObject().Find("Ice/CarStop")->Position());
    scroll->ScrollTo(iceItems[floe]->GetObject());
}

/// The floe drifts on with the car, the car jumps over, and the floe sinks with those who were slower.
Routine PolarSurvivalPanel::Step(int from) {
    const Ref<Object> ice = iceItems[from]->GetObject().Find("Ice"),
                      next = iceItems[from + 1]->GetObject().Find("Ice/CarStop");
    const Ref<Object> car(&playerCar->GetObject());
    continueBtn->SetActive(false);
    co_await Seconds(0.3f);
    const Vec3 drift = iceItems[from]->GetObject().ToWorld({40, 0, 0}) - iceItems[from]->Position();
    Tween::Move(ice, ice->Position() + drift).Over(0.5f);
    co_await Tween::Move(car, car->Position() + drift).Over(0.5f);

    playerCar->Play("Run");
    fallen1->sprite = Assets::Get<Sprite>(EventAi::GetAvatarPaths(1)[0]);
    fallen2->sprite = Assets::Get<Sprite>(EventAi::GetAvatarPaths(1)[0]);
    dropAnim->SetActive(true);
    dropAnim->Play("CardDropAnim");
    const float height = (next->ToWorld({0, 120, 0}) - next->Position()).y;
    co_await Tween::Jump(car, next->Position(), height).Over(0.5f);
    playerCar->Play("Idle");
    iceItems[from]->Play("Fall");
    const float way = scroll->ScrolledPart().x;
    scroll->ScrollTo(iceItems[from + 1]->GetObject());
    const float there = scroll->ScrolledPart().x;
    Tween::Value(way, there, [this](float part) { scroll->SetScrolledPart({part, 0}); })
        .Over(0.8f)
        .Ease(Ease::InOutSine)
        .With(Ref<Managed>(this));
    co_await Seconds(2.5f);
    ice->SetActive(false);
    continueBtn->SetActive(true);
    Settle();
}

/// What a round has come to counts once it was shown.
void PolarSurvivalPanel::Settle() {
    if (Polar().CurEventState() == EventState::Win)
        rewardPanel->Show(Polar().ClaimReward());
    else if (Polar().CurEventState() == EventState::Failed)
        Polar().PlayFailedAnim();
}

PanelData PolarSurvivalPanel::SampleData() {
    Polar().StartEvent();
    auto& model = *GameModelManager::GetGameModel().polarSurvivalModel;
    model.curStartLevel = Match3StagesDB::instance()->passedStages() - 2;
    model.curPlayerCount = 84;
    return true;
}
