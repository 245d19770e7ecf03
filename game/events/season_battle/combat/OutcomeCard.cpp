#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"

using namespace engine;

/// Says how a car game has ended, once its prize or its wreck has been seen.
class OutcomeCard : public Component {
    FIELDS(OutcomeCard, Component, card, dim, delay)
public:
    Ref<Object> card, dim;
    float delay = 0;  // leaves the view to an explosion

    void OnEnable() override { StartUntilHidden(Appear()); }

private:
    Routine Appear() {
        card->SetActive(false);
        dim->SetActive(false);
        co_await Seconds(delay);
        co_await Until([] { return !GameModule::UI->IsOpen(UIType::RewardPopup); });
        dim->SetActive(true);
        card->SetActive(true);
        card->SetLocalScale(0);
        Tween::Scale(card, 1).Over(0.35f).Ease(Ease::OutBack);
    }
};
REGISTER(OutcomeCard)
