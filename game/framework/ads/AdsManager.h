#pragma once
#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"

class MediationAdsSdk;

/// For what a video is watched.
ENUM(AdsRewardType, int, Null, Shop, GiftBox, Lives, Moves, Win, Weekly, Month, Wheel, SeasonLevelCard)

/// What the ticket panel is opened with.
struct AdsRewardData {
    AdsRewardType Type{};
    std::function<void()> Callback;
};

/// Pays out for watching a video, or for an ad ticket that stands in for it.
class AdsManager : public FrameworkModule {
    FIELDS(AdsManager, engine::Component)

    void AdsInit(std::function<void()> ready);
    /// The callback grants the reward; it is called only when the reward was earned. Players who own a ticket are
    /// offered it.
    void ShowReward(AdsRewardType type, std::function<void()> callback, bool useTicket = true);
    /// A place between two things to do, where the game shows nothing.
    void ShowInterstitial() {}

    /// The member's name of the last reward that a video was asked for.
    const std::string& LastRewardType() const { return _savedLastRewardType; }

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

private:
    engine::Ref<MediationAdsSdk> m_MainSDK;
    std::string _savedLastRewardType;
};
