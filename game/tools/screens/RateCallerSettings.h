// Unused but by the testers' RatingScreen: ProcedureMain asks players for a rating, by StoreReview.
#pragma once
#include "game/persistence/records/ProtoModels.h"
#include "game/shared/singleton/Singleton.h"

/// When the player may be asked to rate the game, and what became of it: "config/RateCallerSettings.json".
class RateCallerSettings : public AssetSingleton<RateCallerSettings> {
public:
    struct RateIntervalConfig {
        FIELDS(RateIntervalConfig, engine::Record, levelsPassedThreshold)
        int levelsPassedThreshold = 0;
        bool ShouldShow(int passedStages) const { return passedStages >= levelsPassedThreshold; }
    };
    FIELDS(RateCallerSettings, engine::Record, minStagesBetweenRates, checkIntervals)
    int minStagesBetweenRates = 5;
    std::vector<RateIntervalConfig> checkIntervals;  // one for each time that the player is asked

    ProtoModels::AppRateDAO model;

    void OnUserRated();
    void OnUserNotLike();

    // --- the game itself calls none of these ---
    bool ShouldShow(int passedStages) const;
    void Reset();
    const RateIntervalConfig* checkInterval() const;
    void OnDialogShow();
    int timesShown() const { return model.timesRateShown; }
    int64_t lastShownTime() const { return model.timestampWhenAskedForRate; }

protected:
    void UpdateData() override;

private:
    void Load();
    void Save() const;
};

/// What the platform does for players who want to tell something.
class QzSupportMenu {
public:
    virtual ~QzSupportMenu() = default;
    static QzSupportMenu& instance();

    virtual void showRateApp(const std::string& rateProvider);

    // --- the game itself calls none of these ---
    virtual bool isNetworkConnected() const;
};

/// Leads to the store's own review window.
class QzSupportMenuAndroid : public QzSupportMenu {
public:
    void showRateApp(const std::string& rateProvider) override;
};
