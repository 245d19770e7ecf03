#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/Label.h"

class ScreenMessagePanel;

/// A line of text that its animation brings in and takes away.
class ScreenMessage : public engine::Component {
    FIELDS(ScreenMessage, engine::Component, animator, text, OnAnimationEnd)

    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Label> text;

    void Init(ScreenMessagePanel* owner, const std::string& words);
    void Play() { animator->Trigger("Play"); }
    void OnAnimationEnd();  // the clip calls it

private:
    ScreenMessagePanel* panel = nullptr;  // on an object above this one
};

/// Shows one line of text for a moment; the kit has it as `ScreenMessagePanel`.
class ScreenMessagePanel : public engine::Component {
    FIELDS(ScreenMessagePanel, engine::Component, message, Play)

    engine::Ref<ScreenMessage> message;

    void Play(const std::string& text);
    void OnAnimationEnd() { SetActive(false); }
};
