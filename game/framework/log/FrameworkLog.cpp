#include "game/framework/log/FrameworkLog.h"

void FrameworkLog::Put(FrameworkLogLevel level, std::string_view format, fmt::format_args values) {
    const std::shared_ptr<ILogHelper> helper = *helper_;
    if (!helper) return;
    std::string text(format);
    try {
        text = fmt::vformat(fmt::string_view(format.data(), format.size()), values);
    } catch (const fmt::format_error&) {
        // Logging never fails: a text with braces of its own is written as it stands.
    }
    helper->Log(level, text);
}
