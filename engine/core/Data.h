#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

/// A value as files hold it: nothing, a truth, a number, a text, a list or named members in their order.
/// Reads and writes JSON. Asking a value for a kind that it is not answers a default, never an error.
class Data {
public:
    struct Member;
    using List = std::vector<Data>;
    using Map = std::vector<Member>;

    Data();
    Data(bool value);
    Data(int64_t value);
    template <class T>
        requires(std::is_integral_v<T> && !std::is_same_v<T, bool>)
    Data(T value) : Data(int64_t(value)) {}
    Data(float value);
    Data(double value);
    Data(const char* value);
    Data(std::string_view value);
    Data(std::string value);
    Data(List value);
    Data(Map value);
    Data(const Data&);
    Data(Data&&) noexcept;
    Data& operator=(Data);
    ~Data();

    static Data EmptyList();
    static Data EmptyMap();
    /// Answers nothing, and says why in `error`, when the text is no JSON.
    static Data Parse(std::string_view json, std::string* error = nullptr);
    /// JSON text; indent -1 puts everything on one line.
    std::string ToJson(int indent = -1) const;

    bool IsNull() const { return value_.index() == 0; }
    bool IsBool() const { return value_.index() == 1; }
    bool IsNumber() const { return value_.index() == 2 || value_.index() == 3; }
    bool IsInteger() const { return value_.index() == 2; }
    bool IsText() const { return value_.index() == 4; }
    bool IsList() const { return value_.index() == 5; }
    bool IsMap() const { return value_.index() == 6; }

    bool AsBool(bool otherwise = false) const;
    int64_t AsInt(int64_t otherwise = 0) const;
    double AsNumber(double otherwise = 0) const;
    const std::string& AsText() const;  // empty for anything but a text
    const List& AsList() const;
    const Map& AsMap() const;

    /// The member of that name, or a value that is null.
    const Data& operator[](std::string_view key) const;
    const Data* Find(std::string_view key) const;
    void Set(std::string_view key, Data value);  // makes a map of anything else
    void Add(Data value);                        // makes a list of anything else

private:
    std::variant<std::monostate, bool, int64_t, double, std::string, List, Map> value_;
};

struct Data::Member {
    std::string key;
    Data value;
};

}  // namespace engine
