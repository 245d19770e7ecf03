// Unused: players are asked by panels (GameModule::UI).
#include "game/tools/screens/MessageDialog.h"

#include "game/shared/sound/QzSoundSystem.h"

REGISTER(AnswerDialog)
REGISTER(Dialog)
REGISTER(MessageDialog)
REGISTER(TermsOfServiceDialog)

using QzMatch3::NavigationManager;
using std::string;

// A layout may lack a label; its text is then dropped. The text is handed over as a key.
void AnswerDialog::SetLabel(const engine::Ref<engine::Label>& label, const string& text) {
    if (label) label->SetKey(text);
}

// Prepares the dialog without opening it. The new completion replaces the former one, so an
// earlier asker does not hear this answer.
void AnswerDialog::InitYesNo(const string& text, const string& yes, const string& no, OnComplete completion) {
    ShowOnly(yesNoStyle);
    SetLabel(textLabel, text);
    SetLabel(yesLabel, yes);
    SetLabel(noLabel, no);
    onComplete = std::move(completion);
}

// Same path as InitYesNo, but with the style and the label for a single button.
void AnswerDialog::InitOk(const string& text, const string& ok, OnComplete completion) {
    ShowOnly(okStyle);
    SetLabel(textLabel, text);
    SetLabel(okLabel, ok);
    onComplete = std::move(completion);
}

void AnswerDialog::Finish(bool answer) {
    // Calls a copy, because the listener may show the dialog again and so replace onComplete while
    // it runs. With a listener the dialog stays open until that closes it; without one it closes
    // itself.
    if (const OnComplete tell = onComplete)
        tell(answer);
    else
        Close();
}

engine::Ref<Dialog> Dialog::instance() { return NavigationManager::instance()->GetObject<Dialog>(); }

void Dialog::Show(const string& text, const string& yes, const string& no, OnComplete completion) {
    // Filled before it is pushed, so it does not open with the last question's text.
    InitYesNo(text, yes, no, std::move(completion));
    Push(true);
}

// Chosen by the number of strings: two make a single button, three a yes and a no.
void Dialog::Show(const string& text, const string& ok, OnComplete completion) {
    InitOk(text, ok, std::move(completion));
    Push(true);
}

engine::Ref<MessageDialog> MessageDialog::instance() {
    return NavigationManager::instance()->GetObject<MessageDialog>();
}

void MessageDialog::ShowYesNo(const string& header, const string& text, const string& yes, const string& no,
                              OnComplete completion) {
    // The heading is set here because the shared Init methods know only the text and the buttons.
    SetLabel(headerLabel, header);
    InitYesNo(text, yes, no, std::move(completion));
    ShowOnNav();
}

void MessageDialog::ShowOk(const string& header, const string& text, const string& ok, OnComplete completion) {
    SetLabel(headerLabel, header);
    InitOk(text, ok, std::move(completion));
    ShowOnNav();
}

void TermsOfServiceDialog::Show(std::function<void(bool)> completion) {
    onComplete = std::move(completion);
    Push(true);
    QzSoundSystem::Play(SFXType::FlyIn);
}

void TermsOfServiceDialog::ButtonCallback_OnOK() {
    // Also a copy, for the same reason as in Finish. Without a completion the press only makes its
    // sound, and the dialog stays open.
    if (const auto tell = onComplete) tell(true);
    QzSoundSystem::Play(SFXType::ButtonPress);
}

void TermsOfServiceDialog::ButtonCallback_OnCancel() {
    if (const auto tell = onComplete) tell(false);
    QzSoundSystem::Play(SFXType::CancelPress);
}
