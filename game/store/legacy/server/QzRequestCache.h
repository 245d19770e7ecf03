// Unused: all pictures come with the game.
#pragma once
#include <any>

#include "game/shared/singleton/Singleton.h"

/// Keeps what was downloaded in memory for a while.
class QzRequestCache : public Singleton<QzRequestCache> {
public:
    /// None is not kept. The time is in ticks.
    template <class T> void Put(const std::string& key, std::shared_ptr<T> cachedObject, int64_t timeToLive) {
        if (cachedObject) Store(key, std::move(cachedObject), timeToLive);
    }
    /// None when it is unknown, too old, or of another type.
    template <class T> std::shared_ptr<T> Get(const std::string& key) {
        const auto* found = std::any_cast<std::shared_ptr<T>>(Find(key));
        return found ? *found : nullptr;
    }
    void Clear() { cache.clear(); }

private:
    struct CachedRequest {
        std::any cachedObject;
        int64_t expireTime;
    };
    void Store(const std::string& key, std::any cachedObject, int64_t timeToLive);
    const std::any* Find(const std::string& key);

    std::map<std::string, CachedRequest> cache;
};
