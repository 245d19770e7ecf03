#include "game/events/monopoly/MonopolyManager.h"
#include "game/events/piggy_bank/PiggyBankManager.h"
#include "game/events/polar_survival/PolarSurvivalManager.h"
#include "game/events/racing/RacingTimeGameManager.h"
#include "game/events/special_sale/SpecialSaleManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/language/LocalizationManager.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/garage/AssembleCarScreen.h"

using engine::Delegate;

/// Sets the events up at login, so that they hear of every level and every order whether their buttons were seen or
/// not.
class EventManagers : public engine::Component {
    FIELDS(EventManagers, engine::Component)
public:
    void Awake() override { ProcedureLogin::SaveLoaded().Add(this, &EventManagers::Init); }
    /// Countdowns begin anew: the clock may have been set meanwhile.
    void OnApplicationPause(bool paused) override {
        if (!paused && isReady_) RefreshEntries();
    }

private:
    void Init() {
        isReady_ = true;
        SpecialSaleManager::Instance();
        RacingTimeGameManager::Instance()->Init();
        PolarSurvivalManager::Instance()->Init();
        PiggyBankManager::Instance()->Init();
        GameModule::Event->Subscribe(this, &EventManagers::OnGameSuccess);
        const Delegate<> refresh(this, &EventManagers::RefreshEntries);  // some tell in words how their event stands
        GameModule::Localization->RemoveTextUpdateListener(refresh);     // a restored save logs in again
        GameModule::Localization->AddTextUpdateListener(refresh);
    }

    void RefreshEntries() {
        if (const auto garage = AssembleCarScreen::Instance()) garage->RefreshMainBtn();
    }

    /// The tour's manager is only there with its scene.
    void OnGameSuccess(Match3GameSuccessEvent&) { MonopolyManager::OnGameSuccess(); }

    bool isReady_ = false;
};
REGISTER(EventManagers)
