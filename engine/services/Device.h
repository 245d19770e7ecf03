#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/services/Service.h"

namespace engine {

enum class Network { None, Carrier, Local };
enum class DeviceKind { Phone, Tablet, Computer };
enum class HapticImpact { Light, Medium, Heavy };

/// What the device itself does for the game.
class Device : public Service {
public:
    virtual Network Reachability() const = 0;

    virtual void Impact(HapticImpact impact) = 0;
    /// The amplitude goes from 1 to 255; 0 leaves it to the device.
    virtual void Vibrate(int64_t milliseconds, int amplitude = 0) = 0;
    virtual void StopVibrating() = 0;

    /// Opens a web page or the store page of an app.
    virtual void OpenLink(std::string_view link) = 0;
    /// Shows the device's home screen; the game keeps running behind it.
    virtual void GoHome() = 0;
    /// Shows the store's own request for a rating; whether the player rates stays unknown.
    virtual void AskForReview() = 0;

    virtual DeviceKind Kind() const = 0;
    virtual std::string Language() const = 0;  // as in "en" or "pt"
    virtual std::string Id() const = 0;        // stays the same for this device
    virtual std::string Package() const = 0;   // under which the store knows the game
};

}  // namespace engine
