/*
 * Acts out ads on a timer instead of fetching them. A load that finds an ad fills its format's
 * slot, and showing empties that slot and starts a banner or a countdown. `Update` then runs the
 * countdown to the reward and the close, and each outcome goes out through `Report`.
 */
#include "engine/services/LocalAds.h"

namespace engine {

void LocalAds::StartInitializing(std::string_view, AdConsent) {
    if (answers) After(answerSeconds, [this] { ReportInitialized(true); });
}

void LocalAds::StartLoading(AdFormat format, std::string_view unit) {
    ++loadsAsked[static_cast<size_t>(format)];
    if (!answers) return;
    After(answerSeconds, [this, format, unit = std::string(unit)] {
        const bool found = loadsToFail <= 0 || format != failingFormat;
        if (found) {
            loaded_[static_cast<size_t>(format)] = unit;
        } else {
            // The count drops when an answer is due, not when the load is asked for.
            --loadsToFail;
        }
        Report(format, found ? AdMoment::Loaded : AdMoment::LoadFailed);
    });
}

void LocalAds::StartShowing(AdFormat format) {
    auto& loaded = loaded_[static_cast<size_t>(format)];
    if (!loaded || viewer == Viewer::SeesNothing) return;
    // The slot is emptied first, so an ad that then fails to display is used up too.
    const std::string unit = *std::exchange(loaded, {});
    if (viewer == Viewer::SeesAnError) return After(0, [this, format] { Report(format, AdMoment::DisplayFailed); });
    After(0, [this, format, unit] {
        if (format == AdFormat::Banner)
            showsBanner = true;
        else
            playing_ = {format, videoSeconds};
        Report(format, AdMoment::Displayed);
        revenuePaid({format, unit, "Local", 0.004, placement_});
    });
}

void LocalAds::Update(float seconds) {
    Ads::Update(seconds);
    if (!playing_) return;
    const float before = std::exchange(playing_->secondsLeft, playing_->secondsLeft - seconds);
    if (viewer == Viewer::ClosesEarly) return Close();
    // True only in the update that crosses zero, so a video left open earns one reward: 0.1 s left
    // and a 0.25 s frame give -0.15, and the next update starts below zero.
    const bool ended = before > 0 && playing_->secondsLeft <= 0;
    if (ended && playing_->format == AdFormat::Rewarded) Report(AdFormat::Rewarded, AdMoment::RewardEarned);
    if (ended && closesByItself) Close();
}

void LocalAds::Close() {
    // `playing_` is empty before the report, so a listener that calls `Close` again does nothing.
    if (const auto closed = std::exchange(playing_, {})) Report(closed->format, AdMoment::Closed);
}

}  // namespace engine
