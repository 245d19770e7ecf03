/*
 * Passes bytes to the store and turns a thrown std::exception into a logged warning and false;
 * true says only that the store took the bytes, as the file may be written later.
 */
#include "game/persistence/records/ProtoIO.h"

#include "engine/core/Log.h"
#include "engine/storage/Encoding.h"

bool ProtoIO::Save(std::string_view filename, QzFileIO& fileIO, const std::string& bytes) {
    try {
        fileIO.Write(filename, bytes);
        return true;
    } catch (const std::exception& error) {
        Warn("[ProtoIO] SaveFile: Error Message: {0}", error.what());
        return false;
    }
}

std::optional<std::string> ProtoIO::FromBase64(std::string_view text) { return engine::FromBase64(text); }

void ProtoIO::Warn(const char* line, const char* error) { engine::Log::Warning(fmt::runtime(line), error); }
