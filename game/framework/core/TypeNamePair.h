#pragma once
#include <string>
#include <typeindex>

/// The full name of a class: its namespaces and itself, joined by points.
std::string TypeName(std::type_index type);

/// A key made of a class and a name, which may be empty.
struct TypeNamePair {
    std::type_index Type;
    std::string Name;

    std::string Text() const { return Name.empty() ? TypeName(Type) : TypeName(Type) + "." + Name; }
    auto operator<=>(const TypeNamePair&) const = default;
};
