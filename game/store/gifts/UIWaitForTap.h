#pragma once
#include "engine/core/Fields.h"

/// Lies over a screen and lets a routine wait for a tap anywhere.
class UIWaitForTap : public engine::Component {
    FIELDS(UIWaitForTap, engine::Component, tapContainer, ButtonCallback_OnTap)
    struct TapState {
        bool isTapped = false, isWaitingForTap = false;
        std::function<void()> onTap;

        void CallOnTap() const {
            if (const auto call = onTap) call();
        }
    };
    engine::Ref<engine::Object> tapContainer;  // its own object
    TapState tapState;

    /// Ends with the tap, or with `Hide`.
    engine::Routine DoWaitForTap();
    /// The next tap runs the action.
    void OnTap(std::function<void()> action);
    void Hide();
    void ButtonCallback_OnTap();
};
