#pragma once

#include "engine/core/Fields.h"
#include "engine/storage/AssetPackage.h"
#include "game/framework/core/FrameworkModule.h"
#include "game/framework/resource/IResourceManager.h"

class AssetObjectPool;

/// What a package knows of a location.
struct AssetInfo {
    std::string PackageName, Address;
    bool IsInvalid = true;  // it holds nothing there
};

/// Starts the game's three packages of assets and loads from them.
class ResourceManager : public FrameworkModule, public IResourceManager {
    FIELDS(ResourceManager, engine::Component, needed)

    std::vector<std::string> needed;  // files without which the game cannot be played
    /// The packages have started and nothing that is needed is missing; what is wrong is logged.
    bool IsDataWhole() const;

    engine::PackageVerifyLevel VerifyLevel() const { return m_VerifyLevel; }
    const std::string& DefaultPackageName() const { return m_DefaultPackageName; }
    std::string ReadOnlyPath, ReadWritePath;  // the folders of the game's data and of the player's

    const AssetInfo& GetAssetInfo(const std::string& location, const std::string& packageName = "");
    std::string GetAssetPath(const std::string& location, const std::string& packageName = "") const;
    /// Throws when there is none of that name.
    engine::AssetPackage& GetPackage(const std::string& packageName) const;

    void InitResources(InitResourcesCompleteCallback callback) override;
    void Unload(const std::string& location, const std::string& packageName = "") override;
    void UnloadUnusedAssets() override;
    void ForceUnloadAllAssets() override;

    void OnInit() override;
    void Shutdown() override;

protected:
    engine::Ref<engine::Asset> Load(const std::string& location, const std::string& packageName, Loader load) override;
    void LoadLater(const std::string& location, const std::string& packageName, Loader load,
                   std::function<void(const engine::Ref<engine::Asset>&)> callback) override;

private:
    void InitPackage(const std::string& packageName);
    AssetObjectPool& AssetPool();

    engine::PackageVerifyLevel m_VerifyLevel = engine::PackageVerifyLevel::Size;
    std::string m_DefaultPackageName = "DefaultPackage";
    std::map<std::string, engine::AssetPackage*> m_PackageMap;  // all but the default one
    std::map<std::string, AssetInfo> m_AssetInfoMap;
    std::shared_ptr<AssetObjectPool> m_AssetPool;
};
