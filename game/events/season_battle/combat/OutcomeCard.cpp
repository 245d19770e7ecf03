/*
 * Fills the prize row and then reveals the card, once a delay has passed and the reward popup is
 * closed.
 */
#include "game/events/season_battle/combat/OutcomeCard.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"

using namespace engine;

REGISTER(OutcomeCard)

void OutcomeCard::Show(const std::vector<Reward>& won) {
    prizes_.Reset(prize);
    for (const Reward& each : won) prizes_.Next<RewardItemView>()->SetItemInfo(each);
    // Comes last, because activation runs OnEnable and so starts Appear, by which time the prizes
    // are in place.
    SetActive(true);
}

Routine OutcomeCard::Appear() {
    card->SetActive(false);
    dim->SetActive(false);
    co_await Seconds(delay);
    co_await Until([] { return !GameModule::UI->IsOpen(UIType::RewardPopup); });
    dim->SetActive(true);
    card->SetActive(true);
    card->SetLocalScale(0);
    Tween::Scale(card, 1).Over(0.35f).Ease(Ease::OutBack);
}
