#include "game/persistence/profile/QzUID.h"

#include "engine/storage/Cipher.h"
#include "game/persistence/filestore/QzFileIO.h"

namespace {

constexpr std::string_view kFile = "qzuid.txt", kPrivateFile = "qzuid_private.txt";

std::string NewId(std::string_view file) {
    const std::string id = NewGuid();
    QzFileIO::instance()->WriteText(file, id);
    return id;
}

std::string KnownOrNew(std::string_view file) {
    const auto known = QzFileIO::instance()->ReadText(file);
    return known && !known->empty() ? *known : NewId(file);
}

}  // namespace

std::string NewGuid() {
    std::string bytes = engine::RandomBytes(16);
    bytes[6] = static_cast<char>((bytes[6] & 0x0F) | 0x40);  // says that it is random
    bytes[8] = static_cast<char>((bytes[8] & 0x3F) | 0x80);
    std::string text;
    for (size_t i = 0; i < bytes.size(); ++i) {
        if (i == 4 || i == 6 || i == 8 || i == 10) text += '-';
        text += fmt::format("{:02x}", static_cast<uint8_t>(bytes[i]));
    }
    return text;
}

std::string QzUID::InstallId() { return KnownOrNew(kFile); }
std::string QzUIDPrivate::InstallId() { return KnownOrNew(kPrivateFile); }
void QzUIDPrivate::Reset() { NewId(kPrivateFile); }
