#include "game/persistence/tables/ByteBuf.h"

namespace cfg {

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
    return std::string(reinterpret_cast<const char*>(Take(static_cast<size_t>(length))), static_cast<size_t>(length));
}

size_t ByteBuf::ReadCount() {
    const int32_t count = ReadInt();
    if (count < 0) throw SerializationError("A list has a negative length.");
    return std::min(static_cast<size_t>(count), bytes_.size() - position_);
}

}  // namespace cfg
