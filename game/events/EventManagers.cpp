#include "game/events/monopoly/MonopolyManager.h"
#include "game/events/piggy_bank/PiggyBankManager.h"
#include "game/events/polar_survival/PolarSurvivalManager.h"
#include "game/events/racing/RacingTimeGameManager.h"
#include "game/events/special_sale/SpecialSaleManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/persistence/savemodel/GameModelManager.h"

/// Sets the events up at login, so that they hear of every level and every order whether their buttons were seen or
/// not.
class EventManagers : public engine::Component {
    FIELDS(EventManagers, engine::Component)
public:
    void Awake() override { ProcedureLogin::SaveLoaded().Add(this, &EventManagers::Init); }
    void OnApplicationPause(bool paused) override {
        if (!paused && isReady_) CheckClock();
    }

private:
    void Init() {
        isReady_ = true;
        CheckClock();
        SpecialSaleManager::Instance();
        RacingTimeGameManager::Instance()->Init();
        PolarSurvivalManager::Instance()->Init();
        PiggyBankManager::Instance()->Init();
        GameModule::Event->Subscribe(this, &EventManagers::OnGameSuccess);
    }

    /// What begins only in the future, since the clock was set back, begins now: or it would last for as much longer,
    /// and countdowns have no room for that.
    void CheckClock() {
        const GameModel& saved = GameModelManager::GetGameModel();
        bool isMended = false;
        const auto check = [&](const auto& part, auto beginning) {
            if (!part || (*part).*beginning <= engine::Clock::Now()) return;
            (*part).*beginning = engine::Clock::Now();
            isMended = true;
        };
        check(saved.limitTimeGameModel, &LimitTimeGameModel::lastStartTime);
        check(saved.polarSurvivalModel, &PolarSurvivalModel::curStartTime);
        check(saved.piggyBankModel, &PiggyBankModel::curUnlockTime);
        check(saved.monopolyModel, &MonopolyModel::unlockTime);
        if (!isMended) return;
        GameModelManager::Save();
        if (const auto garage = AssembleCarScreen::Instance()) garage->RefreshMainBtn();
    }

    /// The tour's manager is only there with its scene.
    void OnGameSuccess(Match3GameSuccessEvent&) { MonopolyManager::OnGameSuccess(); }

    bool isReady_ = false;
};
REGISTER(EventManagers)
