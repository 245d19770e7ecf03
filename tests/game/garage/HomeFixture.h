#pragma once
#include "engine/ui/Interface.h"
#include "engine/ui/Touches.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/fsm/FsmManager.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/cars/CarsDB.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "tests/game/persistence/GameFixture.h"

/// The whole game, from its boot scene to the home screen and wherever the test goes from there.
struct HomeFixture : GameFixture {
    HomeFixture() { engine::Clock::Set(engine::Date{2026, 5, 4, 12}.Ticks()); }

    static int64_t Coins() { return QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::coins); }
    static int64_t Stars() { return QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::diamonds); }
    static int Lives() { return EnergyManager::instance()->ownedPlayCoins(); }
    static bool AtHome() { return GameModule::Fsm && ProcedureManager::Flow().IsIn<ProcedureMain>(); }

    /// The player has seen the cars arrive, unless the test is about that.
    bool Boot(bool withStory = false) {
        for (const CarsDB::Car& car : CarsDB::instance()->carsList)
            if (!withStory) game->storage->preferences.SetInt(car.name + "_play_init", 1);
        game->world->LoadScene("Boot");
        return game->RunUntil([] { return GameModule::Fsm && GameModule::Fsm->GetFsm<ProcedureManager>() && AtHome(); },
                              60);
    }
    testing::AssertionResult Tap(std::string name, float atMost = 20) {
        game->Run(0.5f);  // things come to rest before somebody aims at them
        std::string problem;
        const bool done = game->RunUntil(
            [&] {
                const engine::Ref<engine::Object> object = engine::FindObject(name);
                problem = object ? engine::Touches::Tap(object) : "there is no such object";
                return problem.empty();
            },
            atMost);
        game->RunUntil([] { return !engine::Input::IsPlaying(); });  // the finger is off again
        return done ? testing::AssertionSuccess() : testing::AssertionFailure() << name << ": " << problem;
    }
    void DoubleClick(const engine::Ref<engine::Object>& object) {
        game->Run(0.5f);
        const engine::Vec2 place = engine::Interface::WindowPosition(*object);
        for (int press = 0; press < 2; ++press) {
            engine::Input::Drag(place, place, 0.05f);
            game->Run(0.2f);
        }
    }
    bool Opens(UIType panel) {
        return game->RunUntil([&] { return GameModule::UI->IsOpen(panel); }, 20);
    }
};
