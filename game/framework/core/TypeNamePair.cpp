#include "game/framework/core/TypeNamePair.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

std::string TypeName(std::type_index type) {
    int failed = 0;
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &failed),
                                                           &std::free);
    std::string text = failed ? type.name() : name.get();
    for (size_t at; (at = text.find("::")) != text.npos;) text.replace(at, 2, ".");
    return text;
}
