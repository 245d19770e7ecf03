#include "engine/core/Log.h"

#include <cstdio>
#include <mutex>

namespace engine {

void Log::Write(LogLevel at, std::string_view text) {
    static std::recursive_mutex writing;
    std::lock_guard lock(writing);
    if (listener && listener(at, text)) return;
    static constexpr const char* names[] = {"debug", "info", "warning", "error"};
    std::fprintf(stderr, "%-7s %.*s\n", names[int(at)], int(text.size()), text.data());
}

}  // namespace engine
