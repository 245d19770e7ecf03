#include "game/framework/ads/VideoScreen.h"

#include "engine/core/Application.h"
#include "engine/services/LocalAds.h"
#include "engine/services/Services.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"

using namespace engine;

REGISTER(VideoScreen)

namespace {

LocalAds* Player() { return dynamic_cast<LocalAds*>(Application::Current().services->ads.get()); }

}  // namespace

void VideoScreen::Update() {
    const LocalAds* player = Player();
    const bool plays = player && player->Playing();
    if (parent->IsActiveSelf() != plays) parent->SetActive(plays);
    if (plays) time->text = std::to_string(int(std::ceil(std::max(0.0f, player->Playing()->secondsLeft))));
}

bool VideoScreen::TakeBackKey() {
    return parent->IsActiveSelf() || (GameModule::Ads && GameModule::Ads->IsVideoRunning());
}

void VideoScreen::CloseVideo() { Player()->Close(); }
