/*
 * Passes each log line to the error watch if it is an error, then to the listener, and prints it
 * to stderr if the listener has not taken it.
 */
#include "engine/core/Log.h"

#include <cstdio>
#include <mutex>

#include "engine/core/ErrorWatch.h"

namespace engine {

namespace {
/// A terminal knows nothing of the tags with which a line is coloured on screen.
std::string WithoutColors(std::string_view text) {
    static constexpr std::string_view tags[] = {"<color=", "</color>", "<b>", "</b>"};
    std::string plain;
    while (!text.empty()) {
        const bool isTag = std::ranges::any_of(tags, [&](std::string_view tag) { return text.starts_with(tag); });
        // "<b>Hi</b>" becomes "Hi"; a tag that is never closed by ">" is printed as it stands.
        const size_t end = isTag ? text.find('>') : std::string_view::npos;
        if (end == std::string_view::npos) plain += text.front();
        text.remove_prefix(end == std::string_view::npos ? 1 : end + 1);
    }
    return plain;
}
}  // namespace

void Log::Write(LogLevel at, std::string_view text) {
    // Recursive, so that a listener which itself logs does not deadlock on its own thread.
    static std::recursive_mutex writing;
    std::lock_guard lock(writing);
    if (at == LogLevel::Error) ErrorWatch::Note(text);
    if (listener && listener(at, text)) return;
    // Indexed by LogLevel, so the order must match the enum.
    static constexpr const char* names[] = {"debug", "info", "warning", "error"};
    std::fprintf(stderr, "%-7s %s\n", names[int(at)], WithoutColors(text).c_str());
}

}  // namespace engine
