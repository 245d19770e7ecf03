#include "game/events/common/EventMatchPanel.h"

#include "engine/Engine.h"
#include "game/events/common/EventAi.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/MainEntryButtons.h"

using namespace engine;

REGISTER(EventMatchPanel)

void EventMatchPanel::OnOpen(const PanelData& userData) {
    param = userData.Get<EventMatchPanelParam>();
    const bool many = param.totalPlayerCount > 5;
    racingTimePanel->SetActive(!many);
    polarSurvivalPanel->SetActive(many);
    continueBtn->SetActive(false);
    playerCountText->text = fmt::format("1/{}", param.totalPlayerCount);

    slots.Renew(many ? crowdSlot : playerSlot);
    for (size_t i = 0; i <= param.playerAvatars.size(); ++i) {
        const Ref<Image> slot = slots.Next<Image>(i == 0);  // the others are shown as they arrive
        slot->sprite = Assets::Get<Sprite>(i == 0 ? EventAi::playerAvatar : param.playerAvatars[i - 1]);
    }
    Start(many ? Crowd() : Match());
}

void EventMatchPanel::Show(size_t slot) {
    if (slot >= slots.usedObjects.size() || slots.usedObjects[slot]->IsActiveSelf()) return;
    slots.usedObjects[slot]->SetActive(true);
    slots.usedObjects[slot]->SetLocalScale(0);
    Tween::Scale(slots.usedObjects[slot], 1).Over(0.2f).Ease(Ease::OutBack);
}

Routine EventMatchPanel::Match() {
    matchPopup->SetLocalScale(0);
    co_await Tween::Scale(matchPopup, 1).Over(0.5f).Ease(Ease::OutBack);
    co_await Seconds(0.5f);
    for (size_t i = 1; i < slots.usedObjects.size(); ++i) {
        co_await Seconds(Random::Effects().Range(0.3f, i == 1 ? 0.8f : 0.6f));
        playerCountText->text = fmt::format("{}/{}", i + 1, param.totalPlayerCount);
        Show(i);
    }
    continueBtn->SetActive(true);
}

/// Everybody comes, but only as many are seen as there is room for.
Routine EventMatchPanel::Crowd() {
    co_await Tween::Value(1, float(param.totalPlayerCount),
                          [this](float value) {
                              const size_t here = size_t(value);
                              playerCountText->text = fmt::format("{}/{}", here, param.totalPlayerCount);
                              for (size_t i = 1; i < std::min(here, slots.usedObjects.size()); ++i) Show(i);
                          })
        .Over(6)
        .With(Ref<Managed>(this));
    continueBtn->SetActive(true);
}

void EventMatchPanel::Continue() {
    if (param.continueCallback) param.continueCallback();
    ClosePanel();
    GameModule::UI->OpenPanel(param.openPanelType, param.continueParam);
    for (const auto& group : FindAll<MainButtonGroup>(true)) group->Refresh();
}

PanelData EventMatchPanel::SampleData() {
    return EventMatchPanelParam{.totalPlayerCount = 5,
                                .openPanelType = UIType::RacingTimeGamePanel,
                                .playerAvatars = EventAi::GetAvatarPaths(4)};
}
