// No picture of the game has text in it; labels translate themselves, by their text.
#pragma once
#include "engine/ui/Image.h"

/// Beside an image whose picture has text in it: shows the one of the player's language.
class LanguageImage : public engine::Component {
    FIELDS(LanguageImage, engine::Component, Key)
    std::string Key;
    void Begin() override;
    void SetImage();
};
