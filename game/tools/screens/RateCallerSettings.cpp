// Unused but by the testers' RatingScreen.
#include "game/tools/screens/RateCallerSettings.h"

#include "game/persistence/config/ConfigBase.h"
#include "game/persistence/filestore/FileIOChanges.h"
#include "game/persistence/records/ProtoIO.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/device/StoreReview.h"

constexpr std::string_view RateFilename = "internalRB.byte";

// Loads at once and again at each reported change of files, so the copy in memory follows what is
// stored.
void RateCallerSettings::UpdateData() {
    Load();
    FileIOChanges::instance()->OnChange({this, &RateCallerSettings::Load});
}

void RateCallerSettings::Load() {
    // When there is nothing to load, the record starts with its defaults.
    model = ProtoIO::LoadFromFileLocal<ProtoModels::AppRateDAO>(RateFilename).value_or(ProtoModels::AppRateDAO());
}
void RateCallerSettings::Save() const { ProtoIO::SaveToFileCS(RateFilename, model); }

const RateCallerSettings::RateIntervalConfig* RateCallerSettings::checkInterval() const {
    // The number of past requests is the index: after none the first interval counts, after two
    // the third. With three intervals the fourth request finds null, and ShouldShow says no from
    // then on.
    const size_t next = size_t(model.timesRateShown);
    return next < checkIntervals.size() ? &checkIntervals[next] : nullptr;
}

bool RateCallerSettings::ShouldShow(int passedStages) const {
    // With a minimum of 10 and the last request at stage 25, stage 34 is too early (9) and stage
    // 35 passes on to the interval's own test.
    if (model.userRatedApp || passedStages - model.stagesPassedSinceLastRate < minStagesBetweenRates) return false;
    return checkInterval() && checkInterval()->ShouldShow(passedStages);
}

void RateCallerSettings::OnDialogShow() {
    model.timestampWhenAskedForRate = engine::Clock::Now();
    // Moves checkInterval on to the next interval.
    ++model.timesRateShown;
    // Despite its name, this holds the total of passed stages at the time of asking; ShouldShow
    // subtracts it from the present total.
    model.stagesPassedSinceLastRate = Match3StagesDB::instance()->passedStages();
    Save();
}
void RateCallerSettings::OnUserRated() {
    // Ends all requests until Reset.
    model.userRatedApp = true;
    Save();
}
void RateCallerSettings::OnUserNotLike() {
    model.userDoesNotLikeApp = true;
    Save();
}
/// That somebody does not like the game stays known.
void RateCallerSettings::Reset() {
    // Has to be read before the record is replaced by an empty one.
    const bool userDoesNotLikeApp = model.userDoesNotLikeApp;
    model = {};
    model.userDoesNotLikeApp = userDoesNotLikeApp;
    Save();
}

QzSupportMenu& QzSupportMenu::instance() {
    // Made at the first call and kept until the program ends; callers see only the base class.
    static QzSupportMenuAndroid menu;
    return menu;
}

void QzSupportMenu::showRateApp(const std::string&) { QzDebug::DebugLog("show rate"); }

void QzSupportMenuAndroid::showRateApp(const std::string& rateProvider) {
    // The base class only writes to the log; the provider's name does not reach the review call.
    QzSupportMenu::showRateApp(rateProvider);
    StoreReview::OpenReview();
}

bool QzSupportMenu::isNetworkConnected() const {
    // Any kind of connection counts, and no server is asked.
    return engine::Application::Current().services->device->Reachability() != engine::Network::None;
}
