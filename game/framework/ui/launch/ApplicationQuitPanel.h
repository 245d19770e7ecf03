#pragma once
#include "game/framework/ui/PanelBase.h"

/// Tells that the game has to start anew, and ends it.
class ApplicationQuitPanel : public CommonPanelBase {
    FIELDS(ApplicationQuitPanel, CommonPanelBase, Quit)
    void Quit();
};
