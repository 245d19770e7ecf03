#include "engine/services/RemoteValues.h"

#include <fstream>

namespace engine {
namespace {

std::string_view Trim(std::string_view text) {
    const size_t first = text.find_first_not_of(" \t\r");
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

}  // namespace

void LocalRemoteValues::Fetch() {
    if (!answers) return;
    After(0.2f, [this] {
        std::ifstream file(file_);
        for (std::string line; std::getline(file, line);) {
            const size_t equals = line.find('=');
            if (line.starts_with('#') || equals == line.npos) continue;
            const std::string_view text = line;
            values[std::string(Trim(text.substr(0, equals)))] = Trim(text.substr(equals + 1));
        }
        updated();
    });
}

std::string LocalRemoteValues::Get(std::string_view key, std::string_view otherwise) const {
    const auto found = values.find(key);
    return found == values.end() ? std::string(otherwise) : found->second;
}

}  // namespace engine
