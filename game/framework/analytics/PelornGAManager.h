#pragma once

#include "engine/core/Application.h"
#include "engine/core/Fields.h"

/// Tells the service that counts sessions of the start and the end of every run.
class PelornGAManager : public engine::Component {
    FIELDS(PelornGAManager, engine::Component, appId, appKey, appSecret, packName)

    inline static engine::PerRun<engine::Ref<PelornGAManager>> Instance;

    // The game's account there.
    int64_t appId = 0;
    std::string appKey, appSecret;
    std::string packName = "Wrenchvale";

    void InitSDK();
    void GameStart();
    void GameQuit();

    static const char* GetDeviceCate();
    /// Unix seconds of a local time.
    static int64_t ConvertTimeStamp(int64_t time);

    void Awake() override;
    void OnApplicationQuit() override;

    // --- the game itself calls none of these ---
    static int64_t DefaultTimeStamp();

private:
    bool _isInit = false;
    int64_t _startTime = 0;
};
