#include "engine/render/FontAsset.h"

#include "engine/render/Graphics.h"

namespace engine {

Ref<FontAsset> FontAsset::Load(std::string_view path) {
    FontLibrary& fonts = Graphics::Current().fonts;
    const std::string file = Assets::FindFile(path);
    if (file.empty() || !fonts.Load(path, file)) return nullptr;
    const Ref<FontAsset> made = Make<FontAsset>();
    made->font = fonts.Find(path);
    return made;
}

}  // namespace engine
