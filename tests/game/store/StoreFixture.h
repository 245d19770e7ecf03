#pragma once
#include "engine/services/LocalStore.h"
#include "engine/services/Services.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/reddot/RedDotManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/settings/SaveManager.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/cards/WeeklyMonthBonusManager.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/purchase/IAPShopManager.h"
#include "game/store/shop/ShopManager.h"
#include "tests/game/persistence/GameFixture.h"

/// A game whose shop is open. It can be closed and opened again, on a device that remembers.
struct StoreFixture : GameFixture {
    StoreFixture() { LogIn(); }

    void LogIn() {
        const engine::Ref<engine::Object> modules = engine::NewObject("GameModule");
        modules->Add<GameModule>();
        modules->Add<RedDotManager>();
        modules->Add<AdsManager>();
        modules->Add<SaveManager>();
        modules->Add<DataTableManager>();
        modules->Add<RewardManager>();
        modules->Add<UIManager>();
        modules->Add<ShopManager>();
        modules->Add<BattlePassManager>();
        modules->Add<WeeklyMonthBonusManager>();
        modules->Add<IAPManager>();
        game->Step();
        GameModule::Ads->AdsInit([] {});
        ProcedureLogin::SaveLoaded()();
        Wait(1);  // for the store's answer
    }
    void StartAgain() {
        Restart();
        LogIn();
    }
    void Wait(float seconds) {
        for (int frame = 0; frame < seconds * 30; ++frame) game->Step(1 / 30.0f);
    }

    engine::LocalStore& PlatformStore() { return engine::Local<engine::LocalStore>(game->services->store); }
    int64_t Coins() { return QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::coins); }
};
