/*
 * Fills a map of text values from a JSON file shortly after `Fetch`, then raises `updated`; `Get`
 * looks only in that map.
 */
#include "engine/services/RemoteValues.h"

#include <fstream>

#include "engine/core/Data.h"

namespace engine {

void LocalRemoteValues::Fetch() {
    if (!answers) return;
    After(0.2f, [this] {
        std::ifstream file(file_);
        const Data read = Data::Parse(std::string(std::istreambuf_iterator<char>(file), {}));
        // Text is stored without quotes and anything else as its JSON, so 3 becomes "3". Keys that
        // the file lacks keep their earlier value.
        for (const auto& [key, value] : read.AsMap()) values[key] = value.IsText() ? value.AsText() : value.ToJson();
        updated();
    });
}

std::string LocalRemoteValues::Get(std::string_view key, std::string_view otherwise) const {
    const auto found = values.find(key);
    return found == values.end() ? std::string(otherwise) : found->second;
}

}  // namespace engine
