#pragma once
#include "engine/core/Routine.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

/// Somebody at the edge of the screen who talks: a person who comes in, and a bubble in which the words are typed.
class Speaker : public engine::Component {
    FIELDS(Speaker, engine::Component, portrait, picture, lids, bubble, nameLabel, words, moreText, clickContainer,
           textShowSpeed, side, Tap)
public:
    struct Line {
        std::string who;  // a person of the art
        std::string mood = "smile";
        std::string text;  // a key, or the words themselves
    };
    static engine::Ref<engine::Sprite> PictureOf(std::string_view who, std::string_view mood = "smile");

    engine::Ref<engine::CanvasGroup> portrait;
    engine::Ref<engine::Image> picture, lids;
    engine::Ref<engine::Object> bubble;
    engine::Ref<engine::Label> nameLabel, words;
    engine::Ref<engine::Object> moreText;        // a tap goes on
    engine::Ref<engine::Object> clickContainer;  // takes taps while somebody waits for them
    float textShowSpeed = 32;                    // letters a second
    float side = -1;                             // where they come from: -1 is the left edge, 1 the right one

    /// Comes in if needed and speaks. A tap shows the rest of the words, another one ends it.
    engine::Routine Say(Line line);
    /// Speaks and leaves the screen to the player.
    void ShowLine(const Line& line);
    /// Somebody else speaks now.
    void Listen();
    engine::Routine Leave();
    /// Gone at once.
    void Hide();
    void Tap() { tapped_ = true; }

    const std::string& Who() const { return who_; }

private:
    void Appear(const Line& line);
    void Stand(float scale, float light);

    std::string who_;
    bool tapped_ = false;
};
