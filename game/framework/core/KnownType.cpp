/*
 * Keeps the list of announced classes and searches it by type.
 */
#include "game/framework/core/KnownType.h"

namespace {
std::deque<KnownType>& Announced() {
    // Built at the first call, so static initialisers in other sources can announce in any order.
    static std::deque<KnownType> all;
    return all;
}
}  // namespace

bool KnownType::Announce(KnownType known) {
    Announced().push_back(std::move(known));
    return true;
}

const std::deque<KnownType>& KnownType::All() { return Announced(); }

const KnownType* KnownType::Find(std::type_index type) {
    const auto found = std::ranges::find(All(), type, &KnownType::type);
    return found == All().end() ? nullptr : &*found;
}

// Takes the folder after the last "game/": "src/game/framework/core/A.cpp" gives "framework".
std::string KnownType::UnitOf(std::string_view sourceFile) {
    constexpr std::string_view floors = "game/";
    const size_t at = sourceFile.rfind(floors);
    if (at != sourceFile.npos) sourceFile.remove_prefix(at + floors.size());
    return std::string(sourceFile.substr(0, sourceFile.find('/')));
}
