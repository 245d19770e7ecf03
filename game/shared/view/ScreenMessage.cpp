/*
 * Play switches the panel on, hands over the words and starts the animation, whose end switches
 * the panel off again.
 */
#include "game/shared/view/ScreenMessage.h"

REGISTER(ScreenMessage)
REGISTER(ScreenMessagePanel)

void ScreenMessage::Init(ScreenMessagePanel* owner, const std::string& words) {
    panel = owner;
    text->text = words;
}

void ScreenMessage::OnAnimationEnd() {
    if (panel) panel->OnAnimationEnd();
}

void ScreenMessagePanel::Play(const std::string& text) {
    SetActive(true);
    message->Init(this, text);
    message->Play();
}
