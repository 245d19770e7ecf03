#pragma once
#include <cstdint>
#include <deque>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/services/Service.h"

namespace engine {

using AnalyticsValue = std::variant<std::string, int64_t, double>;
using AnalyticsFields = std::vector<std::pair<std::string, AnalyticsValue>>;

/// A service that counts what players do. It never answers, and the game never waits for it.
class Analytics : public Service {
public:
    virtual void Send(std::string_view event, AnalyticsFields fields = {}) = 0;
};

/// Keeps the last events for tests and developers to look at.
class LocalAnalytics : public Analytics {
public:
    struct Sent {
        std::string event;
        AnalyticsFields fields;

        /// The field as text; empty when the event has none of this name.
        std::string Text(std::string_view field) const;
    };
    std::deque<Sent> sent;

    void Send(std::string_view event, AnalyticsFields fields = {}) override;
};

}  // namespace engine
