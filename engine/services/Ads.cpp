#include "engine/services/Ads.h"

namespace engine {
namespace {
constexpr float kInitializeLimit = 10, kLoadLimit = 30, kDisplayLimit = 10;
}

void Ads::Initialize(std::string_view key, AdConsent consent) {
    isInitializing_ = true;
    After(kInitializeLimit, [this] { ReportInitialized(false); });
    StartInitializing(key, consent);
}

void Ads::ReportInitialized(bool success) {
    if (isInitialized_) return;
    isInitialized_ = success;
    if (std::exchange(isInitializing_, false) || success) initialized(success);
}

void Ads::Load(AdFormat format, std::string_view unit) {
    ExpectReport(format, kLoadLimit, AdMoment::LoadFailed);
    StartLoading(format, unit);
}

void Ads::Show(AdFormat format, std::string_view placement) {
    placement_ = placement;
    ExpectReport(format, kDisplayLimit, AdMoment::DisplayFailed);
    StartShowing(format);
}

void Ads::ExpectReport(AdFormat format, float seconds, AdMoment failure) {
    int& requests = Requests(format, failure);
    After(seconds, [this, format, failure, &requests, request = ++requests] {
        if (requests == request) Report(format, failure);
    });
}

void Ads::Report(AdFormat format, AdMoment moment) {
    ++Requests(format, moment);
    happened(format, moment);
}

int& Ads::Requests(AdFormat format, AdMoment answer) {
    const bool isLoad = answer == AdMoment::Loaded || answer == AdMoment::LoadFailed;
    return (isLoad ? loads_ : shows_)[static_cast<size_t>(format)];
}

}  // namespace engine
