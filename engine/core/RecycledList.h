#pragma once
#include <vector>

#include "engine/core/Recycle.h"

namespace engine {

template <class T> struct Recycling {
    using value_type = T;
    Recycling() = default;
    template <class U> Recycling(const Recycling<U>&) {}
    T* allocate(size_t count) { return static_cast<T*>(TakeMemory(count * sizeof(T))); }
    void deallocate(T* memory, size_t count) { ReturnMemory(memory, count * sizeof(T)); }
    bool operator==(const Recycling&) const { return true; }
};

/// A short list of which many come and go in every second of play: it reuses the memory of those before it.
template <class T> using RecycledList = std::vector<T, Recycling<T>>;

}  // namespace engine
