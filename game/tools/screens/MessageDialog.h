// Unused: players are asked by panels (GameModule::UI). Only testers open these, from their own panel.
#pragma once
#include "engine/ui/Label.h"
#include "game/tools/screens/ShellScreen.h"

/// Says something, or asks for a yes or a no. Whoever wants to hear the answer closes it too.
class AnswerDialog : public ShellScreen {
    FIELDS(AnswerDialog, ShellScreen, textLabel, okLabel, yesLabel, noLabel, okStyle, yesNoStyle)
public:
    using OnComplete = std::function<void(bool)>;

    // Any of them may be unset, since SetLabel passes over empty references.
    engine::Ref<engine::Label> textLabel, okLabel, yesLabel, noLabel;
    // One look for a single button, one for two; each Init method picks its own through ShowOnly.
    VisualStyleSet okStyle, yesNoStyle;

    // Must be followed by a push, which the derived classes do in their Show methods.
    void InitYesNo(const std::string& text, const std::string& yes, const std::string& no, OnComplete completion);
    void InitOk(const std::string& text, const std::string& ok, OnComplete completion);

protected:
    static void SetLabel(const engine::Ref<engine::Label>& label, const std::string& text);
    // The one way out for every button of the derived classes: it tells the listener or, if there
    // is none, closes the dialog.
    void Finish(bool answer);

private:
    // An answer does not clear it; it stays until the next Init call replaces it.
    OnComplete onComplete;
};

/// Without a heading.
class Dialog : public AnswerDialog {
    FIELDS(Dialog, AnswerDialog, ButtonCallback_OnYes, ButtonCallback_OnNo)
public:
    static engine::Ref<Dialog> instance();

    // The completion has to be named here; pass an empty one to let either button just close the
    // dialog.
    void Show(const std::string& text, const std::string& yes, const std::string& no, OnComplete completion);
    void Show(const std::string& text, const std::string& ok, OnComplete completion);

    void ButtonCallback_OnYes() { Finish(true); }
    void ButtonCallback_OnNo() { Finish(false); }
};

/// With a heading.
class MessageDialog : public AnswerDialog {
    FIELDS(MessageDialog, AnswerDialog, headerLabel, Callback_OnOk, Callback_OnYes, Callback_OnNo)
public:
    engine::Ref<engine::Label> headerLabel;

    static engine::Ref<MessageDialog> instance();

    // Without a completion, both buttons merely close the dialog.
    void ShowYesNo(const std::string& header, const std::string& text, const std::string& yes, const std::string& no,
                   OnComplete completion = {});
    void ShowOk(const std::string& header, const std::string& text, const std::string& ok, OnComplete completion = {});
    // Opens it with whatever was set last; ShowYesNo and ShowOk set the texts and then end here.
    void ShowOnNav() { Push(true); }

    // To the listener, OK is the same answer as yes.
    void Callback_OnOk() { Finish(true); }
    void Callback_OnYes() { Finish(true); }
    void Callback_OnNo() { Finish(false); }
};

/// Asks for consent. Whoever asked closes it.
class TermsOfServiceDialog : public ShellScreen {
    FIELDS(TermsOfServiceDialog, ShellScreen, ButtonCallback_OnOK, ButtonCallback_OnCancel,
           ButtonCallback_OnTermsOfService, ButtonCallback_OnPrivacyPolicy)
public:
    // The completion hears true for OK and false for cancel, and has to close the dialog in both
    // cases.
    void Show(std::function<void(bool)> completion);

    void ButtonCallback_OnOK();
    void ButtonCallback_OnCancel();
    // Opening the terms or the privacy policy is no answer: the completion is not told and the
    // question stays.
    void ButtonCallback_OnTermsOfService() { OpenTermsOfUse(); }
    void ButtonCallback_OnPrivacyPolicy() { OpenPrivacyPolicy(); }

private:
    // Kept apart from AnswerDialog's, as this class does not derive from it and has no Finish that
    // closes the dialog when it is empty.
    std::function<void(bool)> onComplete;
};
