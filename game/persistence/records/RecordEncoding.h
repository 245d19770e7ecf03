#pragma once
// How records become bytes and back. Only the source files that list a record's fields include this:
//
//     RECORD(PartData) {
//         FIELD(1, partName);
//         FIELD(2, selectSkinMain);
//     }
//     ENCODED(PartData);
#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>
#include <google/protobuf/wire_format_lite.h>

#include <concepts>
#include <map>

#include "game/persistence/records/Record.h"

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

using google::protobuf::io::CodedInputStream;
using google::protobuf::io::CodedOutputStream;
using google::protobuf::io::StringOutputStream;
using Wire = google::protobuf::internal::WireFormatLite;

/// Bytes know a field by its number, text by its name.
struct FieldId {
    int number;
    const char* name;
    operator int() const { return number; }
};

template <class T>
concept IsRecord = std::derived_from<T, StoredRecord>;
template <class T>
concept IsNumber = std::integral<T> || std::is_enum_v<T>;

class FieldWriter {
public:
    explicit FieldWriter(CodedOutputStream& out) : out_(out) {}

    template <IsNumber T> void operator()(int number, T value) {
        if (value == T{}) return;
        Tag(number, Wire::WIRETYPE_VARINT);
        Varint(value);
    }
    void operator()(int number, float value) {
        if (value != 0) Wire::WriteFloat(number, value, &out_);
    }
    void operator()(int number, const std::string& value) {
        if (!value.empty()) Bytes(number, value);
    }
    template <IsRecord T> void operator()(int number, const T& value) { Bytes(number, Encode(value)); }
    template <IsRecord T> void operator()(int number, const std::shared_ptr<T>& value) {
        if (value) Bytes(number, Encode(*value));
    }
    template <IsRecord T> void operator()(int number, const std::vector<T>& values) {
        for (const T& value : values) Bytes(number, Encode(value));
    }
    template <IsNumber T> void operator()(int number, const std::vector<T>& values) {
        if (values.empty()) return;
        std::string packed;
        {
            StringOutputStream stream(&packed);
            CodedOutputStream out(&stream);
            for (T value : values) FieldWriter(out).Varint(value);
        }
        Bytes(number, packed);
    }
    template <class Key, class Value> void operator()(int number, const std::map<Key, Value>& entries) {
        for (const auto& [key, value] : entries) {
            std::string entry;
            {
                StringOutputStream stream(&entry);
                CodedOutputStream out(&stream);
                FieldWriter write(out);
                write(1, key);
                write(2, value);
            }
            Bytes(number, entry);
        }
    }
    template <IsNumber T> void OneByOne(int number, const std::vector<T>& values) {
        for (T value : values) {
            Tag(number, Wire::WIRETYPE_VARINT);
            Varint(value);
        }
    }

private:
    void Tag(int number, Wire::WireType type) { out_.WriteTag(Wire::MakeTag(number, type)); }
    template <IsNumber T> void Varint(T value) {
        out_.WriteVarint64(static_cast<uint64_t>(static_cast<int64_t>(value)));
    }
    void Bytes(int number, const std::string& bytes) { Wire::WriteBytes(number, bytes, &out_); }

    CodedOutputStream& out_;
};

template <class T> bool ReadRecord(CodedInputStream& in, T& record);

/// Reads the field that the tag announces, when it is shown the one of this number.
class FieldReader {
public:
    FieldReader(CodedInputStream& in, uint32_t tag) : in_(in), tag_(tag) {}
    bool IsKnown() const { return known_; }
    bool IsValid() const { return valid_; }

    template <IsNumber T> void operator()(int number, T& value) {
        if (Is(number, Wire::WIRETYPE_VARINT)) Varint(value);
    }
    void operator()(int number, float& value) {
        if (Is(number, Wire::WIRETYPE_FIXED32)) valid_ = Wire::ReadPrimitive<float, Wire::TYPE_FLOAT>(&in_, &value);
    }
    void operator()(int number, std::string& value) {
        if (Is(number, Wire::WIRETYPE_LENGTH_DELIMITED)) valid_ = Wire::ReadBytes(&in_, &value);
    }
    template <IsRecord T> void operator()(int number, T& value) {
        if (Is(number, Wire::WIRETYPE_LENGTH_DELIMITED)) Inside([&] { return ReadRecord(in_, value); });
    }
    template <IsRecord T> void operator()(int number, std::shared_ptr<T>& value) {
        if (!Is(number, Wire::WIRETYPE_LENGTH_DELIMITED)) return;
        if (!value) value = std::make_shared<T>();
        Inside([&] { return ReadRecord(in_, *value); });
    }
    template <IsRecord T> void operator()(int number, std::vector<T>& values) {
        if (Is(number, Wire::WIRETYPE_LENGTH_DELIMITED)) Inside([&] { return ReadRecord(in_, values.emplace_back()); });
    }
    template <IsNumber T> void operator()(int number, std::vector<T>& values) {
        if (Is(number, Wire::WIRETYPE_VARINT)) {
            Varint(values.emplace_back());
        } else if (Is(number, Wire::WIRETYPE_LENGTH_DELIMITED)) {
            Inside([&] {
                while (valid_ && in_.BytesUntilLimit() > 0) Varint(values.emplace_back());
                return valid_;
            });
        }
    }
    template <class Key, class Value> void operator()(int number, std::map<Key, Value>& entries) {
        if (!Is(number, Wire::WIRETYPE_LENGTH_DELIMITED)) return;
        Inside([&] {
            Key key{};
            Value value{};
            while (const uint32_t tag = in_.ReadTag()) {
                FieldReader read(in_, tag);
                read(1, key);
                read(2, value);
                if (!read.IsValid() || (!read.IsKnown() && !Wire::SkipField(&in_, tag))) return false;
            }
            entries.insert_or_assign(key, std::move(value));
            return in_.ConsumedEntireMessage();
        });
    }
    template <IsNumber T> void OneByOne(int number, std::vector<T>& values) { (*this)(number, values); }

private:
    bool Is(int number, Wire::WireType type) {
        if (tag_ != Wire::MakeTag(number, type)) return false;
        known_ = true;
        return true;
    }
    template <IsNumber T> void Varint(T& value) {
        uint64_t read = 0;
        valid_ = in_.ReadVarint64(&read);
        if constexpr (std::same_as<T, bool>) {
            value = read != 0;
        } else {
            value = static_cast<T>(read);
        }
    }
    /// Reads a part whose length stands before it.
    template <class Read> void Inside(Read read) {
        uint32_t length = 0;
        valid_ = in_.ReadVarint32(&length) && length <= static_cast<uint32_t>(in_.BytesUntilLimit());
        if (!valid_) return;
        const auto [limit, depthLeft] = in_.IncrementRecursionDepthAndPushLimit(static_cast<int>(length));
        valid_ = depthLeft >= 0 && read();
        in_.DecrementRecursionDepthAndPopLimit(limit);
    }

    CodedInputStream& in_;
    uint32_t tag_;
    bool known_ = false;
    bool valid_ = true;
};

template <class T> bool ReadRecord(CodedInputStream& in, T& record) {
    while (const uint32_t tag = in.ReadTag()) {
        FieldReader read(in, tag);
        VisitFields(read, record);
        if (!read.IsValid()) return false;
        if (read.IsKnown()) continue;
        StringOutputStream unknown(&record.unknownFields);
        CodedOutputStream out(&unknown);
        if (!Wire::SkipField(&in, tag, &out)) return false;
    }
    return in.ConsumedEntireMessage();
}

}  // namespace encoding

template <class T> std::string Encode(const T& record) {
    std::string bytes;
    {
        encoding::StringOutputStream stream(&bytes);
        encoding::CodedOutputStream out(&stream);
        encoding::FieldWriter write(out);
        VisitFields(write, record);
    }
    return bytes + record.unknownFields;
}

template <class T> std::optional<T> Decode(std::string_view bytes) {
    encoding::CodedInputStream in(reinterpret_cast<const uint8_t*>(bytes.data()), static_cast<int>(bytes.size()));
    T record;
    if (!encoding::ReadRecord(in, record)) return {};
    return record;
}
