#pragma once

#include <functional>

#include "engine/core/Assets.h"

/// The way to designers' assets. Each location is loaded once and then comes from the shared cache; an empty package
/// name stands for the default package.
class IResourceManager {
public:
    using InitResourcesCompleteCallback = std::function<void()>;
    using Loader = engine::Ref<engine::Asset> (*)(std::string_view location);

    virtual ~IResourceManager() = default;

    std::string readOnlyPath, readWritePath, updataUrl;
    const std::string version;
    bool isInit = false;  // the launch has seen the packages start

    /// Starts the packages and calls back in a later frame, however that went.
    virtual void InitResources(InitResourcesCompleteCallback callback) = 0;

    /// None when there is nothing of that kind there.
    template <class T> engine::Ref<T> LoadAsset(const std::string& location, const std::string& packageName = "") {
        return Load(location, packageName, &LoadAs<T>).template As<T>();
    }

    /// Lets the package drop the asset, if nothing uses it.
    virtual void Unload(const std::string& location, const std::string& packageName = "") = 0;
    // Neither touches the default package.
    virtual void UnloadUnusedAssets() = 0;
    virtual void ForceUnloadAllAssets() = 0;

    // --- the game itself calls none of these ---
    /// Calls back at once for what was loaded before, else in a later frame; never for what is not there.
    template <class T>
    void LoadAssetSync(const std::string& location, std::function<void(engine::Ref<T>)> callback,
                       const std::string& packageName = "") {
        LoadLater(location, packageName, &LoadAs<T>, [callback](const engine::Ref<engine::Asset>& asset) {
            if (callback) callback(asset.template As<T>());
        });
    }
    /// The packages hold no raw files, so there never is one.
    std::optional<std::string> LoadRawFile(const std::string& location, const std::string& packageName = "") {
        return {};
    }

protected:
    virtual engine::Ref<engine::Asset> Load(const std::string& location, const std::string& packageName,
                                            Loader load) = 0;
    virtual void LoadLater(const std::string& location, const std::string& packageName, Loader load,
                           std::function<void(const engine::Ref<engine::Asset>&)> callback) = 0;

private:
    template <class T> static engine::Ref<engine::Asset> LoadAs(std::string_view location) {
        return engine::Assets::Get<T>(location);
    }
};
