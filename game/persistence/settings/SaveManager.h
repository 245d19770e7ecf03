#pragma once

#include "game/framework/core/FrameworkModule.h"
#include "game/persistence/settings/ISaveHelper.h"

/// Named settings, and the start and end of everything that is stored. Reached as `GameModule::SaveManager`.
///
///     GameModule::SaveManager->SetBool("Vibration", true);
///     GameModule::SaveManager->SetObject("Rank", rankPlayerData);  // any record with a field list
class SaveManager : public FrameworkModule {
    FIELDS(SaveManager, engine::Component)

    using Key = std::string_view;

    bool RemoveSave(Key settingName) { return Helper().RemoveSetting(Checked(settingName)); }
    void RemoveAllSettings() { Helper().RemoveAllSettings(); }

    // The game itself keeps switches only; the other kinds are for whatever is new.
    bool GetBool(Key settingName, bool defaultValue = false) const {
        return Helper().GetBool(Checked(settingName), defaultValue);
    }
    void SetBool(Key settingName, bool value) { Helper().SetBool(Checked(settingName), value); }
    int GetInt(Key settingName, int defaultValue = 0) const { return Helper().GetInt(settingName, defaultValue); }
    void SetInt(Key settingName, int value) { Helper().SetInt(settingName, value); }
    float GetFloat(Key settingName, float defaultValue = 0) const {
        return Helper().GetFloat(settingName, defaultValue);
    }
    void SetFloat(Key settingName, float value) { Helper().SetFloat(settingName, value); }
    std::string GetString(Key settingName, std::string_view defaultValue = {}) const {
        return Helper().GetString(settingName, defaultValue);
    }
    void SetString(Key settingName, std::string_view value) { Helper().SetString(settingName, value); }

    /// Throws when what is stored is no such record.
    template <class T> T GetObject(Key settingName, T defaultObj = {}) const {
        return Helper().GetObject(settingName, std::move(defaultObj));
    }
    /// The same into an object whose class is known by its field list; it stays as it is when nothing is stored.
    void GetObject(const engine::FieldList* objectType, Key settingName, void* obj) const {
        Helper().GetObject(objectType, settingName, obj);
    }
    template <class T> void SetObject(Key settingName, const T& obj) { Helper().SetObject(settingName, obj); }

    bool Load() { return Helper().Load(); }

    /// Called once at launch. Calls back when the progress of the player's account has arrived, or does not come.
    void Init(std::function<void()> onComplete);

    // In this run.
    int loadCloudSaveDataCount = 0;  // records that came from the cloud
    bool failedSyncCloudSave = false;

    int Priority() const override { return ModulePriority::Save; }
    void Awake() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;
    void Shutdown() override;

    // --- the game itself calls none of these ---
    bool HasSave(Key settingName) const { return Helper().HasSetting(Checked(settingName)); }
    std::vector<std::string> GetAllSettingNames() const { return Helper().GetAllSettingNames(); }
    void GetAllSettingNames(std::vector<std::string>* results) const { Helper().GetAllSettingNames(results); }
    /// Writes the settings now; otherwise they are written when the frame ends.
    bool Save() { return Helper().Save(); }

private:
    ISaveHelper& Helper() const;
    static Key Checked(Key settingName);
    void StartThisVersion();
    engine::Routine WaitForCloudSave(std::function<void()> onComplete);

    engine::Ref<ISaveHelper> m_SaveHelper;
    float m_SyncTimer = 0;
};
