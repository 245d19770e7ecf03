/*
 * Turns a record into a tree of engine::Data, using the same field lists as the encoding but with
 * the names as keys. AsData picks a case by the value's type; for a record it runs a TextWriter
 * over the members, which calls AsData again for each. The content of unknownFields does not
 * appear.
 */
#pragma once

// Records as JSON, for people to read.

#include "engine/core/Data.h"
#include "game/persistence/records/RecordEncoding.h"

namespace encoding {

template <class T> engine::Data AsData(const T& value, bool omitsZeros = false);

struct TextWriter {
    bool omitsZeros;
    engine::Data members = engine::Data::EmptyMap();

    template <class T> void operator()(FieldId field, const T& value) {
        // A list may count as comparable even when its records are not, so emptiness is asked
        // first.
        if constexpr (requires { value.empty(); }) {
            if (omitsZeros && value.empty()) return;
        } else if constexpr (std::equality_comparable<T>) {
            if (omitsZeros && value == T{}) return;
        }
        members.Set(field.name, AsData(value, omitsZeros));
    }
    template <class T> void OneByOne(FieldId field, const T& values) { (*this)(field, values); }
};

template <class T> engine::Data AsData(const T& value, bool omitsZeros) {
    if constexpr (IsRecord<T>) {
        TextWriter write{omitsZeros};
        VisitFields(write, value);
        return write.members;
    } else if constexpr (std::is_enum_v<T>) {
        return int64_t(value);
    } else if constexpr (std::is_convertible_v<T, engine::Data>) {
        return value;
    } else if constexpr (requires { value.use_count(); }) {
        return value ? AsData(*value, omitsZeros) : engine::Data();
    } else if constexpr (requires { typename T::mapped_type; }) {
        // Stands before the list case, as a map can be iterated too. Keys must be numbers: 3
        // becomes the text "3".
        engine::Data entries = engine::Data::EmptyMap();
        for (const auto& [key, entry] : value) entries.Set(std::to_string(key), AsData(entry, omitsZeros));
        return entries;
    } else {
        engine::Data list = engine::Data::EmptyList();
        for (const auto& entry : value) list.Add(AsData(entry, omitsZeros));
        return list;
    }
}

}  // namespace encoding
