#include "game/framework/pool/ReferencePool.h"

#include <deque>
#include <map>
#include <mutex>
#include <stdexcept>

#include "game/framework/core/KnownType.h"

namespace {

/// The idle objects of one class, and what has happened to its objects so far.
struct ReferenceCollection {
    std::deque<std::unique_ptr<IReference>> idle;
    int used = 0, acquired = 0, released = 0, added = 0, removed = 0;

    void Drop(size_t count) {
        removed += int(count);
        idle.erase(idle.begin(), idle.begin() + long(count));
    }
};

std::mutex mutex;
auto& Collections() {
    // Never destroyed: objects may come back until the very end.
    static auto& s_ReferenceCollections = *new std::map<std::type_index, ReferenceCollection>;
    return s_ReferenceCollections;
}

/// Made at its first use; for those who hold the lock.
ReferenceCollection& GetReferenceCollection(std::type_index referenceType) { return Collections()[referenceType]; }

const std::type_info& InternalCheckReferenceType(const std::type_info* referenceType) {
    const bool strict = ReferencePool::EnableStrictCheck;
    if (!referenceType) throw std::runtime_error(strict ? "Reference type is invalid." : "ReferenceType is invalid.");
    if (!strict) return *referenceType;
    const KnownType* known = KnownType::Find(*referenceType);
    if (!known || known->isAbstract) throw std::runtime_error("Reference type is not a non-abstract class type.");
    if (!known->isReference) throw std::runtime_error("Reference type '" + known->FullName + "' is invalid.");
    return *referenceType;
}

IReference* New(const std::type_info& type) {
    const KnownType* known = KnownType::Find(type);
    if (!known || !known->makeReference) throw std::runtime_error("Type is invalid.");
    return known->makeReference();
}
}  // namespace

Pooled<IReference> ReferencePool::Acquire(const std::type_info* referenceType) {
    const std::type_info& type = InternalCheckReferenceType(referenceType);
    IReference* idle = Take(type);
    return Pooled<IReference>(idle ? idle : New(type));
}

void ReferencePool::Add(const std::type_info* referenceType, int count) {
    const std::type_info& type = InternalCheckReferenceType(referenceType);
    while (count-- > 0) Put(type, New(type));
}

void ReferencePool::Remove(const std::type_info* referenceType, int count) {
    Drop(InternalCheckReferenceType(referenceType), count);
}

void ReferencePool::RemoveAll(const std::type_info* referenceType) {
    Remove(referenceType, std::numeric_limits<int>::max());
}

IReference* ReferencePool::Take(std::type_index type) {
    const std::lock_guard lock(mutex);
    ReferenceCollection& collection = GetReferenceCollection(type);
    ++collection.used;
    ++collection.acquired;
    if (collection.idle.empty()) {
        ++collection.added;
        return nullptr;
    }
    IReference* oldest = collection.idle.front().release();
    collection.idle.pop_front();
    return oldest;
}

void ReferencePool::Release(IReference* reference) {
    if (!reference) throw std::runtime_error("Reference is invalid.");
    reference->Clear();
    const std::lock_guard lock(mutex);
    ReferenceCollection& collection = GetReferenceCollection(typeid(*reference));
    if (EnableStrictCheck)
        for (const auto& idle : collection.idle)
            if (idle.get() == reference) throw std::runtime_error("The reference has been released.");
    collection.idle.emplace_back(reference);
    ++collection.released;
    --collection.used;
}

void ReferencePool::Put(std::type_index type, IReference* made) {
    const std::lock_guard lock(mutex);
    ReferenceCollection& collection = GetReferenceCollection(type);
    ++collection.added;
    collection.idle.emplace_back(made);
}

void ReferencePool::Drop(std::type_index type, int count) {
    const std::lock_guard lock(mutex);
    ReferenceCollection& collection = GetReferenceCollection(type);
    collection.Drop(std::min(size_t(std::max(count, 0)), collection.idle.size()));
}

void ReferencePool::ClearAll() {
    const std::lock_guard lock(mutex);
    Collections().clear();
}

int ReferencePool::Count() {
    const std::lock_guard lock(mutex);
    return int(Collections().size());
}

std::vector<ReferencePoolInfo> ReferencePool::GetAllReferencePoolInfos() {
    const std::lock_guard lock(mutex);
    std::vector<ReferencePoolInfo> infos;
    for (const auto& [type, c] : Collections())
        infos.push_back({type, int(c.idle.size()), c.used, c.acquired, c.released, c.added, c.removed});
    return infos;
}
