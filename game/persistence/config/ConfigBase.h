#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Fields.h"

class QzPlayerSettings;

ENUM(InAppProvider, int, GooglePlayServices, AmazonInApp)

/// The general settings of the game, "Config": what a new player starts with, how much can be owned, what developers
/// see.
class ConfigBase : public engine::Asset {
    FIELDS(ConfigBase, engine::Record, isDebug, isDebugOnDevice, activeConfig, initialCoins, initialStars,
           initialVolumeLevel, initialPlayerVersion, coinsCap, tokensCap, qzDollarsCap, rateProvider,
           changeChipOnDevice, fakePlayerId, playerId, inAppProvider, menuSceneName, suggestionUrl, bugReportUrl,
           matchServerApp, returnSameMatchServerAppNameWhenDebug, appName, appNameOverrideForPrint, amazonAppKey,
           masterMixer, QzOfficialUserEnabled_, QzofficialUserName, QzOfficialImageURL, loginPermissions,
           maxSyncFrequency, cloudSyncTimeDelay, cloudSyncTimeDelayWhenRequestFails, maxDisconnects,
           latestNotificationHour, earliestNotificationHour, minAudioVal, freeCoins, coinsForLike, eloCap)
public:
    bool isDebug = false;
    bool isDebugOnDevice = false;
    std::string activeConfig;  // the name of other settings to use instead
    int initialCoins = 100;
    int initialStars = 3;
    int initialVolumeLevel = 50;
    int initialPlayerVersion = 3;
    int coinsCap = 100'000'000;
    int tokensCap = 100'000;
    int qzDollarsCap = 100'000'000;
    std::string rateProvider;
    bool changeChipOnDevice = false;
    bool fakePlayerId = false;
    std::string playerId;
    InAppProvider inAppProvider = InAppProvider::GooglePlayServices;
    std::string menuSceneName;  // where cloud sync is allowed; empty for everywhere
    std::string suggestionUrl;
    std::string bugReportUrl;
    std::string matchServerApp;
    bool returnSameMatchServerAppNameWhenDebug = false;
    std::string appName;
    std::string appNameOverrideForPrint;
    std::string amazonAppKey;
    bool masterMixer = false;  // the sound switches also set the loudness of all music and all effects
    bool QzOfficialUserEnabled_ = false;
    std::string QzofficialUserName = "Velmora Games";
    std::string QzOfficialImageURL;

    // The file holds these too; the game does not read them.
    std::string loginPermissions = "public_profile, user_friends";
    int maxSyncFrequency = 10, cloudSyncTimeDelay = 30, cloudSyncTimeDelayWhenRequestFails = 120, maxDisconnects = 2;
    int latestNotificationHour = 22, earliestNotificationHour = 9;
    float minAudioVal = -80;
    int freeCoins = 50, coinsForLike = 50;
    int eloCap = 9999;

    static ConfigBase* instance();

    /// Developers' displays and log lines are on. On a player's device they need a switch of their own.
    bool debug() const;

    // --- the game itself calls none of these ---
    bool isFakePlayerIdOn() const;
    bool QzOfficialUserEnabled() const;  // only on a developer's machine
    const std::string& platformRateProvider() const { return rateProvider; }
    bool IsSyncEnabledInCurrentScene() const;
    void SetAudioMixerValues(const QzPlayerSettings& playerSettings) const;
    const std::string& printAppName() const {
        return appNameOverrideForPrint.empty() ? appName : appNameOverrideForPrint;
    }
    bool shouldShowAmazonAds() const { return !amazonAppKey.empty(); }
    std::string GetMatchServerAppName() const;
    std::string GetSuggestionUrl(std::string_view playerName, std::string_view app, std::string_view pid) const;
    std::string GetBugReportUrl(std::string_view playerName, std::string_view app, std::string_view pid) const;
};

/// Log lines for developers.
class QzDebug {
public:
    static void Log(std::string_view logMsg);
    static void DebugLog(std::string_view logMsg) { Log(logMsg); }
    static void DebugLog(double number) { Log(fmt::format("{}", number)); }
};
