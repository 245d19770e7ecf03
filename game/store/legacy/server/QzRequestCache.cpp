// Unused, as the header says.
#include "game/store/legacy/server/QzRequestCache.h"

#include "engine/services/Http.h"
#include "game/persistence/config/ConfigBase.h"
#include "game/shared/format/QzFormat.h"

using namespace engine;

void QzRequestCache::Store(const std::string& key, std::any cachedObject, int64_t timeToLive) {
    QzDebug::DebugLog("CACHE MEM-PUT: " + Http::ForLog(key) + " time to live " + QzFormat::FormatTimeSpan(timeToLive));
    cache[key] = {std::move(cachedObject), Clock::Now() + timeToLive};
}

const std::any* QzRequestCache::Find(const std::string& key) {
    QzDebug::DebugLog("CACHE MEM-GET: " + Http::ForLog(key));
    const auto entry = cache.find(key);
    if (entry == cache.end()) return nullptr;
    const bool isExpired = Clock::Now() > entry->second.expireTime;
    QzDebug::DebugLog("Cache Hit: " + Http::ForLog(key) + ", expired " + (isExpired ? "True" : "False"));
    if (!isExpired) return &entry->second.cachedObject;
    cache.erase(entry);
    return nullptr;
}
