#include "game/garage/FirstTime.h"

#include "engine/core/Application.h"
#include "engine/storage/Storage.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"

bool FirstTime(const std::string& key) {
    engine::Preferences& preferences = engine::Application::Current().storage->preferences;
    if (preferences.GetInt(key)) return false;
    preferences.SetInt(key, 1);
    return true;
}

void ReportFirstTime(const std::string& key) {
    if (FirstTime(key)) ProductAnalyticsTrack::IndependentEventRecord(key);
}
