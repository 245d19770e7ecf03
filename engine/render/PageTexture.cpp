/*
 * Decodes a page's picture when needed and lets its package drop it again. Await sets up a
 * decoding to come, Handle registers the page with the package while one is pending, and Drop
 * deletes the texture and calls Await again, so the cycle can repeat.
 */
#include "engine/render/PageTexture.h"

#include <future>

#include "engine/core/Application.h"
#include "engine/render/DecodeBitmap.h"
#include "engine/render/Gl.h"
#include "engine/storage/AssetPackage.h"

namespace engine {

namespace {
constexpr int longestSide = 4096;
}

PageTexture::PageTexture(const std::filesystem::path& file, std::string location, glm::ivec2 size)
    : file_(file), location_(std::move(location)) {
    width = size.x;
    height = size.y;
    bundle_ =
        file.parent_path() / "bundles" / AssetPackage::Of(location_).name / (file.filename().string() + ".bundle");
    // Await copies both paths, so it has to follow the setting of bundle_.
    Await();
}

void PageTexture::Await() const {
    // Captures copies of the paths instead of `this`, so decoding on another thread does not touch
    // the page.
    coming = std::make_shared<BitmapToCome>([file = file_, bundle = bundle_] {
        Bitmap bitmap = DecodeBitmap(FileOffsetDecryption::Load(bundle).value_or(""), longestSide);
        if (bitmap.Empty()) bitmap = Bitmap::Load(file);
        bitmap.MultiplyAlpha();
        return bitmap;
    });
}

std::shared_ptr<void> PageTexture::Hold() const { return AssetPackage::Of(location_).Hold(location_); }

void PageTexture::DecodeTogether(std::span<const Texture* const> textures) {
    // Futures from std::async wait in their destructors, so this returns once all the helpers are
    // done.
    std::vector<std::future<void>> helpers;
    for (const Texture* texture : textures)
        if (const auto* page = dynamic_cast<const PageTexture*>(texture); page && page->coming)
            helpers.push_back(std::async(std::launch::async, &BitmapToCome::Prepare, page->coming));
}

unsigned PageTexture::Handle() const {
    if (!gl::context || !Application::IsRunning()) return Texture::Handle();
    drawnAt_ = Time::Frame();
    if (coming)
        AssetPackage::Of(location_).Loaded(location_, [page = std::weak_ptr(self_)](bool forced) {
            // self_ goes with the page; an expired pointer therefore answers true without touching
            // it.
            return page.expired() || (*page.lock())->Drop(forced);
        });
    return Texture::Handle();
}

bool PageTexture::Drop(bool forced) const {
    // Drawn in frame 10, a page stays through frame 12 unless forced.
    if (!forced && Time::Frame() - drawnAt_ <= 2) return false;
    if (name && context == gl::context) glDeleteTextures(1, &name);
    name = context = 0;
    Await();
    return true;
}

}  // namespace engine
