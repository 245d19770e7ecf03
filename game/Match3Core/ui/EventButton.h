#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace Match3Core {

/// A way into a running feature beside the win dialog. Each feature derives its own.
class EventButton : public engine::Component {
    FIELDS(EventButton, engine::Component, btn, text)

public:
    engine::Ref<engine::Button> btn;
    engine::Ref<engine::Label> text;

    virtual void Init() {}
    virtual bool IsActive() { return true; }
    /// The level has paid so many coins. All buttons hear of it, the hidden ones too.
    virtual void OnLevelPaid(int coins) {}
    virtual void ClickCallback();

    void Begin() override;
};

}  // namespace Match3Core
