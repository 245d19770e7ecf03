/*
 * Updates a set of services and builds the local one. `MakeLocalServices` fills every member,
 * while `Update` also accepts a set with gaps. The services share no object here, but several of
 * them work in the same device folder.
 */
#include "engine/services/Services.h"

#include "engine/services/Analytics.h"
#include "engine/services/Http.h"
#include "engine/services/LocalAds.h"
#include "engine/services/LocalCloud.h"
#include "engine/services/LocalDevice.h"
#include "engine/services/LocalStore.h"
#include "engine/services/RemoteValues.h"
#include "engine/services/SignIn.h"

namespace engine {

// Defined here because the header only declares the service classes, and destroying a `unique_ptr`
// needs the complete type. Moving a set leaves the services at their addresses, but assigning to
// one destroys those it held.
Services::Services() = default;
Services::Services(Services&&) noexcept = default;
Services& Services::operator=(Services&&) noexcept = default;
Services::~Services() = default;

void Services::Update(float realSeconds) {
    // The order here is the order of updates. A new member of `Services` must be added by hand, or
    // its delayed answers never come.
    Service* const all[] = {
        device.get(),           ads.get(),           store.get(),         remoteValues.get(), cloud.get(),
        google.get(),           apple.get(),         http.get(),          attribution.get(),  appAnalytics.get(),
        productAnalytics.get(), socialNetwork.get(), sessionReports.get()};
    for (Service* service : all) {
        if (service) service->Update(realSeconds);
    }
}

Services MakeLocalServices(const LocalServicesOptions& options) {
    Files device(options.deviceFolder), cloud(options.cloudFolder);
    // Set before the folders are handed on, since the store and the cloud take their `Files` by
    // value.
    device.withstandsPowerCuts = cloud.withstandsPowerCuts = false;
    Services services;
    services.device = std::make_unique<LocalDevice>(options.hasScreen);
    services.ads = std::make_unique<LocalAds>();
    services.store = std::make_unique<LocalStore>(device, options.now);
    services.remoteValues = std::make_unique<LocalRemoteValues>(options.remoteValuesFile);
    services.cloud = std::make_unique<LocalCloud>(device, cloud);
    services.google = std::make_unique<LocalSignIn>(device, "google");
    services.apple = std::make_unique<LocalSignIn>(device, "apple");
    // Without a screen, as in tests, requests are only noted and get a prepared answer.
    if (options.hasScreen) {
        services.http = std::make_unique<CurlHttp>();
    } else {
        services.http = std::make_unique<LocalHttp>();
    }
    // Goes through pointers to the members, so that each gets an instance of its own.
    for (auto* analytics : {&services.attribution, &services.appAnalytics, &services.productAnalytics,
                            &services.socialNetwork, &services.sessionReports}) {
        *analytics = std::make_unique<LocalAnalytics>();
    }
    return services;
}

}  // namespace engine
