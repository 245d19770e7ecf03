#pragma once

#include "engine/core/Fields.h"
#include "game/framework/ads/IAdsSDK.h"
#include "game/framework/core/FrameworkModule.h"

/// What the ticket panel is opened with.
struct AdsRewardData {
    AdsRewardType Type{};
    std::function<void()> Callback;
};

/// Pays out for watching a video, or for an ad ticket that stands in for it.
class AdsManager : public FrameworkModule {
    FIELDS(AdsManager, engine::Component, notice)

    void AdsInit(std::function<void()> initializationCallback);

    /// The callback grants the reward; it is called only when the reward was earned. Players who own a ticket are
    /// offered it.
    void ShowReward(AdsRewardType type, std::function<void()> callback, bool useTicket = true);
    bool IsVideoRunning() const { return m_MainSDK && m_MainSDK->IsVideoRunning(); }

    /// A place between two things to do, where the game shows nothing.
    void ShowInterstitial() {}

    /// Whether the weekly or the monthly card runs; their module, which stands higher, sets this.
    std::function<bool()> hasPaidCard;
    void CheckIAP();

    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnApplicationPause(bool paused) override;

    engine::Ref<engine::Object> notice;  // a message panel, which says that there is no video; may be missing

    // --- the game itself calls none of these ---
    void ShowBanner(bool show);
    const engine::Ref<IAdsSDK>& MainSDK() const { return m_MainSDK; }

private:
    engine::Ref<IAdsSDK> m_MainSDK;
    bool isInit = false;
};
