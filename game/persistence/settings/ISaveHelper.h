/*
 * Declares a store of settings by name and builds objects on top of it: they become JSON kept
 * through GetString and SetString, so an implementation supplies only the simple kinds. An object
 * and a string under the same name therefore use the same entry.
 */
#pragma once

#include "game/framework/core/Utility.h"

/// Keeps named settings.
class ISaveHelper {
public:
    using Key = std::string_view;

    virtual ~ISaveHelper() = default;

    virtual bool Load() = 0;
    virtual bool Save() = 0;

    virtual std::vector<std::string> GetAllSettingNames() const = 0;
    virtual void GetAllSettingNames(std::vector<std::string>* results) const = 0;
    virtual bool HasSetting(Key key) const = 0;
    virtual bool RemoveSetting(Key key) = 0;
    virtual void RemoveAllSettings() = 0;

    virtual bool GetBool(Key key, bool defaultValue) const = 0;
    virtual void SetBool(Key key, bool value) = 0;
    virtual int GetInt(Key key, int defaultValue) const = 0;
    virtual void SetInt(Key key, int value) = 0;
    virtual float GetFloat(Key key, float defaultValue) const = 0;
    virtual void SetFloat(Key key, float value) = 0;
    virtual std::string GetString(Key key, std::string_view defaultValue) const = 0;
    virtual void SetString(Key key, std::string_view value) = 0;

    /// Any record with a field list, as JSON. A text that is none throws.
    template <class T> T GetObject(Key key, T defaultObj) const {
        const std::string json = GetString(key, "");
        // An empty text counts as no object, and the default comes back.
        return json.empty() ? defaultObj : Utility::Json::ToObject<T>(json);
    }
    // For a type known only at run time: objectType must describe what obj points to. When the
    // text is empty, obj stays as it was, so the caller can fill in defaults beforehand.
    void GetObject(const engine::FieldList* objectType, Key key, void* obj) const {
        if (const std::string json = GetString(key, ""); !json.empty()) Utility::Json::ToObject(objectType, json, obj);
    }
    template <class T> void SetObject(Key key, const T& obj) { SetString(key, Utility::Json::ToJson(obj)); }
};
