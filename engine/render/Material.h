#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Assets.h"
#include "engine/core/Fields.h"
#include "engine/math/Math.h"
#include "engine/render/Texture.h"

namespace engine {

/// Named values for a shader: numbers, colours, texture offsets and further textures.
/// In data: members like "hue": 40, "flash": "#ffffff", "offset": [0.5, 0], "light": "models/Garage.jpg".
class MaterialValues {
public:
    void Set(std::string_view name, float value) { Set(name, Vec4(value, 0, 0, 0)); }
    void Set(std::string_view name, Color value) { Set(name, Vec4(value.r, value.g, value.b, value.a)); }
    void Set(std::string_view name, Vec4 value);
    void Set(std::string_view name, const Texture* texture);
    void Set(std::string_view name, const Ref<TextureFile>& file);

    bool Has(std::string_view name) const;
    float GetFloat(std::string_view name) const { return GetVector(name).x; }
    Color GetColor(std::string_view name) const;
    Vec4 GetVector(std::string_view name) const;  ///< zeros when unset
    void Clear() { entries.clear(); }

    struct Entry {
        std::string name;
        Vec4 value{0};
        const Texture* texture = nullptr;
        Ref<TextureFile> file;  ///< keeps the texture, if it is one
    };
    const std::vector<Entry>& Entries() const { return entries; }

private:
    Entry& At(std::string_view name);
    std::vector<Entry> entries;
};

template <> struct Mapping<MaterialValues> {
    static void Read(MaterialValues& to, const Data& data, Reading& reading);
    static Data Write(const MaterialValues& from);
    static void Copy(MaterialValues& to, const MaterialValues& from, const Copies&) { to = from; }
};

/// A shader with values, from "materials/<name>.json". Shared by any number of renderers; each may put own values over
/// them.
class Material : public Asset {
    FIELDS(Material, Record, shader, values, queue)
public:
    std::string shader = "plain";  ///< a name from Shaders.h
    MaterialValues values;
    int queue =
        2000;  ///< among equals in the order, lower ones are drawn first; what one sees through needs 2500 or more

    static Ref<Material> Load(std::string_view name);
};

}  // namespace engine
