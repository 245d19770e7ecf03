/*
 * Maps a wave file into memory and walks its chunks to find the format and the samples. The
 * samples are a view into the mapping, which lives as long as the Wave does, so whoever reads them
 * must hold the shared pointer.
 */
#include "engine/audio/Wave.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <stdexcept>

namespace engine {
namespace {

template <class Number> Number Read(std::string_view from, size_t at) {
    Number value;
    // Copies because a number may stand at an unaligned place. The caller makes sure that the
    // bytes are there.
    std::memcpy(&value, from.data() + at, sizeof value);
    return value;
}

}  // namespace

std::shared_ptr<const Wave> Wave::Open(const std::string& file) {
    auto wrong = [&](const char* what) { return std::runtime_error(file + ": " + what); };

    const int handle = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (handle < 0) throw wrong("cannot be opened");
    struct stat facts{};
    fstat(handle, &facts);
    const size_t size = size_t(facts.st_size);
    void* bytes = size ? mmap(nullptr, size, PROT_READ, MAP_PRIVATE, handle, 0) : MAP_FAILED;
    // The mapping outlives the file handle.
    close(handle);
    if (bytes == MAP_FAILED) throw wrong("cannot be read");
    // From here on the Wave owns the mapping, so each later throw also unmaps it.
    const std::shared_ptr<Wave> wave(new Wave(bytes, size));

    // A wave file is a list of chunks, each with a four-letter name and its length.
    const std::string_view all(static_cast<const char*>(bytes), size);
    if (size < 12 || !all.starts_with("RIFF") || all.substr(8, 4) != "WAVE") throw wrong("not a wave file");
    for (size_t at = 12; at + 8 <= size;) {
        const std::string_view kind = all.substr(at, 4);
        const size_t length = Read<uint32_t>(all, at + 4);
        at += 8;
        // Written as a subtraction, which cannot wrap: the loop has made sure that the chunk's
        // head fits.
        if (length > size - at) throw wrong("ends too early");
        if (kind == "fmt " && length >= 16) {
            wave->channels_ = Read<uint16_t>(all, at + 2);
            wave->rate_ = Read<int32_t>(all, at + 4);
            const bool plain = Read<uint16_t>(all, at) == 1 && Read<uint16_t>(all, at + 14) == 16;
            if (!plain || wave->channels_ < 1 || wave->channels_ > 2 || wave->rate_ <= 0)
                throw wrong("only 16-bit mono and stereo sounds are known");
        } else if (kind == "data" && wave->channels_) {
            // Counts whole frames only: 10 bytes of stereo make 2 frames, and the last 2 bytes are
            // left out. The format must come first, for it tells the channels.
            const size_t frames = length / sizeof(int16_t) / size_t(wave->channels_);
            wave->samples_ = {reinterpret_cast<const int16_t*>(all.data() + at), frames * size_t(wave->channels_)};
        }
        // Chunks are padded to an even length: one of 5 bytes takes 6.
        at += length + length % 2;
    }
    if (wave->samples_.empty()) throw wrong("holds no sound");
    return wave;
}

Wave::~Wave() { munmap(bytes_, size_); }

}  // namespace engine
