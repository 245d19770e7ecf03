#include "engine/core/Call.h"

#include "engine/core/Log.h"

namespace engine {

namespace {
bool CallOn(const Object& object, std::string_view operation, const Data& argument) {
    for (const auto& component : std::vector(object.Components())) {
        if (!component) continue;
        const ComponentClass& type = component->Class();
        const auto found = type.fields->Find(operation, type.self(component.operator->()));
        if (!found || !found.field->call) continue;
        found.field->call(found.of, argument);
        return true;
    }
    return false;
}
}  // namespace

bool Call::operator()(const Component& from) const {
    std::string_view operation = text;
    Data argument;
    if (const size_t colon = operation.find(':'); colon != operation.npos) {
        argument = Data::Parse(operation.substr(colon + 1));
        if (argument.IsNull()) argument = operation.substr(colon + 1);
        operation = operation.substr(0, colon);
    }
    if (const size_t dot = operation.rfind('.'); dot != operation.npos) {
        const Reading around{.owner = &from.GetObject()};
        const Object* object = around.FindObject(operation.substr(0, dot));
        if (object && CallOn(*object, operation.substr(dot + 1), argument)) return true;
    } else {
        for (const Object* at = &from.GetObject(); at; at = at->Parent())
            if (CallOn(*at, operation, argument)) return true;
    }
    Log::Error("{}: nobody offers \"{}\"", from.GetObject().Path(), text);
    return false;
}

}  // namespace engine
