#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>

namespace cfg {

struct SerializationError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The bytes of a table file, read from front to back. Reading past the end throws.
class ByteBuf {
public:
    explicit ByteBuf(std::string bytes) : bytes_(std::move(bytes)) {}

    int32_t ReadInt();
    float ReadFloat();
    std::string ReadString();
    /// How many entries follow: never more than there are bytes left, whatever a damaged file says.
    size_t ReadCount();

private:
    const unsigned char* Take(size_t count);

    std::string bytes_;
    size_t position_ = 0;
};

}  // namespace cfg
