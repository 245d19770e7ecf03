#pragma once
#include <string>
#include <string_view>

/// Tells the order server of every completed purchase. Its answer only reaches the log.
class IAPOrderReporter {
public:
    static void Report(const std::string& productId, std::string_view receipt, int cents);
};
