#include "game/framework/core/Utility.h"

#include "game/framework/core/FrameworkException.h"
#include "game/framework/core/KnownType.h"

using namespace engine;

namespace Utility {

const std::vector<std::string>& Assembly::GetAssemblies() {
    static const std::vector<std::string> s_Assemblies = [] {
        std::set<std::string> units;
        for (const KnownType& known : KnownType::All()) units.insert(known.unit);
        return std::vector(units.begin(), units.end());
    }();
    return s_Assemblies;
}

std::vector<const KnownType*> Assembly::GetTypes() {
    std::vector<const KnownType*> all;
    for (const KnownType& known : KnownType::All()) all.push_back(&known);
    return all;
}

void Assembly::GetTypes(std::vector<const KnownType*>* results) {
    if (!results) throw FrameworkException("Results is invalid.");
    *results = GetTypes();
}

const KnownType* Assembly::GetType(const std::string& typeName) {
    static std::map<std::string, const KnownType*> s_CachedTypes;
    if (typeName.empty()) throw FrameworkException("Type name is invalid.");
    if (const auto cached = s_CachedTypes.find(typeName); cached != s_CachedTypes.end()) return cached->second;
    for (const KnownType& known : KnownType::All())
        if (typeName == known.FullName || typeName == fmt::format("{0}, {1}", known.FullName, known.unit))
            return s_CachedTypes[typeName] = &known;
    return nullptr;
}

std::string Json::Written(const std::function<Data()>& write) {
    try {
        return write().ToJson();
    } catch (const std::exception& error) {
        std::throw_with_nested(
            std::runtime_error(fmt::format("Can not convert to JSON with exception '{0}'.", error.what())));
    }
}

void Json::Read(std::string_view json, const std::function<int(const Data&)>& read) {
    try {
        std::string problem;
        const Data data = Data::Parse(json, &problem);
        if (!problem.empty()) throw std::invalid_argument(problem);
        if (read(data) > 0) throw std::invalid_argument("a value does not fit its field");
    } catch (const std::exception& error) {
        std::throw_with_nested(
            std::runtime_error(fmt::format("Can not convert to object with exception '{0}'.", error.what())));
    }
}

void Json::ToObject(const FieldList* objectType, std::string_view json, void* obj) {
    if (!objectType) throw std::runtime_error("Object type is invalid.");
    Read(json, [&](const Data& data) {
        Reading reading;
        objectType->Read(obj, data, reading);
        return reading.problems;
    });
}

}  // namespace Utility
