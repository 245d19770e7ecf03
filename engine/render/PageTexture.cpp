#include "engine/render/PageTexture.h"

#include <SDL_image.h>

#include "engine/core/Application.h"
#include "engine/render/Gl.h"
#include "engine/storage/AssetPackage.h"

namespace engine {
namespace {
/// Empty when the bundle holds no picture in our pages' format.
Bitmap Unpack(const std::filesystem::path& bundle) {
    const std::string png = FileOffsetDecryption::Load(bundle).value_or("");
    const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
        png.empty() ? nullptr : IMG_Load_RW(SDL_RWFromConstMem(png.data(), int(png.size())), 1), SDL_FreeSurface);
    if (!surface || surface->format->format != SDL_PIXELFORMAT_RGBA32) return {};
    Bitmap image(surface->w, surface->h);
    for (int y = 0; y < image.height; ++y)
        std::memcpy(image.At(0, y), static_cast<const char*>(surface->pixels) + y * surface->pitch,
                    size_t(image.width) * 4);
    return image;
}
}  // namespace

PageTexture::PageTexture(const std::filesystem::path& file, std::string location, glm::ivec2 size)
    : file_(file), location_(std::move(location)) {
    width = size.x;
    height = size.y;
    bundle_ =
        file.parent_path() / "bundles" / AssetPackage::Of(location_).name / (file.filename().string() + ".bundle");
    Await();
}

void PageTexture::Await() const {
    coming = std::make_shared<BitmapToCome>([file = file_, bundle = bundle_] {
        Bitmap bitmap = Unpack(bundle);
        if (bitmap.Empty()) bitmap = Bitmap::Load(file);
        bitmap.MultiplyAlpha();
        return bitmap;
    });
}

unsigned PageTexture::Handle() const {
    if (!gl::context || !Application::IsRunning()) return Texture::Handle();
    drawnAt_ = Time::Frame();
    if (coming)
        AssetPackage::Of(location_).Loaded(location_, [page = std::weak_ptr(self_)](bool forced) {
            return page.expired() || (*page.lock())->Drop(forced);
        });
    return Texture::Handle();
}

bool PageTexture::Drop(bool forced) const {
    if (!forced && Time::Frame() - drawnAt_ <= 2) return false;
    if (name && context == gl::context) glDeleteTextures(1, &name);
    name = context = 0;
    Await();
    return true;
}

}  // namespace engine
