#pragma once
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/cards/WeeklyMonthBonusManager.h"
#include "game/progression/leaderboard/LeaderboardManager.h"
#include "game/progression/mail/MailSystem.h"
#include "game/progression/quests/QuestManager.h"
#include "game/progression/streak/StreakManager.h"
#include "tests/game/store/StoreFixture.h"

/// A player who has come so far that everything is open, on a Monday at noon. Days go by as the test likes.
struct ProgressionFixture : GameFixture {
    static inline int passed;
    static inline const int64_t monday = engine::Date{2026, 5, 4}.Ticks();

    ProgressionFixture() {
        passed = 60;
        engine::Clock::Set(monday + 12 * engine::Clock::hour);
        LogIn();
    }

    void LogIn() {
        Match3StagesDB::currentLevel = [] { return passed + 1; };
        const engine::Ref<engine::Object> modules = engine::NewObject("GameModule");
        modules->Add<GameModule>();
        modules->Add<RedDotManager>();
        modules->Add<AdsManager>();
        modules->Add<SaveManager>();
        modules->Add<DataTableManager>();
        modules->Add<RewardManager>();
        modules->Add<UIManager>();
        modules->Add<QuestManager>();
        modules->Add<LeaderboardManager>();
        modules->Add<StreakManager>();
        modules->Add<ShopManager>();
        modules->Add<BattlePassManager>();
        modules->Add<WeeklyMonthBonusManager>();
        modules->Add<MailSystem>();
        modules->Add<IAPManager>();
        game->Step();
        GameModule::Ads->AdsInit([] {});
        ProcedureLogin::SaveLoaded()();
        game->Run(1, 1 / 30.f);  // for the answers of store and ads
    }
    /// The game was closed; it is opened again after so many days.
    void ComeBack(int days) {
        Restart();
        engine::Clock::Set(engine::Clock::UtcNow() + days * engine::Clock::day);
        LogIn();
    }
    static int64_t Coins() { return QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::coins); }
};
