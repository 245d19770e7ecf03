#pragma once
#include <stdexcept>
#include <string>

/// The framework was used wrongly.
struct FrameworkException : std::runtime_error {
    explicit FrameworkException(const std::string& message = "") : std::runtime_error(message) {}
};
