#include "engine/render/Material.h"

namespace engine {

MaterialValues::Entry& MaterialValues::At(std::string_view name) {
    for (Entry& entry : entries)
        if (entry.name == name) return entry;
    return entries.emplace_back(Entry{std::string(name)});
}

void MaterialValues::Set(std::string_view name, Vec4 value) { At(name).value = value; }
void MaterialValues::Set(std::string_view name, const Texture* texture) { At(name).texture = texture; }
void MaterialValues::Set(std::string_view name, const Ref<TextureFile>& file) {
    Entry& entry = At(name);
    entry.file = file;
    entry.texture = file ? &file->texture : nullptr;
}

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

void Mapping<MaterialValues>::Read(MaterialValues& to, const Data& data, Reading& reading) {
    for (const auto& [name, value] : data.AsMap()) {
        if (value.IsNumber()) {
            to.Set(name, float(value.AsNumber()));
        } else if (value.IsList()) {
            Vec4 vector(0);
            for (size_t i = 0; i < std::min<size_t>(value.AsList().size(), 4); ++i)
                vector[int(i)] = float(value.AsList()[i].AsNumber());
            to.Set(name, vector);
        } else if (value.AsText().ends_with(".png") || value.AsText().ends_with(".jpg")) {
            to.Set(name, Assets::Get<TextureFile>(value.AsText()));
        } else {
            to.Set(name, ReadColor(value, reading));
        }
    }
}

Data Mapping<MaterialValues>::Write(const MaterialValues& from) {
    Data data = Data::EmptyMap();
    for (const auto& entry : from.Entries())
        data.Set(entry.name, entry.file ? Data(entry.file->assetName) : Mapping<Vec4>::Write(entry.value));
    return data;
}

Ref<Material> Material::Load(std::string_view name) {
    const std::string path = "materials/" + std::string(name) + ".json";
    const auto text = Assets::ReadFile(path);
    if (!text) return nullptr;
    Ref<Material> material = Make<Material>();
    std::string error;
    const Data data = Data::Parse(*text, &error);
    Reading reading{.where = path, .strict = true};
    if (!error.empty()) reading.Report(error);
    Fields().Read(material.operator->(), data, reading);
    return material;
}

}  // namespace engine
