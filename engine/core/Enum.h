#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The member names of an enumeration, read from its own declaration.
class EnumNames {
public:
    explicit EnumNames(std::string_view declaration);

    std::string_view Name(int64_t value) const;  // empty when no member has it
    std::optional<int64_t> Value(std::string_view name) const;
    const std::vector<std::pair<std::string, int64_t>>& Members() const { return members_; }

private:
    std::vector<std::pair<std::string, int64_t>> members_;
};

template <class E> std::string_view NameOf(E value) {
    if constexpr (requires { NamesOf(value); })
        return NamesOf(value).Name(int64_t(value));
    else
        return {};
}
template <class E> std::optional<E> EnumFromName(std::string_view name) {
    if constexpr (requires(E e) { NamesOf(e); })
        if (auto value = NamesOf(E{}).Value(name)) return E(*value);
    return {};
}
/// Every member, in the order of the declaration.
template <class E> std::vector<E> MembersOf() {
    std::vector<E> all;
    for (const auto& [name, value] : NamesOf(E{}).Members()) all.push_back(E(value));
    return all;
}

}  // namespace engine

/// Declares `enum class Name : Type { ... }` whose members turn into their names and back.
#define ENUM(Name, Type, ...)                                 \
    enum class Name : Type { __VA_ARGS__ };                   \
    inline const ::engine::EnumNames& NamesOf(Name) {         \
        static const ::engine::EnumNames names(#__VA_ARGS__); \
        return names;                                         \
    }

/// The same for an enumeration whose members also turn into numbers by themselves, because files hold the numbers or
/// the game reckons with them. `Name::Member` is still the only way to write them.
#define NUMBER_ENUM(Name, ...)                                    \
    namespace Name##_numbers {                                    \
        enum Name : int { __VA_ARGS__ };                          \
        inline const ::engine::EnumNames& NamesOf(Name) {         \
            static const ::engine::EnumNames names(#__VA_ARGS__); \
            return names;                                         \
        }                                                         \
    }                                                             \
    using Name##_numbers::Name;
