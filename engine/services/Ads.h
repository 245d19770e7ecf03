#pragma once
#include <array>
#include <string>

#include "engine/core/Event.h"
#include "engine/services/Service.h"

namespace engine {

enum class AdFormat { Rewarded, Interstitial, Banner, AppOpen };
enum class AdMoment { Loaded, LoadFailed, Displayed, DisplayFailed, Clicked, RewardEarned, Closed };

struct AdImpression {
    AdFormat format{};
    std::string unit;     // the ad unit that was shown
    std::string network;  // who delivered the ad
    double revenue = 0;   // in US dollars
};

struct AdConsent {
    bool ageRestricted = false;
    bool given = false;
    bool saleRefused = false;
};

/// An advertising service. One ad of each format is loaded ahead and then shown.
class Ads : public Service {
public:
    /// Tells `initialized` how it went.
    void Initialize(std::string_view key, AdConsent consent);
    bool IsInitialized() const { return isInitialized_; }

    void Load(AdFormat format, std::string_view unit);
    virtual bool IsReady(AdFormat format) const = 0;
    /// Shows the loaded ad of this format; a banner stays until it is hidden.
    void Show(AdFormat format);
    virtual void HideBanner() = 0;

    Event<bool> initialized;
    Event<AdFormat, AdMoment> happened;
    Event<const AdImpression&> revenuePaid;

protected:
    virtual void StartInitializing(std::string_view key, AdConsent consent) = 0;
    virtual void StartLoading(AdFormat format, std::string_view unit) = 0;
    virtual void StartShowing(AdFormat format) = 0;

    void ReportInitialized(bool success);
    void Report(AdFormat format, AdMoment moment);

private:
    /// Gives the format's outstanding request up when nothing was reported in time.
    void ExpectReport(AdFormat format, float seconds, AdMoment failure);

    bool isInitialized_ = false;
    bool isInitializing_ = false;
    std::array<int, 4> requests_{};  // counts requests and reports, to tell whether one was answered
};

}  // namespace engine
