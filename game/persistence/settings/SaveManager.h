#pragma once
#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"

/// Named settings, and the start and end of everything that is stored. Reached as `GameModule::SaveManager`.
///
///     GameModule::SaveManager->SetBool("Vibration", true);
///     GameModule::SaveManager->SetObject("Rank", rankPlayerData);  // any record with a field list
class SaveManager : public FrameworkModule {
    FIELDS(SaveManager, engine::Component)
public:
    bool HasSave(std::string_view settingName) const;
    bool RemoveSave(std::string_view settingName);
    void RemoveAllSettings();

    bool GetBool(std::string_view settingName, bool defaultValue = false) const;
    void SetBool(std::string_view settingName, bool value);
    int GetInt(std::string_view settingName, int defaultValue = 0) const;
    void SetInt(std::string_view settingName, int value);
    float GetFloat(std::string_view settingName, float defaultValue = 0) const;
    void SetFloat(std::string_view settingName, float value);
    std::string GetString(std::string_view settingName, std::string_view defaultValue = {}) const;
    void SetString(std::string_view settingName, std::string_view value);

    template <class T> T GetObject(std::string_view settingName, T defaultValue = {}) const {
        const std::string json = GetString(settingName);
        if (!json.empty()) engine::ReadRecord(defaultValue, engine::Data::Parse(json), std::string(settingName));
        return defaultValue;
    }
    template <class T> void SetObject(std::string_view settingName, const T& value) {
        SetString(settingName, engine::WriteRecord(value).ToJson());
    }

    /// Writes the settings now; otherwise they are written when the frame ends.
    bool Save();

    /// Called once at launch. Calls back when the progress of the player's account has arrived, or does not come.
    void Init(std::function<void()> onComplete);

    int Priority() const override { return ModulePriority::Save; }
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;

private:
    void StartThisVersion();
    engine::Routine WaitForCloudSave(std::function<void()> onComplete);

    float m_SyncTimer = 0;
};
