#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/framework/language/LanguageText.h"

/// One side of a story's screen: somebody who comes in from the edge, and their bubble.
class Speaker : public engine::Component {
    FIELDS(Speaker, engine::Component, characterContainer, characterImage, lids, textBubbleContainer, textBubbleLabel,
           textBubbleNameLabel, languageText, moreTextIcon, enterState)
public:
    static engine::Ref<engine::Sprite> PictureOf(std::string_view who, std::string_view mood = "smile");

    engine::Ref<engine::Animator> characterContainer;
    engine::Ref<engine::Image> characterImage, lids;
    engine::Ref<engine::Object> textBubbleContainer;
    engine::Ref<engine::Label> textBubbleLabel, textBubbleNameLabel;
    engine::Ref<LanguageText> languageText;    // beside the first of them
    engine::Ref<engine::Object> moreTextIcon;  // a tap goes on
    std::string enterState;                    // of the container

    /// A person of the art, with the face for a line.
    void Become(const std::string& who, const std::string& mood);
    /// Shows so many letters of a text; the others keep their places.
    void Type(const std::string& text, int letters);
    static int CountLetters(const std::string& text);
    /// At so many units a second.
    void ToScale(float target, float speed);
    void HideText();
};
