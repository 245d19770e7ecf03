#include "game/framework/ui/ButtonUtilities.h"

#include "engine/ui/Button.h"

REGISTER(ButtonUtilities)

void ButtonUtilities::Awake() { Get<engine::Button>()->onClick.Add(this, &ButtonUtilities::PreventMultiTap); }

void ButtonUtilities::PreventMultiTap() {
    const engine::Ref<engine::Button> button = Get<engine::Button>();
    button->interactable = false;
    After(disableDuration, [button] { button->interactable = true; });
}
