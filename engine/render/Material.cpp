#include "engine/render/Material.h"

namespace engine {

MaterialValues::Entry& MaterialValues::At(std::string_view name) {
    for (Entry& entry : entries)
        if (entry.name == name) return entry;
    return entries.emplace_back(Entry{std::string(name)});
}

void MaterialValues::Set(std::string_view name, Vec4 value) { At(name).value = value; }
void MaterialValues::Set(std::string_view name, const Texture* texture) { At(name).texture = texture; }

bool MaterialValues::Has(std::string_view name) const {
    return std::ranges::any_of(entries, [&](const Entry& entry) { return entry.name == name; });
}

Vec4 MaterialValues::GetVector(std::string_view name) const {
    for (const Entry& entry : entries)
        if (entry.name == name) return entry.value;
    return Vec4(0);
}

Color MaterialValues::GetColor(std::string_view name) const {
    const Vec4 value = GetVector(name);
    return {value.x, value.y, value.z, value.w};
}

}  // namespace engine
