#include "game/framework/language/LanguageImage.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/language/LocalizationManager.h"

using namespace engine;

REGISTER(LanguageImage)

void LanguageImage::Begin() {
    GameModule::Localization->LanguageChanged.Add(this, &LanguageImage::SetImage);
    SetImage();
}

void LanguageImage::SetImage() {
    const std::string path = GameModule::Localization->GetImagePath(Key);
    if (!path.empty()) Get<Image>()->sprite = Assets::Get<Sprite>(path);
}
