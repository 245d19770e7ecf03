// No picture of the game has text in it.
#include "game/framework/language/LanguageImage.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/language/LocalizationManager.h"

using namespace engine;

REGISTER(LanguageImage)

void LanguageImage::Begin() {
    // The event tells only of later changes, so the present picture is set by hand right after.
    GameModule::Localization->AddImageUpdateListener({this, &LanguageImage::SetImage});
    SetImage();
}

void LanguageImage::SetImage() {
    // Without a picture for the key the image keeps the one it has.
    if (const Ref<Sprite> sprite = GameModule::Localization->GetSprite(Key)) Get<Image>()->sprite = sprite;
}
