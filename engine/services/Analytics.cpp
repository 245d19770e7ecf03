#include "engine/services/Analytics.h"

namespace engine {

void LocalAnalytics::Send(std::string_view event, AnalyticsFields fields) {
    constexpr size_t kKept = 1000;
    if (sent.size() == kKept) sent.pop_front();
    sent.push_back({std::string(event), std::move(fields)});
}

std::string LocalAnalytics::Sent::Text(std::string_view field) const {
    for (const auto& [name, value] : fields) {
        if (name != field) continue;
        return std::visit([](const auto& held) { return fmt::format("{}", held); }, value);
    }
    return {};
}

}  // namespace engine
