/*
 * Holds one JSON value of any kind and converts it from and to text. Parsing feeds the events of
 * nlohmann's reader to Builder, which puts the value together directly; writing goes the other way
 * through a tree of ordered_json. The readers fall back to a default or a shared empty value on
 * the wrong kind, whereas Set and Add replace a value of the wrong kind with an empty map or list
 * first.
 */
#include "engine/core/Data.h"

#include <nlohmann/json.hpp>

namespace engine {

Data::Data() = default;
Data::Data(bool value) : value_(value) {}
Data::Data(int64_t value) : value_(value) {}
Data::Data(float value) : value_(double(value)) {}
Data::Data(double value) : value_(value) {}
Data::Data(const char* value) : value_(std::string(value)) {}
Data::Data(std::string_view value) : value_(std::string(value)) {}
Data::Data(std::string value) : value_(std::move(value)) {}
Data::Data(List value) : value_(std::move(value)) {}
Data::Data(Map value) : value_(std::move(value)) {}
Data::Data(const Data&) = default;
Data::Data(Data&&) noexcept = default;
// Taking the argument by value lets a Data be assigned a part of itself: the copy is made before
// the old value goes.
Data& Data::operator=(Data other) {
    value_ = std::move(other.value_);
    return *this;
}
Data::~Data() = default;
Data Data::EmptyList() { return List(); }
Data Data::EmptyMap() { return Map(); }

bool Data::AsBool(bool otherwise) const {
    if (auto* value = std::get_if<bool>(&value_)) return *value;
    // Any number but 0 is true, so 0.5 is. A text such as "true" gives `otherwise`.
    return IsNumber() ? AsNumber() != 0 : otherwise;
}

int64_t Data::AsInt(int64_t otherwise) const {
    if (auto* value = std::get_if<int64_t>(&value_)) return *value;
    // The limit lies just under 2^63, beyond which the cast would be undefined; NaN fails the
    // comparison too and gives `otherwise`. Fractions are cut towards zero: -2.7 becomes -2.
    if (auto* value = std::get_if<double>(&value_)) return std::abs(*value) < 9.2e18 ? int64_t(*value) : otherwise;
    if (auto* value = std::get_if<bool>(&value_)) return *value;
    return otherwise;
}

double Data::AsNumber(double otherwise) const {
    if (auto* value = std::get_if<double>(&value_)) return *value;
    if (auto* value = std::get_if<int64_t>(&value_)) return double(*value);
    return otherwise;
}

const std::string& Data::AsText() const {
    static const std::string none;
    auto* value = std::get_if<std::string>(&value_);
    return value ? *value : none;
}

const Data::List& Data::AsList() const {
    static const List none;
    auto* value = std::get_if<List>(&value_);
    return value ? *value : none;
}

const Data::Map& Data::AsMap() const {
    static const Map none;
    auto* value = std::get_if<Map>(&value_);
    return value ? *value : none;
}

const Data* Data::Find(std::string_view key) const {
    for (const Member& member : AsMap())
        if (member.key == key) return &member.value;
    return nullptr;
}

// The shared null lets lookups be chained: data["a"]["b"] is null when "a" is missing.
const Data& Data::operator[](std::string_view key) const {
    static const Data none;
    const Data* found = Find(key);
    return found ? *found : none;
}

void Data::Set(std::string_view key, Data value) {
    if (!IsMap()) value_ = Map();
    Map& map = std::get<Map>(value_);
    // An existing member is replaced where it stands, so the order of members holds.
    for (Member& member : map) {
        if (member.key != key) continue;
        member.value = std::move(value);
        return;
    }
    map.push_back({std::string(key), std::move(value)});
}

void Data::Add(Data value) {
    if (!IsList()) value_ = List();
    std::get<List>(value_).push_back(std::move(value));
}

namespace {

/// Builds a Data while the JSON text is read, without a tree in between.
struct Builder : nlohmann::json::json_sax_t {
    Data root;
    // Lists and maps that have begun but not ended, the innermost last. For {"a":[1,2]} the map is
    // opened, then the list; 1 and 2 are added to the list, which on closing goes into the map
    // under "a", and the map on closing becomes `root`.
    std::vector<Data> open;
    // One name for each open map, none for lists: the member whose value comes next.
    std::vector<std::string> keys;
    std::string error;

    // Where a JSON object repeats a key, the last value wins and keeps the place of the first.
    bool Put(Data value) {
        if (open.empty())
            root = std::move(value);
        else if (open.back().IsMap())
            open.back().Set(keys.back(), std::move(value));
        else
            open.back().Add(std::move(value));
        return true;
    }
    bool Open(Data value) {
        // Checked before the push, so 201 levels can be open and the next one ends the parse. This
        // also bounds how deep ToTree recurses.
        if (open.size() > 200) {
            error = "nested too deeply";
            return false;
        }
        open.push_back(std::move(value));
        return true;
    }
    bool Close() {
        Data done = std::move(open.back());
        open.pop_back();
        // Has to come before Put, which needs the key of the enclosing map at the back.
        if (done.IsMap()) keys.pop_back();
        return Put(std::move(done));
    }
    bool null() override { return Put({}); }
    bool boolean(bool value) override { return Put(value); }
    bool number_integer(int64_t value) override { return Put(value); }
    bool number_unsigned(uint64_t value) override {
        // Whole numbers without a minus sign arrive here. Those above INT64_MAX become doubles and
        // may lose their last digits.
        return value > INT64_MAX ? Put(double(value)) : Put(int64_t(value));
    }
    bool number_float(double value, const std::string&) override { return Put(value); }
    bool string(std::string& value) override { return Put(std::move(value)); }
    bool binary(nlohmann::json::binary_t&) override { return false; }
    bool start_object(size_t) override {
        keys.emplace_back();
        return Open(Data::EmptyMap());
    }
    bool key(std::string& value) override {
        keys.back() = value;
        return true;
    }
    bool end_object() override { return Close(); }
    bool start_array(size_t) override { return Open(Data::EmptyList()); }
    bool end_array() override { return Close(); }
    bool parse_error(size_t, const std::string&, const nlohmann::json::exception& problem) override {
        error = problem.what();
        return false;
    }
};

nlohmann::ordered_json ToTree(const Data& data) {
    if (data.IsBool()) return data.AsBool();
    // Asked before IsNumber, which is true for integers as well; otherwise 3 would be written as
    // 3.0.
    if (data.IsInteger()) return data.AsInt();
    if (data.IsNumber()) return data.AsNumber();
    if (data.IsText()) return data.AsText();
    if (data.IsList()) {
        auto list = nlohmann::ordered_json::array();
        for (const Data& item : data.AsList()) list.push_back(ToTree(item));
        return list;
    }
    if (data.IsMap()) {
        auto map = nlohmann::ordered_json::object();
        for (const auto& [key, value] : data.AsMap()) map[key] = ToTree(value);
        return map;
    }
    return nullptr;
}

}  // namespace

Data Data::Parse(std::string_view json, std::string* error) {
    Builder builder;
    // The last two arguments demand that the whole text is one value and let comments pass. So "3
    // apples" fails instead of giving 3.
    if (nlohmann::json::sax_parse(json.begin(), json.end(), &builder, nlohmann::json::input_format_t::json, true, true))
        return std::move(builder.root);
    // `error` is left alone on success. As the text "null" also gives a null value, it is what
    // tells a failure apart.
    if (error) *error = builder.error.empty() ? "not JSON" : builder.error;
    return {};
}

std::string Data::ToJson(int indent) const {
    // Text that is not valid UTF-8 gets replacement characters, where the default handler would
    // throw.
    return ToTree(*this).dump(indent, ' ', false, nlohmann::json::error_handler_t::replace);
}

}  // namespace engine
