/*
 * Writes the board's channels to the engine's log and passes errors and exceptions on as text for
 * the testers' window. The templates in the header ask Prints before they format anything, so
 * Write can rely on an ordinary line having a label. Errors skip that question and are labelled
 * with the channel's name. A static hook at the end sends the tagged log through the same path
 * under Other.
 */
#include "game/Match3Core/runtime/DebugUtils.h"

#include <execinfo.h>

#include "engine/services/Device.h"
#include "engine/services/Services.h"
#include "game/framework/log/LogManager.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/ui/record/UserDataManager.h"

namespace Match3Core {

using engine::Clock;
using engine::LogLevel;

namespace {
/// The channels that may print ordinary lines.
const std::map<DebugType, std::string_view> type2string{{DebugType::UI, " UI : "},
                                                        {DebugType::NetWork, " NetWork : "},
                                                        {DebugType::Other, " Other : "},
                                                        {DebugType::Battle, " Battle : "},
                                                        {DebugType::Drop, " Drop : "}};

std::string CurrentStack() {
    std::array<void*, 32> frames;
    const int count = backtrace(frames.data(), int(frames.size()));
    // backtrace_symbols returns a single block that holds both the pointers and the texts, so only
    // the array itself is freed. It is null when memory runs out, and the stack is then empty
    // text.
    const std::unique_ptr<char*, void (*)(void*)> names(backtrace_symbols(frames.data(), count), std::free);
    return names ? fmt::format("{}", fmt::join(names.get(), names.get() + count, "\n")) : "";
}

std::string TimeOfDay() {
    const int64_t now = Clock::Now();
    const engine::Date date = engine::Date::Of(now);
    // The rest of the current second is scaled to thousandths, so half a second gives 500 whatever
    // the clock's unit. Multiplying before dividing keeps the whole-number division from cutting
    // it to 0.
    const int64_t milliseconds = now % Clock::second * 1000 / Clock::second;
    return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02},{:03}", date.year, date.month, date.day, date.hour,
                       date.minute, date.second, milliseconds);
}
}  // namespace

// Throws nothing for a format that does not fit its values, but returns it unfilled. A single
// value arrives with the format "{}", so braces inside it are printed as they stand.
std::string DebugUtils::Format(std::string_view format, fmt::format_args values) {
    try {
        return fmt::vformat(fmt::string_view(format.data(), format.size()), values);
    } catch (const fmt::format_error&) {
        return std::string(format);  // logging never fails
    }
}

// Effect, Plot, IO and SDK have no label in the table, so their lines and warnings are dropped
// even in debug mode.
bool DebugUtils::Prints(DebugType type) { return *DebugMode && type2string.contains(type); }

void DebugUtils::Write(LogLevel level, DebugType type, std::string_view text) {
    // at() would throw for a channel without a label; Prints has to be asked first.
    if (level != LogLevel::Error) return engine::Log::Write(level, fmt::format("{}{}", type2string.at(type), text));
    // A value without a name is written as its number.
    const std::string_view name = engine::NameOf(type);
    engine::Log::Error("{} : {}", name.empty() ? std::to_string(int(type)) : std::string(name), text);
}

void DebugUtils::Assert(bool cond, std::string_view message) {
    if (*DebugMode && !cond) throw std::logic_error(std::string(message));
}

void DebugUtils::Init() {
    DebugMode = engine::Single<TestConfig>()->isEnableDebug;
    engine::Log::Info("Debug mode is {}.", *DebugMode ? "on" : "off");
}

void DebugUtils::ProcessExceptionReport(std::string_view message, std::string_view stackTrace, LogType type) {
    if (type != LogType::Error && type != LogType::Exception) return;
    LogOnScreen(message, type, stackTrace);
    if (type == LogType::Exception) ProcessExceptionReportCustom(message);
}

void DebugUtils::ProcessExceptionReportCustom(std::string_view message) {
    const bool isOnline = engine::Application::Current().services->device->Reachability() != engine::Network::None;
    // A report would name the player, so the record is loaded; there is no server that takes one.
    if (engine::Single<TestConfig>()->isCommitBugToServer && isOnline) UserDataManager::Instance()->GetService();
}

void DebugUtils::LogOnScreen(std::string_view message, LogType type, std::string_view stackTrace) {
    if (message.empty()) return;
    // Without a stack from the caller, the one at this point is used, which includes the logging
    // calls themselves.
    const std::string stack = stackTrace.empty() ? CurrentStack() : std::string(stackTrace);
    (*posted)(fmt::format("[{3}]:{0}:{1}'\n'{2}", TimeOfDay(), message, stack, engine::NameOf(type)));
}

}  // namespace Match3Core

/// The tagged log writes here.
[[maybe_unused]] static const auto taggedLog = LogManager::console = [](engine::LogLevel level, std::string_view line) {
    using namespace Match3Core;
    // Levels other than Error all become ordinary lines, so a tagged warning also needs debug mode
    // to appear.
    level == LogLevel::Error ? DebugUtils::LogError(DebugType::Other, line) : DebugUtils::Log(DebugType::Other, line);
};
