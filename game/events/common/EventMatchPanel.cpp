#include "game/events/common/EventMatchPanel.h"

#include "engine/Engine.h"
#include "game/events/common/EventAiConfig.h"
#include "game/events/common/EventPanel.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/AssembleCarScreen.h"

using namespace engine;

REGISTER(EventMatchPanel)

namespace {
void PopIn(const Ref<Object>& slot, float seconds = 0.2f) {
    slot->SetActive(true);
    slot->SetLocalScale(0);
    Tween::Scale(slot, 1).Over(seconds).Ease(Ease::OutBack);
}
}  // namespace

void EventMatchPanel::OnOpen(const PanelData& userData) {
    param_ = userData.Get<EventMatchPanelParam>();
    const bool many = param_.totalPlayerCount > 5;
    racingTimePanel->SetActive(!many);
    polarSurvivalPanel->SetActive(many);
    continueBtn->SetActive(false);
    Count(1);
    many ? Fill(playerAvatarList, 1) : Fill(playerAvatars, 0);
    Start(many ? Crowd() : Match());
}

/// They stay hidden until they arrive.
void EventMatchPanel::Fill(const Slots& slots, size_t from) {
    for (size_t i = from; i < slots.size(); ++i) {
        slots[i]->SetActive(false);
        if (i < param_.playerAvatars.size())
            slots[i]->Children().front()->Get<Image>()->sprite = EventAiConfig::Avatar(param_.playerAvatars[i]);
    }
}

void EventMatchPanel::Count(size_t here) {
    playerCountText->text = fmt::format("{0}/{1}", here, param_.totalPlayerCount);
}

Routine EventMatchPanel::Match() {
    PopIn(matchPopup, 0.5f);
    co_await Seconds(0.5f);
    for (size_t i = 0; i < playerAvatars.size(); ++i) {
        co_await Seconds(Random::Effects().Range(0.3f, i == 0 ? 0.8f : 0.6f));
        Count(i + 2);
        PopIn(playerAvatars[i]);
    }
    continueBtn->SetActive(true);
}

/// Everybody comes, but only as many are seen as there is room for.
Routine EventMatchPanel::Crowd() {
    const auto arrive = [this](float value) {
        Count(size_t(value));
        for (size_t i = 1; i < std::min(size_t(value), playerAvatarList.size()); ++i)
            if (!playerAvatarList[i]->IsActiveSelf()) PopIn(playerAvatarList[i]);
    };
    co_await Tween::Value(1, float(param_.totalPlayerCount), arrive).Over(6).With(Ref<Managed>(this));
    continueBtn->SetActive(true);
}

void EventMatchPanel::Continue() {
    if (param_.continueCallback) param_.continueCallback();
    ClosePanel();
    if (param_.openPanelType != UIType{}) GameModule::UI->OpenPanel(param_.openPanelType, param_.continueParam);
    if (const auto garage = AssembleCarScreen::Instance()) garage->RefreshMainBtn();
}

PanelData EventMatchPanel::SampleData() {
    return EventMatchPanelParam{.playerAvatars = {"avatar_04", "avatar_07", "avatar_11", "avatar_14"}};
}
