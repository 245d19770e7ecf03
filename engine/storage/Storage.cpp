#include "engine/storage/Storage.h"

namespace engine {

void Storage::WriteLater(std::string_view name, std::function<bool()> write) {
    waiting_.insert_or_assign(std::string(name), std::move(write));
}

void Storage::Settle(std::string_view name) {
    const auto found = waiting_.find(name);
    if (found == waiting_.end()) return;
    const auto entry = waiting_.extract(found);
    if (!entry.mapped()()) waiting_.try_emplace(entry.key(), entry.mapped());
}

bool Storage::Flush() {
    auto writes = std::exchange(waiting_, {});
    for (auto& [name, write] : writes) {
        if (!write()) waiting_.try_emplace(name, std::move(write));
    }
    return preferences.Save() && waiting_.empty();
}

}  // namespace engine
