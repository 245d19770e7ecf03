#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "game/shared/sound/SoundTypes.h"

namespace navigation_button {
ENUM(ActionType, int, Push, PushModal, Pop)
}

/// Makes the button on its object open a registered screen by name, or close the current one.
class NavigationButton : public engine::Component {
    FIELDS(NavigationButton, engine::Component, action, screenName, pressSound)
    using ActionType = navigation_button::ActionType;

    ActionType action = ActionType::Push;
    std::string screenName;
    SFXType pressSound = SFXType::ButtonPress;

    void Awake() override;

private:
    void Press();
};
