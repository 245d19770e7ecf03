/*
 * Turns a player's record into encrypted bytes in a file and back. Saving writes the object graph,
 * encrypts it and passes it to QzFileIO; reading decrypts and parses each copy that QzFileIO hands
 * to the callback. Both use the key last given to InitDesEnc, so a file can be read only under the
 * key that wrote it.
 */
#include "game/Match3Core/ui/record/FileIOHelper.h"

#include "engine/storage/Cipher.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/ui/record/ObjectGraph.h"
#include "game/persistence/filestore/QzFileIO.h"

namespace Match3Core {

DesEncryption::DesEncryption(std::string_view passPhrase)
    : key_(passPhrase.substr(0, 24)), iv_(passPhrase.substr(0, 8)) {
    // Short phrases are filled up with the digit character, not with zero bytes: "abc" gets 21 of
    // them here and 5 in iv_.
    key_.resize(24, '0');
    iv_.resize(8, '0');
}

std::string DesEncryption::Encrypt(std::string_view bytes) const {
    return engine::tripledes::Encrypt(bytes, key_, iv_);
}

std::optional<std::string> DesEncryption::Decrypt(std::string_view bytes) const {
    return engine::tripledes::Decrypt(bytes, key_, iv_);
}

FileIOHelper& FileIOHelper::Instance() { return *engine::Single<FileIOHelper>(); }

void FileIOHelper::SaveFile(std::string_view filePath, const UserData& userData) const {
    DebugUtils::Log(DebugType::IO, "Save encrypted user data to file: {0}", filePath);
    const std::string bytes = desEncrypt.Encrypt(ObjectGraph::Write(userData));
    QzFileIO::instance()->Write(filePath, bytes);
    DebugUtils::Log(DebugType::IO, "Save complete size: {0}", bytes.size());
}

std::optional<UserData> FileIOHelper::ReadFile(std::string_view filePath) const {
    std::optional<UserData> record;
    QzFileIO::instance()->Read(filePath, [&](std::string_view bytes) {
        const auto graph = desEncrypt.Decrypt(bytes);
        record = graph ? ObjectGraph::Read(*graph) : std::nullopt;
        // False refuses this copy, be it undecipherable or damaged.
        return bool(record);
    });
    return record;
}

}  // namespace Match3Core
