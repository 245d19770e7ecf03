#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"

using namespace engine;

/// Says how a car game has ended, once its prize is out of the way.
class OutcomeCard : public Component {
    FIELDS(OutcomeCard, Component, card)
public:
    Ref<Object> card;

    void OnEnable() override { Start(Appear()); }

private:
    Routine Appear() {
        card->SetActive(false);
        co_await NextFrame();
        co_await Until([] { return !GameModule::UI->IsOpen(UIType::RewardPopup); });
        card->SetActive(true);
        card->SetLocalScale(0);
        Tween::Scale(card, 1).Over(0.35f).Ease(Ease::OutBack);
    }
};
REGISTER(OutcomeCard)
