#pragma once

#include <functional>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/core/Ref.h"
#include "game/framework/core/TypeNamePair.h"

class IReference;

/// A class that can be found by its name and made while the game runs. It announces itself in its source file:
/// `KNOWN_TYPE(ProcedureMain)`.
struct KnownType {
    std::type_index type;
    std::string FullName;                                     // its namespaces and itself, joined by points
    std::string unit;                                         // the floor whose source announced it
    engine::Ref<engine::Managed> (*makeManaged)() = nullptr;  // null for what cannot be made so

    template <class T> static KnownType Of(std::string_view sourceFile) {
        KnownType known{typeid(T), TypeName(typeid(T)), UnitOf(sourceFile)};
        known.isAbstract = std::is_abstract_v<T>;
        known.isReference = std::is_convertible_v<T*, IReference*>;
        if constexpr (std::is_default_constructible_v<T> && std::is_base_of_v<engine::Managed, T>)
            known.makeManaged = []() -> engine::Ref<engine::Managed> { return engine::Make<T>(); };
        if constexpr (std::is_default_constructible_v<T> && std::is_convertible_v<T*, IReference*>)
            known.makeReference = []() -> IReference* { return new T(); };
        return known;
    }

    static bool Announce(KnownType known);
    static const std::deque<KnownType>& All();

    // --- the game itself calls none of these ---
    static const KnownType* Find(std::type_index type);
    bool isAbstract = false;
    bool isReference = false;
    IReference* (*makeReference)() = nullptr;

private:
    static std::string UnitOf(std::string_view sourceFile);
};

#define KNOWN_TYPE(Class) \
    [[maybe_unused]] static const bool known##Class = KnownType::Announce(KnownType::Of<Class>(__FILE__));
