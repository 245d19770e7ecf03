#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

class Files;

/// Small named values (texts, whole numbers, numbers) that outlive the game. They live in memory; `Save` writes the
/// changed ones, and `Storage` calls it once a frame. A name holds one value: setting another kind replaces it, and
/// reading another kind gives the default.
class Preferences {
public:
    explicit Preferences(Files& files);

    std::string GetString(std::string_view name, std::string_view otherwise = {}) const;
    int32_t GetInt(std::string_view name, int32_t otherwise = 0) const;
    float GetFloat(std::string_view name, float otherwise = 0) const;
    void SetString(std::string_view name, std::string_view value);
    void SetInt(std::string_view name, int32_t value);
    void SetFloat(std::string_view name, float value);

    bool Has(std::string_view name) const;
    void Remove(std::string_view name);
    void Clear();

    /// True when everything set so far is safe on the device.
    bool Save();

private:
    using Value = std::variant<std::string, int32_t, float>;
    void Set(std::string_view name, Value value);
    void Load();

    Files& files_;
    std::map<std::string, Value, std::less<>> values_;
    bool changed_ = false;
};

}  // namespace engine
