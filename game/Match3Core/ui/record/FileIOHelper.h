#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "game/Match3Core/ui/record/UserData.h"

namespace Match3Core {

/// The cipher of the record's file.
struct DesEncryption {
    explicit DesEncryption(std::string_view passPhrase);
    std::string Encrypt(std::string_view bytes) const;
    std::optional<std::string> Decrypt(std::string_view bytes) const;

private:
    std::string key_, iv_;
};

/// Writes and reads a player's record as an encrypted object graph.
class FileIOHelper {
public:
    static FileIOHelper& Instance();

    void InitDesEnc(std::string_view key) { desEncrypt = DesEncryption(key); }
    void SaveFile(std::string_view filePath, const UserData& userData) const;
    /// The first good copy wins and bad ones are set aside; none when there is no good one.
    std::optional<UserData> ReadFile(std::string_view filePath) const;

private:
    DesEncryption desEncrypt{""};
};

}  // namespace Match3Core
