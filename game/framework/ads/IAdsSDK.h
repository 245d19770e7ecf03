#pragma once

#include <functional>

#include "engine/core/Enum.h"

/// For what a video is watched.
ENUM(AdsRewardType, int, Null, Shop, GiftBox, Lives, Moves, Win, Weekly, Month, Wheel, SeasonLevelCard)

/// What the game asks of an advertising back end.
class IAdsSDK {
public:
    virtual ~IAdsSDK() = default;

    /// The callback runs once, soon, whatever becomes of the service.
    virtual void OnInit(std::function<void()> initializationCallback) = 0;
    virtual void OnUpdate(float elapseSeconds, float realElapseSeconds) = 0;
    /// Players who hold a paid card see no ads but those they ask for.
    virtual void IAPSetting(bool value) = 0;
    virtual void ShowAppOpen(bool forceShow) = 0;
    virtual void ShowBanner(bool show) = 0;
    /// Nothing happens while no video is loaded.
    virtual void ShowReward(AdsRewardType type, std::function<void()> callback) = 0;
    virtual void ShowInterstitial() = 0;
    virtual void OnPause(bool pauseStatus) = 0;

    virtual bool HasReward() const = 0;
    virtual bool IsVideoRunning() const = 0;
};
