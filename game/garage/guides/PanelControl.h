#pragma once
#include "engine/ui/Control.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"

/// A control of an open panel, for a step of a tutorial. None when the player went another way and the panel is not
/// open: `GuideUtil::StepOn` leaves that step out.
template <class Panel, class C>
engine::Ref<engine::Control> PanelControl(UIType type, engine::Ref<C> Panel::* control) {
    const engine::Ref<Panel> panel = GameModule::UI->GetPanel<Panel>(type);
    if (!panel) return {};
    return (*panel).*control;
}
