#include "game/persistence/tables/ByteBuf.h"

namespace cfg {

namespace {
/// How many bytes at the front are one character, or the beginning of one that is broken off; and which of the two.
std::pair<size_t, bool> FirstCharacter(std::string_view text) {
    const auto first = uint8_t(text[0]);
    if (first < 0x80) return {1, true};
    if (first < 0xC2 || first > 0xF4) return {1, false};
    const size_t length = first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
    // The second byte rules out overlong forms, surrogates and what lies beyond the last character.
    uint8_t low = first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
    uint8_t high = first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
    for (size_t i = 1; i < length; ++i) {
        if (i == text.size() || uint8_t(text[i]) < low || uint8_t(text[i]) > high) return {i, false};
        low = 0x80;
        high = 0xBF;
    }
    return {length, true};
}

std::string ValidText(std::string_view bytes) {
    std::string text;
    text.reserve(bytes.size());
    while (!bytes.empty()) {
        const auto [length, isWhole] = FirstCharacter(bytes);
        text += isWhole ? bytes.substr(0, length) : "\uFFFD";
        bytes.remove_prefix(length);
    }
    return text;
}
}  // namespace

const unsigned char* ByteBuf::Take(size_t count) {
    if (count > bytes_.size() - position_) throw SerializationError("The table ends too early.");
    const auto* taken = reinterpret_cast<const unsigned char*>(bytes_.data()) + position_;
    position_ += count;
    return taken;
}

int32_t ByteBuf::ReadInt() {
    // The ones at the front of the first byte tell how many more there are; the rest of it is the highest part.
    const uint32_t first = *Take(1);
    const int more = first < 0x80 ? 0 : first < 0xC0 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
    uint32_t value = more == 4 ? 0 : first & (0x7Fu >> more);
    for (const unsigned char *byte = Take(more), *end = byte + more; byte < end; ++byte) value = value << 8 | *byte;
    return static_cast<int32_t>(value);
}

float ByteBuf::ReadFloat() {
    float value;
    std::memcpy(&value, Take(sizeof value), sizeof value);
    return value;
}

std::string ByteBuf::ReadString() {
    const int32_t length = ReadInt();
    if (length < 1) return {};
    return ValidText({reinterpret_cast<const char*>(Take(static_cast<size_t>(length))), static_cast<size_t>(length)});
}

size_t ByteBuf::ReadCount() {
    const int32_t count = ReadInt();
    if (count < 0) throw SerializationError("A list has a negative length.");
    return std::min(static_cast<size_t>(count), bytes_.size() - position_);
}

}  // namespace cfg
