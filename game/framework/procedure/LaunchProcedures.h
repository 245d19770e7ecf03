#pragma once

#include "engine/core/Application.h"
#include "game/framework/procedure/LoginSteps.h"
#include "game/framework/procedure/ProcedureManager.h"

namespace Framework::Runtime::Procedure {

/// Starts what the game stands on, while the splash screen is shown.
class ProcedureLaunch : public ProcedureBase {
public:
    void OnEnter(ProcedureFsm& flow) override;
    void OnUpdate(ProcedureFsm& flow, float elapseSeconds, float realElapseSeconds) override;

    /// Passes when there is a network or none is needed; otherwise the player is asked to try again.
    static void InternetCheck();

    /// The store is to start, and to call back when it has. The launch does not wait for that.
    static engine::Event<std::function<void()>>& StoreAsked();
    bool isIAPComplete = false;

private:
    void InitResources();

    bool isResourceComplete = false, isAdsComplete = false, isCloudDataComplete = false;
    inline static engine::PerRun<bool> isInternetCheckComplete;
};

/// Starts the features that need the player's data, loads the garage, and asks for it.
class ProcedureLogin : public ProcedureBase {
public:
    /// The player's data is there: features that live on it set themselves up.
    static LoginSteps& SaveLoaded();

    void OnEnter(ProcedureFsm& flow) override;
    void OnUpdate(ProcedureFsm& flow, float elapseSeconds, float realElapseSeconds) override;
    void OnLeave(ProcedureFsm& flow, bool isShutdown) override;

private:
    bool IsHeldByUpdate();

    engine::Ref<engine::Scene> operation1, operation2;  // the main scene and the garage
    bool isShowForceUpdate = false, isCloseForceUpdate = false;
};

}  // namespace Framework::Runtime::Procedure
