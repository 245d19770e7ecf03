#pragma once
#include <cstddef>

namespace engine {

/// Memory for things that come and go all the time: what is given back waits for the next of its size.
void* TakeMemory(size_t size);
void ReturnMemory(void* memory, size_t size);

}  // namespace engine
