#pragma once
#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkEntry.h"

class AdsManager;
class BaseManager;
class BattlePassManager;
class DataTableManager;
class EventManager;
class FsmManager;
class LeaderboardManager;
class LocalizationManager;
class ObjectPoolManager;
class QuestManager;
class RedDotManager;
class ResourceManager;
class RewardManager;
class SaveManager;
class SceneLoader;
class ShopManager;
class StreakManager;
class TimerManager;
class UIManager;
class WeeklyMonthBonusManager;
struct TestEventArgs;

/// A module as all code reaches it. It is looked up at its first use, so this header needs only the class's name, and
/// managers of higher floors can stand here too; whoever uses one includes that manager's header.
template <class T> class ModuleHandle {
public:
    /// None when the scene has no such module.
    const engine::Ref<T>& Get() {
        engine::Ref<T>& found = *found_;
        if (!found.Identity()) found = FrameworkEntry::GetModule<T>();
        return found;
    }
    T* operator->() { return Get().operator->(); }
    explicit operator bool() { return bool(Get()); }

private:
    engine::PerRun<engine::Ref<T>> found_;
};

/// Owns the run: starts the registry in its first frame, updates it once a frame, shuts it down at the end.
/// `GameModule::Timer->AddTimer(...)` is how all code reaches a service.
class GameModule : public engine::Component {
    FIELDS(GameModule, engine::Component)

    inline static ModuleHandle<UIManager> UI;
    inline static ModuleHandle<FsmManager> Fsm;
    inline static ModuleHandle<ResourceManager> Resource;
    inline static ModuleHandle<SceneLoader> Scene;
    inline static ModuleHandle<DataTableManager> DataTable;
    inline static ModuleHandle<ObjectPoolManager> Pool;
    inline static ModuleHandle<EventManager> Event;
    inline static ModuleHandle<BaseManager> Base;
    inline static ModuleHandle<LocalizationManager> Localization;
    inline static ModuleHandle<AdsManager> Ads;
    inline static ModuleHandle<::RewardManager> RewardManager;
    inline static ModuleHandle<::QuestManager> QuestManager;
    inline static ModuleHandle<::SaveManager> SaveManager;
    inline static ModuleHandle<LeaderboardManager> Leaderboard;
    inline static ModuleHandle<::StreakManager> StreakManager;
    inline static ModuleHandle<::BattlePassManager> BattlePassManager;
    inline static ModuleHandle<::WeeklyMonthBonusManager> WeeklyMonthBonusManager;
    inline static ModuleHandle<::ShopManager> ShopManager;
    inline static ModuleHandle<RedDotManager> RedDot;
    inline static ModuleHandle<TimerManager> Timer;

    void Awake() override;
    void Begin() override;
    void Update() override;
    void OnDestroy() override;

    // --- the game itself calls none of these ---
    template <class T> static engine::Ref<T> GetModule() { return GetModule(typeid(T)).template As<T>(); }
    static engine::Ref<IFrameworkModule> GetModule(std::type_index type) { return FrameworkEntry::GetModule(type); }

private:
    void TestEvent(TestEventArgs&) {}
};
