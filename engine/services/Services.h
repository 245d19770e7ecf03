#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>

namespace engine {

class Ads;
class Analytics;
class Cloud;
class Device;
class Http;
class RemoteValues;
class SignIn;
class Store;

/// Every service outside the game. The application owns one set and updates it once a frame.
struct Services {
    std::unique_ptr<Device> device;
    std::unique_ptr<Ads> ads;
    std::unique_ptr<Store> store;
    std::unique_ptr<RemoteValues> remoteValues;
    std::unique_ptr<Cloud> cloud;
    std::unique_ptr<SignIn> google;
    std::unique_ptr<SignIn> apple;
    std::unique_ptr<Http> http;

    std::unique_ptr<Analytics> attribution;       // which advertisement brought the player
    std::unique_ptr<Analytics> appAnalytics;      // revenue and crashes
    std::unique_ptr<Analytics> productAnalytics;  // progress, resources, design questions
    std::unique_ptr<Analytics> socialNetwork;
    std::unique_ptr<Analytics> sessionReports;

    Services();
    Services(Services&&) noexcept;
    Services& operator=(Services&&) noexcept;
    ~Services();

    void Update(float realSeconds);
};

struct LocalServicesOptions {
    std::filesystem::path deviceFolder;  // what each service remembers on this device
    std::filesystem::path cloudFolder;   // may be shared by several devices
    std::filesystem::path remoteValuesFile;
    std::function<int64_t()> now;  // ticks of the local clock
    bool hasScreen = false;
};

/// Stand-ins that run on this computer and behave like the real services. Tests reach them with `Local`.
Services MakeLocalServices(const LocalServicesOptions& options);

/// The stand-in behind a service: `Local<LocalAds>(services.ads).viewer = …`
template <class Standin, class Interface> Standin& Local(const std::unique_ptr<Interface>& service) {
    return dynamic_cast<Standin&>(*service);
}

}  // namespace engine
