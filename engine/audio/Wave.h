#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace engine {

/// A recorded sound: 16-bit samples, mono or stereo. They stay in their file and are paged in as they are heard, so
/// opening one costs next to nothing, however long it is.
class Wave {
public:
    /// Throws std::runtime_error, saying what is wrong with the file.
    static std::shared_ptr<const Wave> Open(const std::string& file);
    ~Wave();
    Wave(const Wave&) = delete;
    Wave& operator=(const Wave&) = delete;

    int Rate() const { return rate_; }
    int Channels() const { return channels_; }
    size_t Frames() const { return samples_.size() / size_t(channels_); }
    float Length() const { return float(Frames()) / float(rate_); }  // in seconds
    std::span<const int16_t> Samples() const { return samples_; }    // left, right, left, right ... when stereo

private:
    Wave(void* bytes, size_t size) : bytes_(bytes), size_(size) {}

    void* bytes_;
    size_t size_;
    int rate_ = 0, channels_ = 0;
    std::span<const int16_t> samples_;
};

}  // namespace engine
