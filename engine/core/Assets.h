#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>

#include "engine/core/Ref.h"

namespace engine {

struct FieldList;

/// Something that is loaded once by name and shared: a sprite, a sound, a layout, a record of settings.
class Asset : public Managed {
public:
    std::string assetName;
    bool standsIn = false;  ///< nothing of that name was found, and the game goes on with this
};

/// Finds designer data by name. A class says how it is loaded with `static Ref<T> Load(std::string_view name)`;
/// one that has only a field list is read from "config/<name>.json".
class Assets {
public:
    /// The asset of that name, or none (reported once).
    template <class T> static Ref<T> Get(std::string_view name) {
        Ref<Asset> found = Cached(typeid(T), name, [](std::string_view name) -> Ref<Asset> {
            if constexpr (requires { T::Load(name); })
                return T::Load(name);
            else {
                Ref<T> made = Make<T>();
                if (!ReadSettings(name, T::Fields(), made.operator->())) return nullptr;
                return made;
            }
        });
        return found.template As<T>();
    }

    /// A file of the data folders (what the build baked, then what designers wrote), or nothing.
    static std::optional<std::string> ReadFile(std::string_view path);
    static std::string FindFile(std::string_view path);  // empty when there is none
    static std::vector<std::string> ListFiles(std::string_view folder, std::string_view ending);
    /// Folders that come before the program's own, for tests and tools.
    static void AddFolder(std::string folder);
    /// Forgets everything loaded; references that are held stay good.
    static void Clear();

private:
    static Ref<Asset> Cached(std::type_index type, std::string_view name, Ref<Asset> (*load)(std::string_view));
    static bool ReadSettings(std::string_view name, const FieldList& fields, void* to);
};

}  // namespace engine
