#pragma once

#include <map>

#include "engine/core/Assets.h"
#include "game/framework/pool/ReferencePool.h"

/// A loaded asset in the shared cache, and how often it was asked for.
class AssetPoolObject : public IReference {
public:
    /// Keeps the asset loaded in its package for as long as a copy of it lives.
    using LoadHandle = std::shared_ptr<void>;

    static Pooled<AssetPoolObject> Create(std::string name, engine::Ref<engine::Asset> asset, LoadHandle handle);

    const std::string& Name() const { return m_Name; }
    const engine::Ref<engine::Asset>& Handle() const { return m_Handle; }

    void OnGet() { ++m_ReferenceCount; }
    void OnReturn();
    void Clear() override { *this = {}; }

    // --- the game itself calls none of these ---
    bool IsUsed() const { return m_ReferenceCount > 0; }

private:
    std::string m_Name;
    engine::Ref<engine::Asset> m_Handle;
    int m_ReferenceCount = 0;
    LoadHandle m_AssetHandle;
};

/// Every asset that the resource module has loaded, by its location.
class AssetObjectPool {
public:
    void Register(Pooled<AssetPoolObject> entry);
    /// Counts one more reference; null for what is not there.
    AssetPoolObject* Get(const std::string& location);
    void Release();

    // --- the game itself calls none of these ---
    /// Forgets the asset, so that its package may drop it. The game keeps all until its end.
    void Return(const engine::Ref<engine::Asset>& asset);

private:
    std::map<std::string, Pooled<AssetPoolObject>> m_AssetObjects;
};
