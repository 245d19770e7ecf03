#pragma once

namespace engine {

/// From now on all threads share one heap, which keeps what is freed. Pages of pictures come and go by the megabyte,
/// and the system can take longer to hand out new memory than a frame lasts.
void KeepFreedMemory();
/// Gives the system what the heap keeps, gaps too. For moments after which nothing large is loaded for a while.
void ReturnFreedMemory();

}  // namespace engine
