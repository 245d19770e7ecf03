/*
 * Turns records into Protocol Buffers bytes and back from one list of fields. RECORD makes that
 * list a VisitFields function, which shows the listed members to a visitor. Encode runs a
 * FieldWriter over the record, which gathers the fields in an UnknownFieldSet. Decode parses the
 * bytes into such a set and makes a FieldReader for each stored field, which is shown all members
 * until one takes it. Fields that no member took go to unknownFields, which Encode appends again.
 */
#pragma once
// How records become bytes and back. Only the source files that list a record's fields include this:
//
//     RECORD(PartData) {
//         FIELD(1, partName);
//         FIELD(2, selectSkinMain);
//     }
//     ENCODED(PartData);
#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/unknown_field_set.h>

#include <bit>
#include <concepts>
#include <map>

#include "game/persistence/records/Record.h"

// R is deduced as the class or its const form, so one list serves both the writer, which gets a
// const record, and the reader, which changes it. VisitFields is looked up in the namespaces of
// its arguments, so a list in an unrelated namespace is not found.
#define RECORD(Class)                                        \
    template <class Visitor, class R>                        \
        requires std::same_as<std::remove_const_t<R>, Class> \
    void VisitFields(Visitor& visit, R& record)
#define FIELD(number, name) visit(encoding::FieldId{number, #name}, record.name)
/// A list of numbers whose entries are stored one by one instead of packed together.
#define FIELD_ONE_BY_ONE(number, name) visit.OneByOne(encoding::FieldId{number, #name}, record.name)
#define ENCODED(Class)                         \
    template std::string Encode(const Class&); \
    template std::optional<Class> Decode<Class>(std::string_view)

namespace encoding {

using google::protobuf::UnknownField;
using google::protobuf::UnknownFieldSet;
using google::protobuf::io::CodedInputStream;
using google::protobuf::io::CodedOutputStream;

/// Bytes know a field by its number, text by its name.
struct FieldId {
    int number;
    const char* name;
    // Lets the writer and the reader take a plain int, and so also the bare 1 and 2 of a map
    // entry.
    operator int() const { return number; }
};

template <class T>
concept IsRecord = std::derived_from<T, StoredRecord>;
template <class T>
concept IsNumber = std::integral<T> || std::is_enum_v<T>;

/// A map is stored as a list of these.
template <class Key, class Value> struct MapEntry : StoredRecord {
    // References, so that the writer copies nothing and the reader can fill its locals through an
    // entry that is itself const.
    Key& key;
    Value& value;
};
template <class Visitor, class Key, class Value> void VisitFields(Visitor& visit, const MapEntry<Key, Value>& entry) {
    visit(1, entry.key);
    visit(2, entry.value);
}

/// Stores the fields it is shown.
struct FieldWriter {
    UnknownFieldSet fields;

    template <IsNumber T> void operator()(int number, T value) {
        // A negative number is widened to 64 bits: -1 takes ten bytes, and the reader's T(...)
        // cuts it back to -1.
        if (value != T{}) fields.AddVarint(number, uint64_t(value));
    }
    void operator()(int number, float value) {
        if (value != 0) fields.AddFixed32(number, std::bit_cast<uint32_t>(value));
    }
    void operator()(int number, const std::string& value) {
        if (!value.empty()) fields.AddLengthDelimited(number, value);
    }
    template <IsRecord T> void operator()(int number, const T& value) {
        // Written even without content, with length 0. This keeps the count of a list right and
        // tells a created part from a null pointer.
        fields.AddLengthDelimited(number, Encode(value));
    }
    template <IsRecord T> void operator()(int number, const std::shared_ptr<T>& value) {
        if (value) (*this)(number, *value);
    }
    template <IsRecord T> void operator()(int number, const std::vector<T>& values) {
        for (const T& value : values) (*this)(number, value);
    }
    template <class Key, class Value> void operator()(int number, const std::map<Key, Value>& entries) {
        for (const auto& [key, value] : entries) (*this)(number, MapEntry<const Key, const Value>{{}, key, value});
    }
    template <IsNumber T> void operator()(int number, const std::vector<T>& values) {
        std::string packed;
        for (T value : values) {
            uint8_t bytes[10];  // as many as a number ever takes
            // The call returns the end of what it wrote, so just those bytes are appended: {1,
            // 300} gives 01 AC 02. Zeros are written too, or later entries would move up.
            packed.append(bytes, CodedOutputStream::WriteVarint64ToArray(uint64_t(value), bytes));
        }
        (*this)(number, packed);
    }
    template <IsNumber T> void OneByOne(int number, const std::vector<T>& values) {
        for (T value : values) fields.AddVarint(number, uint64_t(value));
    }
};

// Declared ahead because the two recurse: FieldReader calls it for nested records, and it makes a
// FieldReader for each field.
template <class T> bool ReadRecord(std::string_view bytes, T& record);

/// Reads a stored field, when it is shown the one of its number.
struct FieldReader {
    const UnknownField& field;
    bool isKnown = false;
    bool isValid = true;

    template <IsNumber T> void operator()(int number, T& value) {
        if (Is(number, UnknownField::TYPE_VARINT)) value = T(field.varint());
    }
    void operator()(int number, float& value) {
        if (Is(number, UnknownField::TYPE_FIXED32)) value = std::bit_cast<float>(field.fixed32());
    }
    void operator()(int number, std::string& value) {
        if (HasBytes(number)) value = field.length_delimited();
    }
    template <IsRecord T> void operator()(int number, T& value) {
        // Reads into what is already there, so a record stored in two pieces is merged.
        if (HasBytes(number)) isValid = ReadRecord(field.length_delimited(), value);
    }
    template <IsRecord T> void operator()(int number, std::shared_ptr<T>& value) {
        if (HasBytes(number)) (*this)(number, *(value ? value : value = std::make_shared<T>()));
    }
    template <IsRecord T> void operator()(int number, std::vector<T>& values) {
        if (HasBytes(number)) (*this)(number, values.emplace_back());
    }
    template <class Key, class Value> void operator()(int number, std::map<Key, Value>& entries) {
        if (!HasBytes(number)) return;
        // Zeros are missing from the bytes, so key and value must begin at zero.
        Key key{};
        Value value{};
        MapEntry<Key, Value> entry{{}, key, value};
        (*this)(number, entry);
        // Of two entries with the same key the later one wins.
        entries.insert_or_assign(key, std::move(value));
    }
    template <IsNumber T> void operator()(int number, std::vector<T>& values) {
        // Both forms are accepted, single numbers here and packed ones below, so a list can change
        // its form and old bytes still read.
        if (Is(number, UnknownField::TYPE_VARINT)) values.push_back(T(field.varint()));
        if (!HasBytes(number)) return;
        const std::string_view packed = field.length_delimited();
        CodedInputStream in(reinterpret_cast<const uint8_t*>(packed.data()), int(packed.size()));
        // The limit of a stream over an array is the array's end, so the count reaches 0 after the
        // last number. A number cut off in the middle ends the loop through isValid.
        while (isValid && in.BytesUntilLimit() > 0) {
            uint64_t value = 0;
            isValid = in.ReadVarint64(&value);
            values.push_back(T(value));
        }
    }
    template <IsNumber T> void OneByOne(int number, std::vector<T>& values) { (*this)(number, values); }

private:
    bool HasBytes(int number) { return Is(number, UnknownField::TYPE_LENGTH_DELIMITED); }
    bool Is(int number, UnknownField::Type type) {
        const bool is = field.number() == number && field.type() == type;
        // Or-ed, since members shown after the matching one would otherwise set it back to false.
        // A known number with another type does not match, so that field is kept as unknown.
        isKnown |= is;
        return is;
    }
};

inline std::string Bytes(const UnknownFieldSet& fields) {
    std::string bytes;
    fields.SerializeToString(&bytes);
    return bytes;
}

template <class T> bool ReadRecord(std::string_view bytes, T& record) {
    CodedInputStream in(reinterpret_cast<const uint8_t*>(bytes.data()), int(bytes.size()));
    UnknownFieldSet fields, unknown;
    if (!fields.ParseFromCodedStream(&in)) return false;
    for (int i = 0; i < fields.field_count(); ++i) {
        FieldReader read{fields.field(i)};
        VisitFields(read, record);
        // The record may be half filled by now; Decode drops it.
        if (!read.isValid) return false;
        if (!read.isKnown) unknown.AddField(fields.field(i));
    }
    // Appended, because a record that comes in several pieces passes here once for each.
    record.unknownFields += Bytes(unknown);
    return true;
}

}  // namespace encoding

template <class T> std::string Encode(const T& record) {
    encoding::FieldWriter write;
    VisitFields(write, record);
    // An encoding is a plain run of fields, so the kept bytes can simply follow.
    return encoding::Bytes(write.fields) + record.unknownFields;
}

template <class T> std::optional<T> Decode(std::string_view bytes) {
    T record;
    if (!encoding::ReadRecord(bytes, record)) return {};
    return record;
}
