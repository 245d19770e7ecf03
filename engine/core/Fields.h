/*
 * Lets data fill, save, copy and call into C++ classes through one list per class. FIELDS gives a
 * class a Fields() that builds a static FieldList on first use. MakeField turns each member
 * pointer into a Field of plain functions, and these pass the value to the Mapping of its type.
 * Mappings nest, so a vector of records is worked down to its numbers and references, and the
 * Reading that travels along collects the problems.
 */
#pragma once
#include <fmt/format.h>

#include <array>
#include <map>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/Assets.h"
#include "engine/core/Component.h"
#include "engine/core/Data.h"
#include "engine/core/Ease.h"
#include "engine/core/Enum.h"
#include "engine/math/Math.h"

namespace engine {

/// The place that data is read into: whose fields they are, and where problems are reported.
struct Reading {
    Object* owner = nullptr;  // names of objects are looked up around this one
    std::string where;        // file and object, for the report
    bool strict = false;      // report members that no field has
    int problems = 0;

    void Report(std::string_view problem);
    /// The object that a path or its tail names: below the owner, then below its ancestors.
    Object* FindObject(std::string_view path) const;
};

/// Which object of a copy stands for which object of its template.
using Copies = std::unordered_map<const void*, Managed*>;

/// One line of a class's field list: a data field, or an operation that layouts and timelines may call.
struct Field {
    const char* name;
    // Read, write and copy are null for an operation, and call is null for a data field, so each
    // pointer has to be tested before use.
    void (*read)(void* of, const Data& data, Reading& reading) = nullptr;
    Data (*write)(const void* of) = nullptr;
    void (*copy)(void* to, const void* from, const Copies& copies) = nullptr;
    bool (*bind)(void* of, const char* name,
                 Reading& reading) = nullptr;                // references only: finds an object of the field's name
    void (*call)(void* of, const Data& argument) = nullptr;  // operations only
};

struct FieldList {
    const char* name;
    const FieldList* base;
    // Turns the address of an object of this class into that of its base part. The base's list
    // must be given this address, since the two can differ under multiple inheritance.
    void* (*toBase)(void*);
    std::vector<Field> fields;

    struct Found {
        const Field* field = nullptr;
        void* of = nullptr;
        explicit operator bool() const { return field; }
    };
    /// The field of that name, here or in a base, with the address it works on.
    Found Find(std::string_view name, void* of) const;
    // Members without a readable field are passed over unless the reading is strict; fields that
    // the data does not mention keep their values.
    void Read(void* of, const Data& data, Reading& reading) const;
    Data Write(const void* of) const;
    void Copy(void* to, const void* from, const Copies& copies) const;
    /// Sets references that no data has set to the objects that bear their names.
    void Bind(void* of, const Data& given, Reading& reading) const;
};

/// The base to name in FIELDS for a class that has none with fields.
struct Record {
    static const FieldList& Fields();
};

/// How a type of field is read, written and copied. Specialise it to make a new type usable in field lists.
template <class T, class = void> struct Mapping;

/// Fills a record from data; members that are missing keep their values.
template <class T> int ReadRecord(T& record, const Data& data, std::string where = {}) {
    // Strict stays false, so unknown members are ignored, and there is no owner, so a path to an
    // object finds nothing. The result is 0 when no problem was reported.
    Reading reading{.where = std::move(where)};
    Mapping<T>::Read(record, data, reading);
    return reading.problems;
}
template <class T> Data WriteRecord(const T& record) { return Mapping<T>::Write(record); }

// --- the types that field lists know ---

Managed* FindForField(const std::string& path, Reading& reading, Managed* (*pick)(Object&));
// Pick chooses what to take from an object and put stores it, which keeps the function free of the
// field's type. False means that no object bears the name, or that the single one found did not
// fit.
bool BindObjects(const char* name, Reading& reading, bool children, Managed* (*pick)(Object&), void* to,
                 void (*put)(void* to, Managed* found));
Managed* PickComponent(Object& object, bool (*is)(Component&));
bool ReadVector(const Data& data, float* to, int count);
Color ReadColor(const Data& data, Reading& reading);
std::string PathOf(const Managed* target);

template <class T> constexpr bool isAsset = std::is_base_of_v<Asset, T>;

template <class T> Managed* PickFor(Object& object) {
    // An object stands for itself. Components are tested with dynamic_cast, so a derived component
    // fits a field of its base class.
    if constexpr (std::is_same_v<T, Object>)
        return &object;
    else
        return PickComponent(object, [](Component& c) { return dynamic_cast<T*>(&c) != nullptr; });
}

template <class T> struct Mapping<T, std::enable_if_t<std::is_arithmetic_v<T>>> {
    static void Read(T& to, const Data& data, Reading& reading) {
        // Any other kind of data leaves the field as it was.
        if (!data.IsNumber() && !data.IsBool()) return reading.Report("a number was expected, not " + data.ToJson());
        if constexpr (std::is_same_v<T, bool>)
            to = data.AsBool();
        else if constexpr (std::is_floating_point_v<T>)
            to = T(data.AsNumber());
        else
            to = T(data.AsInt());
    }
    static Data Write(T from) { return from; }
    static void Copy(T& to, T from, const Copies&) { to = from; }
};

template <> struct Mapping<std::string> {
    static void Read(std::string& to, const Data& data, Reading&) {
        // A number or a list is kept as its JSON text, so 12 becomes the text 12 and is no problem
        // to report.
        to = data.IsText() || data.IsNull() ? data.AsText() : data.ToJson();
    }
    static Data Write(const std::string& from) { return from; }
    static void Copy(std::string& to, const std::string& from, const Copies&) { to = from; }
};

template <> struct Mapping<Data> {
    static void Read(Data& to, const Data& data, Reading&) { to = data; }
    static Data Write(const Data& from) { return from; }
    static void Copy(Data& to, const Data& from, const Copies&) { to = from; }
};

template <class T> struct Mapping<T, std::enable_if_t<std::is_enum_v<T>>> {
    static void Read(T& to, const Data& data, Reading& reading) {
        // A number is taken without asking whether a member has it. Write puts out a number for a
        // value that has no name, and this is how it comes back.
        if (data.IsNumber())
            to = T(data.AsInt());
        else if (auto value = EnumFromName<T>(data.AsText()))
            to = *value;
        else
            reading.Report("unknown name " + data.ToJson());
    }
    static Data Write(T from) {
        const std::string_view name = NameOf(from);
        return name.empty() ? Data(int64_t(from)) : Data(name);
    }
    static void Copy(T& to, T from, const Copies&) { to = from; }
};

template <int N> struct Mapping<glm::vec<N, float>> {
    using V = glm::vec<N, float>;
    static void Read(V& to, const Data& data, Reading& reading) {
        // For two parts, the number 5 gives 5, 5 and the text "1,2" gives 1, 2. Passing the
        // address of the first part relies on the others lying right behind it.
        if (!ReadVector(data, &to[0], N)) reading.Report("numbers like 1,2 were expected, not " + data.ToJson());
    }
    static Data Write(const V& from) {
        Data list = Data::EmptyList();
        for (int i = 0; i < N; ++i) list.Add(from[i]);
        return list;
    }
    static void Copy(V& to, const V& from, const Copies&) { to = from; }
};

template <> struct Mapping<Color> {
    static void Read(Color& to, const Data& data, Reading& reading) { to = ReadColor(data, reading); }
    static Data Write(const Color& from) { return fmt::format("{},{},{},{}", from.r, from.g, from.b, from.a); }
    static void Copy(Color& to, const Color& from, const Copies&) { to = from; }
};

template <> struct Mapping<Curve> {
    static void Read(Curve& to, const Data& data, Reading& reading);
    static Data Write(const Curve& from);
    static void Copy(Curve& to, const Curve& from, const Copies&) { to = from; }
};

/// Records: any class with a field list.
template <class T>
struct Mapping<T, std::void_t<decltype(T::Fields()), std::enable_if_t<!std::is_base_of_v<Managed, T>>>> {
    static void Read(T& to, const Data& data, Reading& reading) { T::Fields().Read(&to, data, reading); }
    static Data Write(const T& from) { return T::Fields().Write(&from); }
    static void Copy(T& to, const T& from, const Copies& copies) {
        // The assignment brings over members that no field names. The field copies must come after
        // it, or it would overwrite the references they have pointed at new objects.
        to = from;
        T::Fields().Copy(&to, &from, copies);
    }
};

/// References: to objects and components by path, to assets by name.
template <class T> struct Mapping<Ref<T>> {
    static void Read(Ref<T>& to, const Data& data, Reading& reading) {
        if (data.IsNull())
            to = nullptr;
        else if constexpr (isAsset<T>) {
            to = Assets::Get<T>(data.AsText());
            // Get may answer with an asset that only stands in. It stays in the field, but the
            // name is reported all the same.
            if (!to || to->standsIn) reading.Report("there is no asset " + data.ToJson());
        } else {
            to = Ref<Managed>(FindForField(data.AsText(), reading, &PickFor<T>)).template As<T>();
        }
    }
    static Data Write(const Ref<T>& from) {
        if (!from) return {};
        if constexpr (isAsset<T>)
            return from->assetName;
        else
            return PathOf(static_cast<const Managed*>(from.Identity()));
    }
    static void Copy(Ref<T>& to, const Ref<T>& from, const Copies& copies) {
        // A target that was copied along is swapped for its copy; one that is not in copies stays
        // shared. If A refers to B and both are copied, the copy of A refers to the copy of B, not
        // to B itself.
        auto copy = copies.find(from.Identity());
        to = copy == copies.end() ? from : Ref<Managed>(copy->second).template As<T>();
    }
    static bool Bind(Ref<T>& to, const char* name, Reading& reading) {
        // Objects are searched by name here, and an asset is not one of them.
        if constexpr (isAsset<T>)
            return false;
        else
            return BindObjects(name, reading, false, &PickFor<T>, &to, [](void* to, Managed* found) {
                *static_cast<Ref<T>*>(to) = Ref<Managed>(found).template As<T>();
            });
    }
};

template <class T> struct Mapping<std::vector<T>> {
    static void Read(std::vector<T>& to, const Data& data, Reading& reading) {
        // The list is replaced, not added to: null or data of the wrong kind leaves it empty.
        to.clear();
        if (data.IsNull()) return;
        if (!data.IsList()) return reading.Report("a list was expected, not " + data.ToJson());
        to.reserve(data.AsList().size());
        for (const Data& item : data.AsList()) {
            // What an item leaves out has its default. An item with a problem still takes its
            // place, so positions match those in the data.
            T value{};
            Mapping<T>::Read(value, item, reading);
            to.push_back(std::move(value));
        }
    }
    static Data Write(const std::vector<T>& from) {
        Data list = Data::EmptyList();
        for (const auto& item : from) list.Add(Mapping<T>::Write(item));
        return list;
    }
    static void Copy(std::vector<T>& to, const std::vector<T>& from, const Copies& copies) {
        to.resize(from.size());
        for (size_t i = 0; i < from.size(); ++i) {
            // Going through a value of its own also suits a vector of bool, whose elements cannot
            // be passed as bool&.
            T value{};
            Mapping<T>::Copy(value, from[i], copies);
            to[i] = std::move(value);
        }
    }
    /// A list of references takes the children of the object that bears its name.
    static bool Bind(std::vector<T>& to, const char* name, Reading& reading) {
        // Items such as numbers and records have no Bind, so their lists fall through to false.
        if constexpr (requires(T item) { Mapping<T>::Bind(item, name, reading); }) {
            using Target = std::remove_pointer_t<decltype(std::declval<T>().Get())>;
            if constexpr (isAsset<Target>)
                return false;
            else
                return BindObjects(name, reading, true, &PickFor<Target>, &to, [](void* to, Managed* found) {
                    static_cast<std::vector<T>*>(to)->push_back(Ref<Managed>(found).template As<Target>());
                });
        }
        return false;
    }
};

template <class T, size_t N> struct Mapping<std::array<T, N>> {
    static void Read(std::array<T, N>& to, const Data& data, Reading& reading) {
        const auto& list = data.AsList();
        // Entries past N are reported and dropped; with fewer, the remaining elements keep their
        // values.
        if (list.size() > N) reading.Report("too many entries");
        for (size_t i = 0; i < std::min(N, list.size()); ++i) Mapping<T>::Read(to[i], list[i], reading);
    }
    static Data Write(const std::array<T, N>& from) {
        Data list = Data::EmptyList();
        for (const T& item : from) list.Add(Mapping<T>::Write(item));
        return list;
    }
    static void Copy(std::array<T, N>& to, const std::array<T, N>& from, const Copies& copies) {
        for (size_t i = 0; i < N; ++i) Mapping<T>::Copy(to[i], from[i], copies);
    }
};

template <class T> struct Mapping<std::optional<T>> {
    static void Read(std::optional<T>& to, const Data& data, Reading& reading) {
        // Null empties it. Otherwise a fresh default is put in first and then filled, so it holds
        // a value even after a problem.
        if (data.IsNull()) return to.reset();
        Mapping<T>::Read(to.emplace(), data, reading);
    }
    static Data Write(const std::optional<T>& from) { return from ? Mapping<T>::Write(*from) : Data(); }
    static void Copy(std::optional<T>& to, const std::optional<T>& from, const Copies&) { to = from; }
};

/// Dictionaries: members of a JSON object; keys may be texts, numbers or enumerations.
template <class K, class T> struct Mapping<std::map<K, T>> {
    static void Read(std::map<K, T>& to, const Data& data, Reading& reading) {
        to.clear();
        for (const auto& [name, value] : data.AsMap()) {
            K key{};
            Data number;
            // Member names are always text in JSON, so for other key types the name is parsed
            // first: "3" becomes the number 3. A name that gives no number goes on as text, which
            // is how an enumeration's member is found.
            if constexpr (!std::is_same_v<K, std::string>) number = Data::Parse(name);
            Mapping<K>::Read(key, number.IsNumber() ? number : Data(name), reading);
            Mapping<T>::Read(to[key], value, reading);
        }
    }
    static Data Write(const std::map<K, T>& from) {
        Data map = Data::EmptyMap();
        for (const auto& [key, value] : from) {
            const Data name = Mapping<K>::Write(key);
            map.Set(name.IsText() ? name.AsText() : name.ToJson(), Mapping<T>::Write(value));
        }
        return map;
    }
    static void Copy(std::map<K, T>& to, const std::map<K, T>& from, const Copies&) { to = from; }
};

// --- making field lists ---

template <class Member> struct OperationArgument;
template <class R, class C> struct OperationArgument<R (C::*)()> {
    using Type = void;
};
template <class R, class C> struct OperationArgument<R (C::*)() const> {
    using Type = void;
};
// Decay drops const and the reference, so an operation that takes const std::string& gets a
// std::string that can be read into. Two parameters match none of these forms and do not compile.
template <class R, class C, class A> struct OperationArgument<R (C::*)(A)> {
    using Type = std::decay_t<A>;
};

// The member is a template argument, so the lambdas capture nothing and can turn into the plain
// function pointers of Field. A member function becomes an operation, a data member gets the rest.
template <class C, auto member> Field MakeField(const char* name) {
    using Member = decltype(member);
    Field field{name};
    if constexpr (std::is_member_function_pointer_v<Member>) {
        field.call = [](void* of, const Data& argument) {
            using Argument = typename OperationArgument<Member>::Type;
            if constexpr (std::is_void_v<Argument>)
                (static_cast<C*>(of)->*member)();
            else {
                // The argument starts from its default and problems are only logged: the operation
                // is called either way. With no owner in this Reading, an argument cannot name an
                // object by path.
                Argument value{};
                Reading reading{.where = "an operation's argument"};
                Mapping<Argument>::Read(value, argument, reading);
                (static_cast<C*>(of)->*member)(value);
            }
        };
    } else {
        using T = std::decay_t<decltype(std::declval<C&>().*member)>;
        field.read = [](void* of, const Data& data, Reading& reading) {
            Mapping<T>::Read(static_cast<C*>(of)->*member, data, reading);
        };
        field.write = [](const void* of) { return Mapping<T>::Write(static_cast<const C*>(of)->*member); };
        field.copy = [](void* to, const void* from, const Copies& copies) {
            Mapping<T>::Copy(static_cast<C*>(to)->*member, static_cast<const C*>(from)->*member, copies);
        };
        // Bind is set only where the type's Mapping has one, as references and vectors do; for a
        // vector of plain values it just answers false.
        if constexpr (requires(T value, Reading reading) { Mapping<T>::Bind(value, name, reading); })
            field.bind = [](void* of, const char* name, Reading& reading) {
                return Mapping<T>::Bind(static_cast<C*>(of)->*member, name, reading);
            };
    }
    return field;
}

template <class C, class Base> FieldList MakeFieldList(const char* name, std::vector<Field> fields) {
    FieldList list{name, &Base::Fields(), [](void* of) { return of; }, std::move(fields)};
    // The casts go through C so that the compiler can shift the address to the base part. Record
    // need not be a real base of C; the address then passes unchanged, which does no harm as its
    // list has no fields.
    if constexpr (std::is_base_of_v<Base, C>)
        list.toBase = [](void* of) -> void* { return static_cast<Base*>(static_cast<C*>(of)); };
    return list;
}

}  // namespace engine

/// The one list of a class's data fields and of the operations that data may call by name (these take at most one
/// argument). Base is the nearest base that has a list, or Record. Leaves the access at public.
#define FIELDS(Class, Base, ...)                                                                           \
public:                                                                                                    \
    template <int = 0> /* so that only who uses it pays for it */                                          \
    static const ::engine::FieldList& Fields() {                                                           \
        static const ::engine::FieldList list =                                                            \
            ::engine::MakeFieldList<Class, Base>(#Class, {ENGINE_EACH(ENGINE_FIELD, Class, __VA_ARGS__)}); \
        return list;                                                                                       \
    }

// The comma ends one entry of the braced list. The member's spelling in the class becomes its name
// in data, so renaming it changes what data must say.
#define ENGINE_FIELD(Class, member) ::engine::MakeField<Class, &Class::member>(#member),
#define ENGINE_PARENS ()
// Each layer repeats the one below four times, so there are 4 x 4 x 4 = 64 innermost passes, plus
// those of the layers themselves. The list advances pass by pass, which bounds how many members
// one FIELDS can name.
#define ENGINE_EXPAND(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
#define ENGINE_EACH(macro, Class, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH_ONE(macro, Class, __VA_ARGS__)))
// A macro is not expanded within itself, so the call for the remaining members is only left ready,
// with its name and parentheses apart, for the next pass of ENGINE_EXPAND. For a, b, c this gives
// a and a waiting call for b, c; after c nothing is left waiting.
#define ENGINE_EACH_ONE(macro, Class, member, ...) \
    macro(Class, member) __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_PARENS(macro, Class, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH_ONE
