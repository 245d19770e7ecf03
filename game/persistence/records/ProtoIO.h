#pragma once
#include "engine/core/Log.h"
#include "game/persistence/filestore/QzFileIO.h"
#include "game/persistence/records/Record.h"

/// Loads and saves the records of ProtoModels. A record that is missing or cannot be read is none; the second is
/// logged.
class ProtoIO {
public:
    template <class T> static std::optional<T> LoadFromFileLocal(std::string_view filename) {
        std::optional<T> model;
        QzFileIO::instance()->Read(filename,
                                   [&](std::string_view bytes) { return (model = Decode<T>(bytes)).has_value(); });
        return model;
    }

    template <class T> static void SaveToFileCS(std::string_view filename, const T& model) {
        QzFileIO::instance()->Write(filename, Encode(model));
    }

    template <class T> static std::optional<T> LoadFromByteStream(std::string_view bytes) {
        std::optional<T> model = Decode<T>(bytes);
        if (!model) engine::Log::Warning("[ProtoIO] LoadFromByteStream: Error Message: these bytes are no such record");
        return model;
    }

    template <class T> static std::string SerializeModel(const T& model) { return Encode(model); }
};
