#pragma once

#include "game/persistence/settings/ISaveHelper.h"

/// Keeps each setting in the device's preferences, under its own name. It stands beside the save module.
class DefaultSaveHelper : public engine::Component, public ISaveHelper {
    FIELDS(DefaultSaveHelper, engine::Component)

    bool Load() override { return true; }  // they were read when the application began
    bool Save() override;

    // The preferences do not list their names.
    std::vector<std::string> GetAllSettingNames() const override { return {}; }
    void GetAllSettingNames(std::vector<std::string>* results) const override;

    bool HasSetting(Key key) const override;
    bool RemoveSetting(Key key) override;
    void RemoveAllSettings() override;

    bool GetBool(Key key, bool defaultValue) const override { return GetInt(key, defaultValue) != 0; }
    void SetBool(Key key, bool value) override { SetInt(key, value); }
    int GetInt(Key key, int defaultValue) const override;
    void SetInt(Key key, int value) override;
    float GetFloat(Key key, float defaultValue) const override;
    void SetFloat(Key key, float value) override;
    std::string GetString(Key key, std::string_view defaultValue) const override;
    void SetString(Key key, std::string_view value) override;
};
