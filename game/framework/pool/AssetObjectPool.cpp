/*
 * Keeps loaded assets by location, together with the handles that hold them in their packages.
 * Create makes an entry, Register files it, Get counts further requests, and Return or Release
 * lets the handle go. Return does not wait for the count to reach zero.
 */
#include "game/framework/pool/AssetObjectPool.h"

#include "game/framework/core/FrameworkException.h"

using namespace engine;

Pooled<AssetPoolObject> AssetPoolObject::Create(std::string name, Ref<Asset> asset, LoadHandle handle) {
    if (!handle) throw FrameworkException("Resource is invalid.");
    Pooled<AssetPoolObject> entry = ReferencePool::Acquire<AssetPoolObject>();
    entry->m_Name = std::move(name);
    entry->m_Handle = std::move(asset);
    entry->m_AssetHandle = std::move(handle);
    // The one who loads the asset counts as its first user, so an entry starts at 1.
    entry->OnGet();
    return entry;
}

void AssetPoolObject::OnReturn() {
    --m_ReferenceCount;
    m_AssetHandle.reset();
}

void AssetObjectPool::Register(Pooled<AssetPoolObject> entry) {
    // Copied, since the entry is moved away before the error text needs the name.
    const std::string name = entry->Name();
    if (!m_AssetObjects.try_emplace(name, std::move(entry)).second)
        throw std::invalid_argument("The cache holds \"" + name + "\" already.");
}

AssetPoolObject* AssetObjectPool::Get(const std::string& location) {
    const auto found = m_AssetObjects.find(location);
    if (found == m_AssetObjects.end()) return nullptr;
    found->second->OnGet();
    return found->second.get();
}

void AssetObjectPool::Return(const Ref<Asset>& asset) {
    if (!asset) throw FrameworkException("Pool Target is null.");
    // The map is ordered by location, so finding an asset means looking through the entries.
    const auto found =
        std::ranges::find_if(m_AssetObjects, [&](const auto& entry) { return entry.second->Handle() == asset; });
    if (found == m_AssetObjects.end()) return;
    found->second->OnReturn();
    m_AssetObjects.erase(found);
}

void AssetObjectPool::Release() {
    for (const auto& [location, entry] : m_AssetObjects) entry->OnReturn();
    m_AssetObjects.clear();
}
