#include "engine/storage/Preferences.h"

#include <charconv>

#include "engine/storage/Files.h"

namespace engine {
namespace {

// One value a line: its kind, its name, its value, with tabs between them.
constexpr std::string_view kFile = "preferences.txt";
constexpr char kText = 't', kInt = 'i', kFloat = 'f';

std::string Escape(std::string_view text) {
    std::string line;
    line.reserve(text.size());
    for (char c : text) {
        switch (c) {
            case '\\': line += "\\\\"; break;
            case '\n': line += "\\n"; break;
            case '\t': line += "\\t"; break;
            default: line += c;
        }
    }
    return line;
}

std::string Unescape(std::string_view line) {
    std::string text;
    text.reserve(line.size());
    for (size_t i = 0; i < line.size(); ++i) {
        if (line[i] != '\\' || ++i == line.size()) {
            if (i < line.size()) text += line[i];
        } else {
            text += line[i] == 'n' ? '\n' : line[i] == 't' ? '\t' : line[i];
        }
    }
    return text;
}

/// Takes the text up to the mark off the front.
std::string_view Take(std::string_view& text, char mark) {
    const std::string_view part = text.substr(0, text.find(mark));
    text.remove_prefix(std::min(part.size() + 1, text.size()));
    return part;
}

template <class T> T Number(std::string_view text) {
    T value{};
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}

}  // namespace

Preferences::Preferences(Files& files) : files_(files) { Load(); }

void Preferences::Load() {
    const std::string content = files_.Read(kFile).value_or("");
    for (std::string_view rest = content; !rest.empty();) {
        std::string_view line = Take(rest, '\n');
        const std::string_view kind = Take(line, '\t');
        std::string name = Unescape(Take(line, '\t'));
        if (kind.size() != 1) continue;
        switch (kind.front()) {
            case kText: values_[std::move(name)] = Unescape(line); break;
            case kInt: values_[std::move(name)] = Number<int32_t>(line); break;
            case kFloat: values_[std::move(name)] = Number<float>(line); break;
        }
    }
}

bool Preferences::Save() {
    if (!changed_) return true;
    std::string content;
    for (const auto& [name, value] : values_) {
        if (const auto* text = std::get_if<std::string>(&value)) {
            content += fmt::format("{}\t{}\t{}\n", kText, Escape(name), Escape(*text));
        } else if (const auto* whole = std::get_if<int32_t>(&value)) {
            content += fmt::format("{}\t{}\t{}\n", kInt, Escape(name), *whole);
        } else {
            content += fmt::format("{}\t{}\t{}\n", kFloat, Escape(name), std::get<float>(value));
        }
    }
    changed_ = !files_.Write(kFile, content);
    return !changed_;
}

std::string Preferences::GetString(std::string_view name, std::string_view otherwise) const {
    const auto found = values_.find(name);
    const auto* text = found == values_.end() ? nullptr : std::get_if<std::string>(&found->second);
    return text ? *text : std::string(otherwise);
}
int32_t Preferences::GetInt(std::string_view name, int32_t otherwise) const {
    const auto found = values_.find(name);
    const auto* value = found == values_.end() ? nullptr : std::get_if<int32_t>(&found->second);
    return value ? *value : otherwise;
}
float Preferences::GetFloat(std::string_view name, float otherwise) const {
    const auto found = values_.find(name);
    const auto* value = found == values_.end() ? nullptr : std::get_if<float>(&found->second);
    return value ? *value : otherwise;
}

void Preferences::SetString(std::string_view name, std::string_view value) { Set(name, std::string(value)); }
void Preferences::SetInt(std::string_view name, int32_t value) { Set(name, value); }
void Preferences::SetFloat(std::string_view name, float value) { Set(name, value); }

void Preferences::Set(std::string_view name, Value value) {
    const auto [place, isNew] = values_.try_emplace(std::string(name));
    if (!isNew && place->second == value) return;
    place->second = std::move(value);
    changed_ = true;
}

bool Preferences::Has(std::string_view name) const { return values_.contains(name); }

void Preferences::Remove(std::string_view name) {
    const auto found = values_.find(name);
    if (found == values_.end()) return;
    values_.erase(found);
    changed_ = true;
}

void Preferences::Clear() {
    changed_ |= !values_.empty();
    values_.clear();
}

}  // namespace engine
