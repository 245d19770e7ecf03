/*
 * Empties destroyed components in two stages: Add puts them among the young, one Age makes them
 * old, the next empties them if they are still held.
 */
#include "engine/core/Remains.h"

#include "engine/core/Fields.h"

namespace engine {

namespace {
void Empty(const Ref<Component>& component) {
    if (const auto empty = component->Class().empty) return empty(component.operator->());
    void* self = component->Class().self(component.operator->());
    const FieldList& fields = *component->Class().fields;
    // Copying from a blank one reaches references at any depth, in lists and in records too.
    const std::unique_ptr<Component> blank(component->Class().make());
    fields.Copy(self, component->Class().self(blank.get()), {});
}
}  // namespace

void Remains::Add(const Component& component) {
    // Freed entries are swept out only when the list would have to grow.
    if (young_.size() == young_.capacity())
        std::erase_if(young_, [](const Watch& one) { return !one.Keep().Identity(); });
    young_.emplace_back(component);
}

void Remains::Age() {
    // Identity is asked, not the truth value, since these are destroyed but perhaps not yet freed.
    // The reference keeps each one until it is emptied.
    for (const Watch& one : std::exchange(old_, std::exchange(young_, {})))
        if (const Ref<Component> component = one.Keep().As<Component>(); component.Identity()) Empty(component);
}

void Remains::EmptyAll() {
    // The first call empties the old, the second those that were young.
    Age();
    Age();
}

}  // namespace engine
