#pragma once
#include "engine/ui/Toggle.h"

/// Makes the toggle on its object sound like the board's buttons when it is tapped.
class TogglePlay : public engine::Component, public engine::TouchHandler {
    FIELDS(TogglePlay, engine::Component)

    void Begin() override { toggle = Get<engine::Toggle>(); }
    void OnTap(const engine::Touch&) override;

private:
    engine::Ref<engine::Toggle> toggle;
};
