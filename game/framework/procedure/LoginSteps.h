#pragma once

#include <array>

#include "engine/core/Event.h"

/// What is set up from the player's data, in this order.
enum class LoginStep {
    BattlePass,
    Shop,
    WeeklyMonthBonus,
    Quest,
    Leaderboard,
    Localization,
    IAPShop,
    Mail,
    Ads,
    Others
};

/// The features' initialisers. They run at login, and again whenever the account's copy has replaced the records.
class LoginSteps {
public:
    template <class T, class F> void Add(LoginStep step, T owner, F initialiser) {
        steps_[size_t(step)].Add(owner, initialiser);
    }
    template <class T, class F> void Add(T owner, F initialiser) { Add(LoginStep::Others, owner, initialiser); }

    void operator()() {
        for (engine::Event<>& step : steps_) step();
    }

private:
    std::array<engine::Event<>, size_t(LoginStep::Others) + 1> steps_;
};
