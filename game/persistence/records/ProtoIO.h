/*
 * Turns records into bytes and back with Encode and Decode, and leaves the keeping of the bytes to
 * a QzFileIO, by default that of this device. Loading gives an empty optional on failure, so the
 * caller must choose the fallback. The saving overloads all lead to the private Save, which
 * catches what the store throws.
 */
#pragma once

#include "game/persistence/filestore/QzFileIO.h"
#include "game/persistence/records/Record.h"

/// Loads and saves records. One that is missing or cannot be read is none; the second is logged, as is a failed save.
class ProtoIO {
public:
    template <class T>
    static std::optional<T> LoadFromFile(std::string_view filename, QzFileIO& fileIO = *QzFileIO::instance()) {
        std::optional<T> model;
        // Asked first, because Read removes copies that are refused; this way a missing record
        // stays silent and a damaged one is logged.
        const bool exists = fileIO.FileExists(filename);
        // The check itself does the decoding and leaves its result in model, so the returned bytes
        // are not needed. If the first copy is refused and the second accepted, model holds the
        // second.
        fileIO.Read(filename, [&](std::string_view bytes) { return (model = Decode<T>(bytes)).has_value(); });
        if (exists && !model) Warn("[ProtoIO] LoadFile: Error Message: {0}");
        return model;
    }
    template <class T> static std::optional<T> LoadFromFileLocal(std::string_view filename) {
        return LoadFromFile<T>(filename);
    }

    template <class T> static bool SaveToFile(std::string_view filename, QzFileIO& fileIO, const T& model) {
        return Save(filename, fileIO, Encode(model));
    }
    template <class T> static bool SaveToFile(std::string_view filename, const T& model) {
        return SaveToFile(filename, *QzFileIO::instance(), model);
    }
    template <class T> static bool SaveToFileCS(std::string_view filename, const T& model) {
        return SaveToFile(filename, model);
    }

    template <class T> static std::optional<T> LoadFromByteStream(std::string_view bytes) {
        std::optional<T> model = Decode<T>(bytes);
        if (!model) Warn("[ProtoIO] LoadFromByteStream: Error Message: {0}");
        return model;
    }
    template <class T> static std::optional<T> LoadFromBase64String(std::string_view text) {
        const std::optional<std::string> bytes = FromBase64(text);
        std::optional<T> model = bytes ? Decode<T>(*bytes) : std::nullopt;
        // Text that is not Base64 gives none without this warning.
        if (bytes && !model) Warn("[ProtoIO] LoadFromBase64String: Error Message: {0}");
        return model;
    }

    template <class T> static std::string SerializeModel(const T& model) { return Encode(model); }
    /// A copy that shares no part with the record.
    template <class T> static T Clone(const T& model) { return Decode<T>(Encode(model)).value(); }

private:
    static bool Save(std::string_view filename, QzFileIO& fileIO, const std::string& bytes);
    static std::optional<std::string> FromBase64(std::string_view text);
    static void Warn(const char* line, const char* error = "these bytes are no such record");
};
