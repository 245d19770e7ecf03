#pragma once
#include "engine/ui/Toggle.h"

/// A dot for each page.
class ShopExpToggleTool : public engine::Component {
    FIELDS(ShopExpToggleTool, engine::Component, toggles)
    std::vector<engine::Ref<engine::Toggle>> toggles;

    void SetCount(int count) {
        for (const auto& dot : toggles) dot->SetActive(count-- > 0);
    }
    /// Does nothing when there is no such dot.
    void SetOn(int index) {
        if (index < 0 || index >= int(toggles.size())) return;
        for (const auto& dot : toggles) dot->Set(index-- == 0);
    }
};

/// The page that a sideways list comes to rest on after a drag.
int SnapToPage(class UIScrollRect& pages, float width);
