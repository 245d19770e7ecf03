#pragma once

#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"

/// Tells what a sign-in has brought, and offers to end the game.
class ApplicationQuitPanel : public CommonPanelBase {
    FIELDS(ApplicationQuitPanel, CommonPanelBase, message, Quit, PlayOn)

    void Quit();
    void PlayOn() { ClosePanel(); }

    void OnOpen(const PanelData& userData) override;
    void OnGoBack() override { ClosePanel(); }

    engine::Ref<engine::Label> message;
};
