/*
 * Keeps two random ids as text files, each loaded on first request, or created and saved if
 * nothing is stored. Resetting one replaces it in memory and in the store, and leaves the other
 * alone.
 */
#include "game/persistence/profile/QzUID.h"

#include "engine/core/Application.h"
#include "engine/storage/Cipher.h"
#include "game/persistence/filestore/QzFileIO.h"

namespace {

struct StoredId {
    std::string_view filePath;
    engine::PerRun<std::string> uid;

    const std::string& Get() {
        if (uid->empty()) uid = QzFileIO::instance()->ReadText(filePath).value_or("");
        if (uid->empty()) Reset();
        return *uid;
    }
    void Reset() {
        uid = QzUID::NewGuid();
        Save();
    }
    // Reset sets uid before it calls this, or Get could call Reset again without end.
    void Save() { QzFileIO::instance()->WriteText(filePath, Get()); }
};

StoredId lasting{"qzuid.txt"}, privateOne{"qzuid_private.txt"};
}  // namespace

std::string QzUID::NewGuid() {
    std::string bytes = engine::RandomBytes(16);
    // 0xAB becomes 0x4B, so the third group begins with 4.
    bytes[6] = static_cast<char>((bytes[6] & 0x0F) | 0x40);  // says that it is random
    // The top two bits become 10, so the fourth group begins with 8, 9, a or b; 0xFF becomes 0xBF.
    bytes[8] = static_cast<char>((bytes[8] & 0x3F) | 0x80);
    std::string text;
    for (size_t i = 0; i < bytes.size(); ++i) {
        if (i == 4 || i == 6 || i == 8 || i == 10) text += '-';
        text += fmt::format("{:02x}", static_cast<uint8_t>(bytes[i]));
    }
    return text;
}

std::string QzUID::InstallId() { return lasting.Get(); }
void QzUID::Save() { lasting.Save(); }

std::string QzUIDPrivate::InstallId() { return privateOne.Get(); }
void QzUIDPrivate::Save() { privateOne.Save(); }
void QzUIDPrivate::Reset() { privateOne.Reset(); }
