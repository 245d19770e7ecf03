#include "game/framework/resource/ResourceManager.h"

#include "engine/storage/Storage.h"
#include "game/framework/core/FrameworkException.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/pool/AssetObjectPool.h"
#include "game/framework/pool/ObjectPoolManager.h"
#include "game/framework/resource/LoadAsset.h"

using namespace engine;

REGISTER(ResourceManager)

IResourceManager* FindResourceManager() {
    const bool isRunning = Application::IsRunning() && !Application::Current().IsQuitting();
    return isRunning ? GameModule::Resource.Get().Get() : nullptr;
}

void ResourceManager::OnInit() {
    AssetPool();
    ReadOnlyPath = std::filesystem::path(Assets::FindFile("packages.json")).parent_path();
    ReadWritePath = Application::Current().storage->files.Folder();
}

/// Components that wake before the modules have started load assets too.
AssetObjectPool& ResourceManager::AssetPool() {
    if (!m_AssetPool)
        m_AssetPool = GameModule::Pool ? GameModule::Pool->AssetPool() : std::make_shared<AssetObjectPool>();
    return *m_AssetPool;
}

void ResourceManager::InitResources(InitResourcesCompleteCallback callback) {
    After(0, [this, callback = std::move(callback)] {
        for (const char* name : {AssetPackage::defaultName, "CarScene", "Match3Core"}) InitPackage(name);
        if (callback) callback();
    });
}

void ResourceManager::InitPackage(const std::string& packageName) {
    AssetPackage& package = GetPackage(packageName);
    if (packageName != DefaultPackageName()) m_PackageMap[packageName] = &package;
    if (!package.IsInitialized()) package.Initialize(VerifyLevel());
}

bool ResourceManager::IsDataWhole() const {
    bool isWhole = GetPackage("").IsInitialized();
    for (const auto& [name, package] : m_PackageMap) isWhole &= package->IsInitialized();
    for (const std::string& file : needed) {
        if (!Assets::FindFile(file).empty()) continue;
        Log::Error("The game's data lacks {}.", file);
        isWhole = false;
    }
    return isWhole;
}

AssetPackage& ResourceManager::GetPackage(const std::string& packageName) const {
    AssetPackage* package = AssetPackage::Find(packageName.empty() ? m_DefaultPackageName : packageName);
    if (!package) throw FrameworkException("The package does not exist. Package Name :" + packageName);
    return *package;
}

std::string ResourceManager::GetAssetPath(const std::string& location, const std::string& packageName) const {
    return packageName.empty() || packageName == m_DefaultPackageName ? location : packageName + "/" + location;
}

const AssetInfo& ResourceManager::GetAssetInfo(const std::string& location, const std::string& packageName) {
    if (location.empty()) throw FrameworkException("Asset name is invalid.");
    const std::string path = GetAssetPath(location, packageName);
    if (const auto known = m_AssetInfoMap.find(path); known != m_AssetInfoMap.end()) return known->second;
    const AssetPackage& package = GetPackage(packageName);
    return m_AssetInfoMap[path] = {package.name, location, !package.Holds(location)};
}

Ref<Asset> ResourceManager::Load(const std::string& location, const std::string& packageName, Loader load) {
    if (location.empty()) throw FrameworkException("Asset name is invalid! Name can't be empty!");
    if (const AssetPoolObject* cached = AssetPool().Get(location)) return cached->Handle();
    GetPackage(packageName);  // throws for one that is not there
    const Ref<Asset> asset = load(location);
    if (asset)
        AssetPool().Register(AssetPoolObject::Create(location, asset, AssetPackage::Of(location).Hold(location)));
    return asset;
}

void ResourceManager::LoadLater(const std::string& location, const std::string& packageName, Loader load,
                                std::function<void(const Ref<Asset>&)> callback) {
    if (location.empty()) throw FrameworkException("Asset name is invalid!");
    if (const AssetPoolObject* cached = AssetPool().Get(location)) return callback(cached->Handle());
    GetAssetInfo(location, packageName);
    After(0, [=, this] {
        if (const Ref<Asset> asset = Load(location, packageName, load)) callback(asset);
    });
}

void ResourceManager::Unload(const std::string& location, const std::string& packageName) {
    m_AssetInfoMap.erase(GetAssetPath(location, packageName));
    GetPackage(packageName).TryUnloadUnusedAsset(location);
}

void ResourceManager::UnloadUnusedAssets() {
    for (const auto& [name, package] : m_PackageMap)
        if (package->IsInitialized()) package->UnloadUnusedAssets();
}

void ResourceManager::ForceUnloadAllAssets() {
    for (const auto& [name, package] : m_PackageMap)
        if (package->IsInitialized()) package->ForceUnloadAllAssets();
}

void ResourceManager::Shutdown() {
    m_AssetInfoMap.clear();
    m_PackageMap.clear();
}
