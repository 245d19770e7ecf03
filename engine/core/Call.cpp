/*
 * Finds who offers an operation that data names, and calls it. The text is cut at the first colon
 * into operation and argument, then the operation at its last dot into object and name. IsOffered
 * and the call share this search, but only the call logs a failure.
 */
#include "engine/core/Call.h"

#include "engine/core/Log.h"

namespace engine {

namespace {
/// An operation of one component, ready to be called.
struct Offer {
    Ref<Component> component;
    FieldList::Found operation;
    explicit operator bool() const { return bool(operation); }
};

Offer OfferOf(const Object& object, std::string_view operation) {
    for (const auto& component : object.Components()) {
        if (!component) continue;
        const ComponentClass& type = component->Class();
        const auto found = type.fields->Find(operation, type.self(component.operator->()));
        // A field that has the name but no `call` is passed over, and the next component is asked.
        // Disabled components are asked as well.
        if (found && found.field->call) return {component, found};
    }
    return {};
}

Offer Find(std::string_view operation, const Object& from) {
    // With a dot, only the named object is asked, not its ancestors: "Panel/Shop.Open" looks for
    // "Open" on "Panel/Shop".
    if (const size_t dot = operation.rfind('.'); dot != operation.npos) {
        const Reading around{.owner = const_cast<Object*>(&from)};
        const Object* object = around.FindObject(operation.substr(0, dot));
        return object ? OfferOf(*object, operation.substr(dot + 1)) : Offer();
    }
    for (const Object* at = &from; at; at = at->Parent())
        if (const Offer offer = OfferOf(*at, operation)) return offer;
    return {};
}
}  // namespace

bool Call::IsOffered(const Object& from) const {
    return bool(Find(std::string_view(text).substr(0, text.find(':')), from));
}

bool Call::operator()(const Component& from) const {
    std::string_view operation = text;
    Data argument;
    if (const size_t colon = operation.find(':'); colon != operation.npos) {
        argument = Data::Parse(operation.substr(colon + 1));
        // "Buy:3" passes the number 3. In "Open:shop" the argument is no JSON, parses to null and
        // is passed as the text "shop".
        if (argument.IsNull()) argument = operation.substr(colon + 1);
        operation = operation.substr(0, colon);
    }
    if (const Offer offer = Find(operation, from.GetObject())) {
        offer.operation.field->call(offer.operation.of, argument);
        return true;
    }
    Log::Error("{}: nobody offers \"{}\"", from.GetObject().Path(), text);
    return false;
}

}  // namespace engine
