#pragma once

#include <span>
#include <string>

#include "engine/render/Texture.h"

namespace engine {

/// A page of an atlas. It is decoded when it is drawn, and its package may drop it whenever it is not.
class PageTexture : public Texture {
public:
    /// `location` tells its package; the page comes from its bundle there, or else from the file itself.
    PageTexture(const std::filesystem::path& file, std::string location, glm::ivec2 size);

    /// While a copy of this lives, the page counts as in use though it is not drawn.
    std::shared_ptr<void> Hold() const;

    /// Decodes those of these that are pages and still wait for it, each on a thread of its own.
    static void DecodeTogether(std::span<const Texture* const> textures);
    /// For a thread that decodes ahead.
    const std::shared_ptr<BitmapToCome>& Coming() const { return coming; }
    unsigned Handle() const override;

private:
    bool Drop(bool forced) const;
    void Await() const;

    std::filesystem::path file_, bundle_;
    std::string location_;
    mutable int64_t drawnAt_ = 0;
    const std::shared_ptr<const PageTexture*> self_ =
        std::make_shared<const PageTexture*>(this);  // the package may outlive it
};

}  // namespace engine
