#include "game/tools/screens/MessageDialog.h"

REGISTER(MessageDialog)

using QzMatch3::NavigationManager;

engine::Ref<MessageDialog> MessageDialog::instance() {
    return NavigationManager::instance()->GetObject<MessageDialog>();
}

void MessageDialog::ShowYesNo(std::string header, std::string text, std::string yes, std::string no,
                              OnComplete onComplete) {
    headerLabel->SetKey(header);
    textLabel->SetKey(text);
    yesLabel->SetKey(yes);
    noLabel->SetKey(no);
    this->no->SetActive(!no.empty());
    Show(std::move(onComplete));
}

void MessageDialog::Show(OnComplete onComplete) {
    onComplete_ = std::move(onComplete);
    NavigationManager::instance()->Push(engine::Ref<engine::Component>(this), true);
}

void MessageDialog::Answer(bool yes) {
    if (const OnComplete tell = onComplete_)
        tell(yes);
    else
        Close();
}
