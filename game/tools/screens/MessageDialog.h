#pragma once
#include "engine/ui/Label.h"
#include "game/tools/screens/ShellScreen.h"

/// Says something, or asks for a yes or a no; with other words around it, for consent to the terms of service.
class MessageDialog : public ShellScreen {
    FIELDS(MessageDialog, ShellScreen, headerLabel, textLabel, yesLabel, noLabel, no, Answer)
public:
    using OnComplete = std::function<void(bool)>;

    engine::Ref<engine::Label> headerLabel, textLabel, yesLabel, noLabel;
    engine::Ref<engine::Object> no;  // the button

    static engine::Ref<MessageDialog> instance();

    void ShowYesNo(std::string header, std::string text, std::string yes, std::string no, OnComplete onComplete = {});
    void ShowOk(std::string header, std::string text, std::string ok, OnComplete onComplete = {}) {
        ShowYesNo(header, text, ok, {}, std::move(onComplete));
    }
    /// As its layout says it.
    void Show(OnComplete onComplete);

    /// Whoever wants to hear the answer closes the dialog too.
    void Answer(bool yes);

private:
    OnComplete onComplete_;
};
