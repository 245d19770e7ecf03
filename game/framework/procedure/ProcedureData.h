#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Tween.h"
#include "game/framework/ui/PanelBase.h"

/// The data slots through which all code steers the flow of the game, and what each holds.
struct ProcedureData {
    static constexpr const char* ChangeScene = "ChangeScene";    // ChangeSceneData
    static constexpr const char* GameStart = "GameStart";        // GameStartData
    static constexpr const char* Settle = "Settle";              // SettleData
    static constexpr const char* Win = "Win";                    // WinData
    static constexpr const char* ShowCar = "ShowCar";            // ShowCarData
    static constexpr const char* IsShowCarEnd = "IsShowCarEnd";  // bool
    static constexpr const char* AnimQueue = "AnimQueue";        // AnimQueueData
    static constexpr const char* PopupQueue = "PopupQueue";      // PopupQueueData
};

ENUM(SceneType, int, Loading,
     Main,       // the garage
     MatchGame,  // a level
     ShowCar, SeasonBattle)

/// Asks for another scene. The callback runs while the screen is covered: it brings in what is new.
struct ChangeSceneData {
    SceneType From{}, To{};
    std::function<void()> Callback;
};
struct GameStartData {
    std::function<void()> Callback;
};
struct SettleData {
    std::function<void()> Callback;
};
struct WinData {
    std::function<void()> Callback;
};
struct ShowCarData {
    std::function<void()> Callback;
};

struct AnimDataPriority {
    static constexpr int GiftAndCoin = 0, QuestProgress = 10, BattlePassGetKey = 11, PolarSurvival = 20, PiggyBank = 25,
                         RacingTime = 30;
};

enum class AnimType { Callback, Sequence };

/// Something that plays after a level: a call that takes a while, or a tween that was kept for it.
struct AnimData {
    AnimData(std::function<void()> callback, float duration, int priority)
        : Type(AnimType::Callback), Priority(priority), AnimCallback(std::move(callback)), Duration(duration) {}
    AnimData(engine::Tween sequence, int priority)
        : Type(AnimType::Sequence), Priority(priority), Sequence(std::move(sequence)) {}

    AnimType Type;
    int Priority;
    std::function<void()> AnimCallback;
    float Duration = 0;
    engine::Tween Sequence;
};

/// A panel that opens after a level.
struct PopupData {
    ::UIType UIType;
    PanelData UserData;
};

/// What plays one after the other, lower priorities first. Features add to the queue that the settlement of a level
/// takes.
struct AnimQueueData {
    std::vector<AnimData> list;

    static AnimQueueData& AfterLevel();
    static void AddAnimData(AnimData data) { AfterLevel().list.push_back(std::move(data)); }
    /// Touches are kept out while one plays. The next one waits until all panels are closed and no guide of several
    /// steps runs.
    engine::Routine Play() const;

    // --- the game itself calls none of these ---
    const std::vector<AnimData>& GetDataList() const { return list; }
};

struct PopupQueueData {
    std::vector<PopupData> list;
    void AddData(PopupData data);  // a panel that is in the list already stays as it is

    static PopupQueueData& AfterLevel();
    static void AddDataToQueue(PopupData data) { AfterLevel().list.push_back(std::move(data)); }
    engine::Routine Play() const;

    // --- the game itself calls none of these ---
    const std::vector<PopupData>& GetDataList() const { return list; }
};
