/*
 * Sets glibc's allocator to one arena that gives memory back late, or trims it on demand.
 */
#include "engine/app/Heap.h"

#include <malloc.h>

namespace engine {

void KeepFreedMemory() {
    constexpr int megabyte = 1 << 20;
    mallopt(M_ARENA_MAX, 1);
    mallopt(M_MMAP_THRESHOLD, 32 * megabyte);
    mallopt(M_TRIM_THRESHOLD, 128 * megabyte);
}

void ReturnFreedMemory() { malloc_trim(0); }

}  // namespace engine
