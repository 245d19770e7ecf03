/*
 * Keeps, for each watch alive at that moment, the errors that contain none of its allowed texts.
 * Watches enter a shared list on construction and leave it on destruction, and one mutex guards
 * both that list and the texts they hold.
 */
#include "engine/core/ErrorWatch.h"

#include <mutex>

namespace engine {

namespace {
std::mutex noting;
std::vector<ErrorWatch*> watches;
}  // namespace

ErrorWatch::ErrorWatch() {
    std::lock_guard lock(noting);
    watches.push_back(this);
}

ErrorWatch::~ErrorWatch() {
    std::lock_guard lock(noting);
    std::erase(watches, this);
}

void ErrorWatch::Allow(std::string text) {
    std::lock_guard lock(noting);
    allowed_.push_back(std::move(text));
}

std::vector<std::string> ErrorWatch::Unexpected() const {
    std::lock_guard lock(noting);
    return unexpected_;
}

void ErrorWatch::Note(std::string_view error) {
    std::lock_guard lock(noting);
    const auto fits = [&](const std::string& text) { return error.find(text) != std::string_view::npos; };
    // A watch that allows nothing keeps every error, as none_of holds for an empty list.
    for (ErrorWatch* watch : watches)
        if (std::none_of(watch->allowed_.begin(), watch->allowed_.end(), fits)) watch->unexpected_.emplace_back(error);
}

}  // namespace engine
