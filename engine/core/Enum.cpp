/*
 * Rebuilds the names and numbers of an enumeration from the text of its member list. The
 * constructor splits it at commas and counts on from the last value; both lookups then walk the
 * members in that order, so the first match answers.
 */
#include "engine/core/Enum.h"

#include <cstdlib>

namespace engine {

namespace {
std::string_view Trim(std::string_view text) {
    const size_t from = text.find_first_not_of(" \t\n");
    if (from == text.npos) return {};
    return text.substr(from, text.find_last_not_of(" \t\n") - from + 1);
}
}  // namespace

EnumNames::EnumNames(std::string_view declaration) {
    int64_t next = 0;
    while (!declaration.empty()) {
        const size_t comma = declaration.find(',');
        const std::string_view member = declaration.substr(0, comma);
        declaration = comma == declaration.npos ? std::string_view() : declaration.substr(comma + 1);
        const size_t equals = member.find('=');
        const std::string_view name = Trim(member.substr(0, equals));
        if (name.empty()) continue;
        if (equals != member.npos) {
            const std::string given(Trim(member.substr(equals + 1)));
            // Only members already read can be found here: "A = 4, B, C = A" gives 4, 5 and 4, and
            // Name(4) then answers A. Other text is read as a number, hexadecimal with 0x too.
            const auto other = Value(given);  // a member may repeat an earlier one
            next = other ? *other : std::strtoll(given.c_str(), nullptr, 0);
        }
        members_.emplace_back(name, next++);
    }
}

std::string_view EnumNames::Name(int64_t value) const {
    for (const auto& [name, own] : members_)
        if (own == value) return name;
    return {};
}

std::optional<int64_t> EnumNames::Value(std::string_view name) const {
    for (const auto& [own, value] : members_)
        if (own == name) return value;
    return {};
}

}  // namespace engine
