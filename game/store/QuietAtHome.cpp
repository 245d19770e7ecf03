/*
 * Checks that the garage screen exists and is active, that the flow is in `ProcedureMain`, and
 * that no normal panel, info panel or reward popup is open.
 */
#include "game/store/QuietAtHome.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/fsm/FsmManager.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/AssembleCarScreen.h"

bool IsQuietAtHome() {
    const auto home = AssembleCarScreen::Instance();  // hidden during an event's outing, and under another screen
    // `home` comes first because the rest of the line dereferences it.
    return home && home->GetObject().IsActive() && ProcedureManager::Flow().IsIn<ProcedureMain>() &&
           GameModule::UI->IsClose(UIGroupType::Normal) && GameModule::UI->IsClose(UIGroupType::Info) &&
           GameModule::UI->IsClose(UIType::RewardPopup);
}
