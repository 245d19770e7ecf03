#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/core/Assets.h"
#include "engine/math/Math.h"

namespace engine {

/// Pixels in memory: RGBA bytes or, for glyphs, one byte each; the top row first.
struct Bitmap {
    int width = 0, height = 0, channels = 4;
    std::vector<uint8_t> pixels;

    Bitmap() = default;
    Bitmap(int width, int height, int channels = 4)
        : width(width), height(height), channels(channels), pixels(size_t(width) * height * channels) {}

    bool Empty() const { return pixels.empty(); }
    uint8_t* At(int x, int y) { return &pixels[(size_t(y) * width + x) * channels]; }
    const uint8_t* At(int x, int y) const { return &pixels[(size_t(y) * width + x) * channels]; }
    void MultiplyAlpha();

    /// Both report a failure in the log; Load then returns an empty image.
    static Bitmap Load(const std::filesystem::path& file);
    bool SavePng(const std::filesystem::path& file) const;
};

/// Pixels that are made once, by whoever needs them first: the one who draws, or a thread that works ahead.
class BitmapToCome {
public:
    explicit BitmapToCome(std::function<Bitmap()> make) : make(std::move(make)) {}
    void Prepare() {
        std::call_once(once, [&] { made = make(); });
    }
    Bitmap Take() {
        Prepare();
        return std::move(made);
    }

private:
    std::function<Bitmap()> make;
    std::once_flag once;
    Bitmap made;
};

/// A picture for the graphics processor. It exists without one too: pixels wait here until the texture is first drawn.
/// Colours are multiplied by their alpha. Row 0 is the top, so v runs downwards; in a RenderTexture it runs upwards.
class Texture {
public:
    Texture() = default;
    explicit Texture(Bitmap image);
    Texture(std::shared_ptr<BitmapToCome> image, int width, int height);
    virtual ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int Width() const { return width; }
    int Height() const { return height; }
    bool repeat = false;   ///< tile outside 0..1 instead of holding the edge
    bool letters = false;  ///< holds distances to the edges of letters, not colours
    int mipmaps = 0;       ///< how many smaller copies to keep, for what is shown much smaller than it is

    /// New pixels for the whole picture.
    void Set(Bitmap image);
    /// Pixels of a part; kept until drawn, so it may be called any number of times a frame.
    void SetPart(int x, int y, Bitmap image);

    /// For the renderer: uploads what is waiting and returns the GL name, 0 without a graphics processor.
    virtual unsigned Handle() const;
    /// None of its pixels has been sent yet.
    bool IsWaiting() const;

    /// Another number after every change of its pixels, and never that of another texture.
    uint64_t Revision() const { return revision; }
    void Changed() const { revision = ++newest; }

protected:
    struct Part {
        int x, y;
        Bitmap image;
    };
    inline static uint64_t newest = 0;
    mutable uint64_t revision = ++newest;
    int width = 0, height = 0;
    mutable std::shared_ptr<BitmapToCome> coming;
    mutable std::vector<Part> parts;
    mutable unsigned name = 0, context = 0;
};

/// A picture below data/ that is no sprite, for materials: "models/Garage.jpg". It repeats.
struct TextureFile : Asset {
    Texture texture;
    static Ref<TextureFile> Load(std::string_view path);
};

/// A picture that cameras draw into.
class RenderTexture : public Texture {
public:
    RenderTexture(int width, int height);
    ~RenderTexture() override;

    void Resize(int width, int height);
    unsigned Handle() const override;
    /// The frame buffer's GL name.
    virtual unsigned Target() const;
    /// The same, with a buffer for depth and masks, which scenes need.
    virtual unsigned DeepTarget() const;
    Bitmap Read() const;

private:
    void Release() const;
    mutable unsigned target = 0, depth = 0;
};

}  // namespace engine
