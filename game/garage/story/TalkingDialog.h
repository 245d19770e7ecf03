#pragma once
#include "game/garage/story/Speaker.h"

/// The owner of the present car has something to say.
class TalkingDialog : public engine::Component {
    FIELDS(TalkingDialog, engine::Component, character)
public:
    engine::Ref<Speaker> character;

    /// Ends when the last line was tapped away.
    engine::Routine DoShow(std::vector<std::string> thingsToSay);
    /// Stays while the player works on the car.
    void ShowSingleLine(std::string toSay);
    void Hide() { SetActive(false); }
};
