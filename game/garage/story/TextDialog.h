// Unused: players are spoken to by a TalkingDialog, and in stories.
#pragma once
#include "engine/core/Routine.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

/// A message that a tap confirms; a bar may show how far something has come.
class TextDialog : public engine::Component {
    FIELDS(TextDialog, engine::Component, textLabel, introDuration, progressContainer, progressBar, progressBarDuration,
           progressTextLabel, ButtonCallback_OnClick)
public:
    struct MessageArguments {
        std::string message;
        bool showProgress = false;
        float fromProgress = 0, toProgress = 0;
    };

    engine::Ref<engine::Label> textLabel, progressTextLabel;
    float introDuration = 0.5f;  // no tap counts, and the bar waits
    engine::Ref<engine::Object> progressContainer;
    engine::Ref<engine::Slider> progressBar;
    float progressBarDuration = 1;

    void ShowOk(const MessageArguments& messageArguments, std::function<void()> onOk);
    void ButtonCallback_OnClick();

    void Update() override;

private:
    engine::Routine ShowProgress(float from, float to);

    float time = 0;
    std::function<void()> onComplete;
    engine::Routine animation;
};
