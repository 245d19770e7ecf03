#pragma once
#include "engine/core/Event.h"
#include "engine/services/Ads.h"

/// Keeps a rewarded video loaded, shows it, and tells whoever asked that it was watched.
class MediationAdsSdk : public engine::Managed {
public:
    /// `ready` is called once, soon, whatever becomes of the service.
    void OnInit(std::function<void()> ready);
    void OnUpdate(float realElapseSeconds);
    /// Nothing happens while no video is loaded.
    void ShowReward(std::function<void()> rewardCallback);
    bool HasReward() const;

private:
    void OnHappened(engine::AdFormat format, engine::AdMoment moment);
    void Load();

    std::function<void()> rewardCallback;
    int retryAttempt = 0;
    float reloadTime = -1;  // until the next attempt to load; below 0 for none
};
