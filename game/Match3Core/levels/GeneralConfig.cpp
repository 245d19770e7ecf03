#include "game/Match3Core/levels/GeneralConfig.h"

#include "engine/core/Application.h"
#include "engine/render/Graphics.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/PoolManager.h"

namespace Match3Core {

void GeneralConfig::Load() {
    GeneralConfig& config = *engine::Single<GeneralConfig>() = {};
    engine::SpriteLibrary& sprites = engine::Graphics::Current().sprites;
    config.ItemCollect = {{5, sprites.Find("match3/CreaterTipFly")}, {6, sprites.Find("match3/exit")}};
    for (int cube : {ElementType::IceCube_0, ElementType::IceCube_1})
        config.ElementFlags[cube] = fmt::format("effects/pieces/{}", engine::NameOf(ElementType(cube)));
    for (const auto& [name, code] : NamesOf(ElementType()).Members())
        if (const auto picture = BoardView::Picture(int(code))) config.ElementPictures[int(code)] = picture;
    config.ElementPictures[crackedIceCube] = BoardView::Picture(ElementType::IceCube_0);  // the thin one has cracks
    int praise = firstPraise;
    for (const char* color : {"green", "blue", "purple", "red"})
        config.CreaterTexturePictures[praise++] = sprites.Find(std::string("ui/praise_") + color);
    PoolManager::Ins();
}

GeneralConfig& GeneralConfig::Loaded() {
    if (engine::Single<GeneralConfig>()->ItemCollect.empty()) Load();
    return *engine::Single<GeneralConfig>();
}

engine::Ref<engine::Sprite> GeneralConfig::Picture(int code) {
    const auto& pictures = Loaded().ElementPictures;
    const auto found = pictures.find(code);
    return found == pictures.end() ? nullptr : found->second;
}

engine::Ref<engine::Sprite> GetHaveElementAndCellTool::GetComboPicture(int ComboLevel) {
    using enum GeneralConfig::UIType;
    constexpr GeneralConfig::UIType types[] = {ComboLevel1, ComboLevel2, ComboLevel3, ComboLevel4};
    if (ComboLevel < 1 || ComboLevel > int(std::size(types))) return nullptr;
    const auto& pictures = GeneralConfig::Loaded().UIPictures;
    const auto found = pictures.find(types[ComboLevel - 1]);
    return found == pictures.end() ? nullptr : found->second;
}

}  // namespace Match3Core
