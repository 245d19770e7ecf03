// Unused, as the header says.
#include "game/garage/story/TextDialog.h"

#include "game/garage/model/Through.h"
#include "game/shared/format/QzFormat.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(TextDialog)

using namespace engine;
using QzMatch3::NavigationManager;

void TextDialog::ShowOk(const MessageArguments& messageArguments, std::function<void()> onOk) {
    textLabel->SetKey(messageArguments.message);
    onComplete = std::move(onOk);
    time = 0;
    NavigationManager::instance()->Push(Ref<Component>(this), true);
    QzUtil::SetActive(progressContainer, messageArguments.showProgress);
    animation = messageArguments.showProgress ? ShowProgress(messageArguments.fromProgress, messageArguments.toProgress)
                                              : Routine();
    animation.Step();
    QzSoundSystem::Play(SFXType::FlyIn);
}

Routine TextDialog::ShowProgress(float from, float to) {
    const auto show = [&](float part) {
        progressBar->Set(glm::mix(from, to, part));
        progressTextLabel->text = QzFormat::FormatPercent(glm::mix(from, to, part)) + "%";
    };
    show(0);
    co_await Seconds(introDuration);
    co_await Through(progressBarDuration, show);
}

void TextDialog::Update() {
    time += Time::Delta();
    animation.Step();
}

void TextDialog::ButtonCallback_OnClick() {
    if (time <= introDuration) return;
    QzSoundSystem::Play(SFXType::ButtonPress);
    NavigationManager::instance()->Pop(true);
    QzUtil::Call(std::exchange(onComplete, {}));
}
