#include "game/framework/ui/Links.h"

#include "engine/core/Application.h"
#include "engine/services/Device.h"
#include "engine/services/Services.h"
#include "game/persistence/config/ConfigAsset.h"

using namespace engine;

namespace {

Device& ThisDevice() { return *Application::Current().services->device; }

}  // namespace

void Links::OpenPrivacyPolicy() { ThisDevice().OpenLink(ConfigAsset<Links>("Links")->privacyPolicy); }
void Links::OpenTermsOfUse() { ThisDevice().OpenLink(ConfigAsset<Links>("Links")->termsOfUse); }
void Links::OpenSocialPage() { ThisDevice().OpenLink(ConfigAsset<Links>("Links")->socialPage); }
void Links::OpenStorePage() { ThisDevice().OpenLink(ConfigAsset<Links>("Links")->storePage); }
void Links::OpenInStore() { ThisDevice().OpenLink("market://details?id=" + ThisDevice().Package()); }
