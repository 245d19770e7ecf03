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
    std::string unit;       // the ad unit that was shown
    std::string network;    // who delivered the ad
    double revenue = 0;     // in US dollars
    std::string placement;  // where in the game, if the game said so
};

struct AdConsent {
    bool ageRestricted = false;
    bool given = false;
    bool saleRefused = false;
};

/// An advertising service. One ad of each format is loaded ahead and then shown.
class Ads : public Service {
public:
    /// Tells `initialized` how it went, and once more if it succeeds after it was given up. May be asked again.
    void Initialize(std::string_view key, AdConsent consent);
    bool IsInitialized() const { return isInitialized_; }

    void Load(AdFormat format, std::string_view unit);
    virtual bool IsReady(AdFormat format) const = 0;
    /// Shows the loaded ad of this format; a banner stays until it is hidden.
    void Show(AdFormat format, std::string_view placement = {});
    virtual void HideBanner() = 0;

    /// What the game asks for once, and the service reads when it needs it.
    struct Wishes {
        bool bannerAtTop = false;
        uint32_t bannerBackground = 0;       // red, green, blue, alpha
        bool excludesMainlandChina = false;  // one of the networks keeps away from its servers there
    } wishes;

    Event<bool> initialized;
    Event<AdFormat, AdMoment> happened;
    Event<const AdImpression&> revenuePaid;

protected:
    virtual void StartInitializing(std::string_view key, AdConsent consent) = 0;
    virtual void StartLoading(AdFormat format, std::string_view unit) = 0;
    virtual void StartShowing(AdFormat format) = 0;

    void ReportInitialized(bool success);
    void Report(AdFormat format, AdMoment moment);

    std::string placement_;  // of the last ad that was to be shown

private:
    /// Gives the format's outstanding request up when nothing was reported in time.
    void ExpectReport(AdFormat format, float seconds, AdMoment failure);
    /// Counts requests and reports, to tell whether one was answered. The next ad may be loaded while one is to be
    /// shown: each waits for an answer of its own.
    int& Requests(AdFormat format, AdMoment answer);

    bool isInitialized_ = false;
    bool isInitializing_ = false;
    std::array<int, 4> loads_{}, shows_{};
};

}  // namespace engine
