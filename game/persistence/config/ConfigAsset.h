#pragma once
#include <string_view>

#include "engine/core/Application.h"
#include "game/framework/resource/LoadAsset.h"

/// The settings that all of this run share, "config/<name>.json"; the class's own defaults when designers wrote none.
template <class T> T* ConfigAsset(std::string_view name) {
    struct Held {
        engine::Ref<T> settings;
    };
    engine::Ref<T>& settings = engine::Single<Held>()->settings;
    if (!settings) settings = LoadAsset<T>(std::string(name));
    if (!settings) settings = engine::Make<T>();
    return settings.Get();
}
