/*
 * Passes settings on to the application's Preferences, which it looks up anew for each call, so it
 * holds no values itself. The setters go to the Preferences alone; Save is what flushes the
 * storage. Booleans arrive here as integers, 1 for true, and any number but 0 reads as true.
 */
#include "game/persistence/settings/DefaultSaveHelper.h"

#include "engine/core/Application.h"
#include "engine/storage/Storage.h"

using namespace engine;

REGISTER(DefaultSaveHelper)

static Preferences& Stored() { return Application::Current().storage->preferences; }

bool DefaultSaveHelper::Save() { return Application::Current().storage->Flush(); }

// What the caller's list held is replaced by an empty list; a null pointer throws.
void DefaultSaveHelper::GetAllSettingNames(std::vector<std::string>* results) const {
    if (!results) throw std::invalid_argument("Results is invalid.");
    *results = GetAllSettingNames();
}

bool DefaultSaveHelper::HasSetting(Key key) const { return Stored().Has(key); }

bool DefaultSaveHelper::RemoveSetting(Key key) {
    // Asked before the removal, as afterwards the key would be gone.
    const bool known = HasSetting(key);
    Stored().Remove(key);
    return known;
}

void DefaultSaveHelper::RemoveAllSettings() { Stored().Clear(); }

int DefaultSaveHelper::GetInt(Key key, int defaultValue) const { return Stored().GetInt(key, defaultValue); }
void DefaultSaveHelper::SetInt(Key key, int value) { Stored().SetInt(key, value); }
float DefaultSaveHelper::GetFloat(Key key, float defaultValue) const { return Stored().GetFloat(key, defaultValue); }
void DefaultSaveHelper::SetFloat(Key key, float value) { Stored().SetFloat(key, value); }

std::string DefaultSaveHelper::GetString(Key key, std::string_view defaultValue) const {
    return Stored().GetString(key, defaultValue);
}

void DefaultSaveHelper::SetString(Key key, std::string_view value) { Stored().SetString(key, value); }
