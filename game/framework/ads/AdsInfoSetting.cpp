/*
 * Loads the ad settings on first request and keeps them for later calls, unless SetSetting has
 * supplied others.
 */
#include "game/framework/ads/AdsInfoSetting.h"

#include "engine/core/Application.h"

using namespace engine;

static PerRun<Ref<AdsInfoSetting>> held;

Ref<AdsInfoSetting> AdsInfoBase::Setting() {
    if (!*held) held = Assets::Get<AdsInfoSetting>("AdsSetting/AdsSetting");
    return *held;
}

void AdsInfoBase::SetSetting(Ref<AdsInfoSetting> setting) { held = std::move(setting); }
