#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Application.h"

/// A value that is set from afar for groups of players. Every run starts from the built-in one.
template <class T> class RemoteSwitch {
public:
    explicit RemoteSwitch(T initial) : initial_(initial) {}
    operator T() { return (*value_).value_or(initial_); }
    RemoteSwitch& operator=(T value) {
        *value_ = value;
        return *this;
    }

private:
    const T initial_;
    engine::PerRun<std::optional<T>> value_;
};

/// Switches that tune features or turn them off. Read them every time they matter: they may change during a run.
class ABTestConfig {
public:
    inline static RemoteSwitch<int> AddMovesFreeCont{1};  // free uses named by the offer of extra moves
    inline static RemoteSwitch<int> LivesCountdown{30};   // seconds for each point of energy
    inline static RemoteSwitch<bool> IsShowAdsCoinIcon{false};
    inline static RemoteSwitch<int> FreeCoinsCountdown{0};  // minutes between two free items of the shop
    inline static RemoteSwitch<bool> CanNoNetworkPlay{false};
    inline static RemoteSwitch<int> AppopenType{3};
    inline static RemoteSwitch<int> AdsConfigType{0};
    inline static RemoteSwitch<int> NewbieType{2};
    inline static RemoteSwitch<int> IAPSwitch{2};
    inline static RemoteSwitch<int> AdsConfigV25{2};
    inline static RemoteSwitch<int> AdsConfigV26{2};  // asked through the two questions below
    inline static RemoteSwitch<int> CarIndexGroup{2};
    inline static RemoteSwitch<int> ABTestConfigV27{0};  // above 0 takes the other stage list

    /// The older game: a store whose offers cost videos, gift boxes for finished cars, and no quests, passes or cards.
    static bool IsReducedGame() { return AdsConfigV26 == 3; }
    /// Whether new players are led by the hand, to the task list and through their first moves.
    static bool AreTutorialsForced() { return AdsConfigV26 > 1; }

    /// Names and values for the developers' display, in the order above.
    static std::vector<std::pair<std::string, int>> All();
};

class RemoteConfig {
public:
    inline static RemoteSwitch<int> ForceUpdateType{0};  // 1 asks for an update, more insists on it
};
