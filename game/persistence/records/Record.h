#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Something the player's files hold. Its fields have numbers (listed in the record's source file) under which they are
/// stored in the Protocol Buffers encoding; a field at its zero value is not stored.
struct StoredRecord {
    /// What a newer build stored here: kept, and written back after the known fields.
    std::string unknownFields;
};

template <class T> std::string Encode(const T& record);

/// None when the bytes are no valid encoding.
template <class T> std::optional<T> Decode(std::string_view bytes);
