#pragma once
#include "engine/core/Component.h"

/// A long-lived service of the game. The registry calls all of them in ascending priority; equal ones in the order in
/// which they registered.
class IFrameworkModule {
public:
    virtual ~IFrameworkModule() = default;
    virtual int Priority() const { return 0; }
    virtual void OnInit() {}
    virtual void OnUpdate(float elapseSeconds, float realElapseSeconds) {}
    virtual void Shutdown() {}
};

struct ModulePriority {
    static constexpr int Base = 0, Resource = 100, Save = 150, Event = 200, Timer = 250, Config = 300, Data = 400,
                         ObjectPool = 410, Localization = 420, Reward = 430, Quest = 440, Leaderboard = 450, UI = 500,
                         Shop = 510, BattlePass = 520, MonthWeeklyBonus = 530;
};

/// Base of the modules that stand in the boot scene: each registers as it wakes. Whoever overrides Awake calls this one
/// first.
class FrameworkModule : public engine::Component, public IFrameworkModule {
public:
    void Awake() override;

    // --- the game itself calls none of these ---
    /// Another module, as `GameModule` has them; for those who include FrameworkEntry.h.
    template <class T> static engine::Ref<T> GetFrameworkModule();
};
