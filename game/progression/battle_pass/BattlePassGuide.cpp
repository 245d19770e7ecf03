#include "game/progression/battle_pass/BattlePassGuide.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/guides/GuideSystem.h"
#include "game/progression/battle_pass/BattlePassPanel.h"
#include "game/progression/battle_pass/BattlePassPopups.h"

using namespace engine;

namespace {

/// A step that opens a panel, and points at one of its buttons as soon as that has come to rest.
template <class Panel> GuideStep StepIn(std::string key, UIType type, Ref<Button> Panel::* button) {
    return GuideUtil::StepOn(std::move(key), [type, button]() -> Ref<Control> {
        GameModule::UI->OpenPanel(type);
        const Ref<Panel> panel = GameModule::UI->GetPanel<Panel>(type);
        return panel && ((*panel).*button)->IsActive() ? (*panel).*button : nullptr;
    });
}

/// However the player leaves it: by its cross, the back key or the purchase.
Routine WaitForOffer() {
    co_await NextFrame();
    co_await Until([] { return GameModule::UI->IsClose(UIType::BattlePassPurchasePopUp); });
    GuideSystem::Instance()->NextGroup(GuideState::BattlePassGuide);
}

}  // namespace

void BattlePassGuide::StartGuide() {
    GuideSystem& guides = *GuideSystem::Instance();
    if (!guides.OnStateEnter(GuideState::BattlePassGuide)) return;
    const auto group = guides.GuideGroup = std::make_shared<GuideGroup>();
    group->AddGuideStep(StepIn("Open", UIType::BattlePassActiveOpenPopup, &BattlePassActiveOpenPopup::openButton));
    group->AddGuideStep(StepIn("Purchase", UIType::BattlePassPanel, &BattlePassPanel::purchaseActiveButton));
    group->AddGuideStep({"Offer", [] { Tasks::Run(WaitForOffer()); }});
    group->AddGuideStep(StepIn("Tip", UIType::BattlePassPanel, &BattlePassPanel::tipButton));
    group->StartGuide();
}
