#pragma once
#include <optional>

#include "engine/services/Ads.h"

namespace engine {

/// Plays pretended videos. They run by themselves in the way `viewer` says; whoever shows them on the screen can close
/// them with `Close`.
class LocalAds : public Ads {
public:
    enum class Viewer { Watches, ClosesEarly, SeesAnError, SeesNothing };

    Viewer viewer = Viewer::Watches;
    int loadsToFail = 0;                          // that many of the next loads find no ad
    AdFormat failingFormat = AdFormat::Rewarded;  // of this format
    bool answers = true;                          // false: the service is out of reach
    bool closesByItself = true;
    float answerSeconds = 0.2f;
    float videoSeconds = 5;

    struct Video {
        AdFormat format{};
        float secondsLeft = 0;
    };
    /// What plays now.
    const std::optional<Video>& Playing() const { return playing_; }
    void Close();

    bool IsReady(AdFormat format) const override { return loaded_[static_cast<size_t>(format)].has_value(); }
    void HideBanner() override { showsBanner = false; }
    bool showsBanner = false;
    std::array<int, 4> loadsAsked{};  // by format
    void Update(float seconds) override;

protected:
    void StartInitializing(std::string_view key, AdConsent consent) override;
    void StartLoading(AdFormat format, std::string_view unit) override;
    void StartShowing(AdFormat format) override;

private:
    std::array<std::optional<std::string>, 4> loaded_;  // the ad unit of each loaded ad
    std::optional<Video> playing_;
};

}  // namespace engine
