#include "engine/core/Recycle.h"

#include <array>
#include <new>

namespace engine {

namespace {
constexpr size_t grain = 32, largest = 16 * 1024;

#ifdef SANITIZED
constexpr bool recycles = false;  // the sanitizer must see every block end, to tell who uses it afterwards
#else
constexpr bool recycles = true;
#endif

/// A block that waits holds the address of the next one.
struct Waiting {
    Waiting* next;
};
thread_local std::array<Waiting*, largest / grain> waiting{};

size_t ListOf(size_t size) { return (size - 1) / grain; }
}  // namespace

void* TakeMemory(size_t size) {
    if (!recycles || size == 0 || size > largest) return ::operator new(size);
    Waiting*& first = waiting[ListOf(size)];
    if (!first) return ::operator new((ListOf(size) + 1) * grain);
    Waiting* taken = first;
    first = taken->next;
    return taken;
}

void ReturnMemory(void* memory, size_t size) {
    if (!recycles || size == 0 || size > largest) return ::operator delete(memory);
    Waiting*& first = waiting[ListOf(size)];
    first = new (memory) Waiting{first};
}

}  // namespace engine
