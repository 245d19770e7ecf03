#pragma once
#include "engine/services/Device.h"

namespace engine {

/// A computer that plays phone: it notes what it was asked for. With a screen it opens web pages, too.
class LocalDevice : public Device {
public:
    explicit LocalDevice(bool hasScreen);

    std::string language = "en";  // the computer's own where there is a screen
    Network network = Network::Local;
    std::vector<HapticImpact> impacts;
    int64_t vibrating = 0;  // milliseconds of the last vibration that was not stopped
    std::vector<std::string> openedLinks;
    int wentHome = 0;
    int reviewsAsked = 0;

    Network Reachability() const override { return network; }
    void Impact(HapticImpact impact) override { impacts.push_back(impact); }
    void Vibrate(int64_t milliseconds, int) override { vibrating = milliseconds; }
    void StopVibrating() override { vibrating = 0; }
    void OpenLink(std::string_view link) override;
    void GoHome() override;
    void AskForReview() override { ++reviewsAsked; }
    DeviceKind Kind() const override { return DeviceKind::Computer; }
    std::string Language() const override { return language; }
    std::string Id() const override { return "local-device"; }
    std::string Package() const override { return "com.wrenchvale.game"; }

private:
    bool hasScreen_;
};

}  // namespace engine
