#include "game/framework/core/TypeNamePair.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

std::string TypeName(std::type_index type) {
    int failed = 0;
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &failed),
                                                           &std::free);
    return failed ? type.name() : name.get();
}
