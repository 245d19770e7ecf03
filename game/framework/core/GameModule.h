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

/// A module as all code reaches it. It is looked up at its first use, so this header needs only the class's name, and
/// managers of higher floors can stand here too; whoever uses one includes that manager's header.
template <class T> class Service {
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

    inline static Service<UIManager> UI;
    inline static Service<FsmManager> Fsm;
    inline static Service<ResourceManager> Resource;
    inline static Service<SceneLoader> Scene;
    inline static Service<DataTableManager> DataTable;
    inline static Service<ObjectPoolManager> Pool;
    inline static Service<EventManager> Event;
    inline static Service<BaseManager> Base;
    inline static Service<LocalizationManager> Localization;
    inline static Service<AdsManager> Ads;
    inline static Service<::RewardManager> RewardManager;
    inline static Service<::QuestManager> QuestManager;
    inline static Service<::SaveManager> SaveManager;
    inline static Service<LeaderboardManager> Leaderboard;
    inline static Service<::StreakManager> StreakManager;
    inline static Service<::BattlePassManager> BattlePassManager;
    inline static Service<::WeeklyMonthBonusManager> WeeklyMonthBonusManager;
    inline static Service<::ShopManager> ShopManager;
    inline static Service<RedDotManager> RedDot;
    inline static Service<TimerManager> Timer;

    void Awake() override;
    void Begin() override;
    void Update() override;
    void OnDestroy() override;
};
