#pragma once

#include "game/framework/resource/IResourceManager.h"

/// The resource module; null in a scene that has none, such as a tool's.
IResourceManager* FindResourceManager();

/// An asset through the resource module, for code that also runs where there is none. None for an empty location.
template <class T> engine::Ref<T> LoadAsset(const std::string& location, const std::string& packageName = "") {
    if (location.empty()) return {};
    IResourceManager* resources = FindResourceManager();
    return resources ? resources->LoadAsset<T>(location, packageName) : engine::Assets::Get<T>(location);
}
