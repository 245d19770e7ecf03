#include "game/framework/ui/LoadingPanel.h"

#include "game/framework/ui/MaskPanel.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(LoadingPanel)

namespace {

void Show(const Ref<Object>& object, bool active) {
    if (object) object->SetActive(active);
}

/// Whatever goes wrong behind the cover, the screen has to become free again.
void Run(const LoadingPanel::Action& action) {
    if (!action) return;
    try {
        action();
    } catch (const std::exception& error) {
        Log::Error("Behind the curtain: {}", error.what());
    }
}

}  // namespace

void LoadingPanel::PlaySwitchAnim(float interval, Action action, Action closeAction) {
    Start(Switch(interval, std::move(action), std::move(closeAction)));
}

void LoadingPanel::PlaySwitchAnimByFlag(float interval, Action action, Action closeAction) {
    flag = true;
    PlaySwitchAnim(interval, std::move(action), std::move(closeAction));
}

Routine LoadingPanel::Switch(float interval, Action action, Action closeAction) {
    const auto block = MaskPanel::Block();
    Show(parent, true);
    const float height = shutter ? shutter->Size().y : 0;
    if (shutter) {
        QzSoundSystem::Play(SFXType::LoadingIn);
        shutter->SetAnchoredPosition({0, height});
        co_await Tween::MoveAnchored(shutter, {0, 0}).Over(0.45f).Ease(Ease::OutBounce);
    }
    Run(action);
    co_await Seconds(interval);
    co_await Until([this] { return !flag; });
    if (shutter) {
        QzSoundSystem::Play(SFXType::LoadingOut);
        co_await Tween::MoveAnchored(shutter, {0, height}).Over(0.4f).Ease(Ease::InBack, 0.6f);
    }
    Run(closeAction);
    Show(parent, false);
}

void LoadingPanel::PlayTutorialLoading(float interval, Action action, Action closeAction) {
    Start(ShowTip(interval, std::move(action), std::move(closeAction)));
}

Routine LoadingPanel::ShowTip(float interval, Action action, Action closeAction) {
    for (const Ref<Object>& tip : randomTutorialList) Show(tip, false);
    Show(tutorialContainer, false);
    Show(tutorialLoading, true);
    Run(action);
    co_await Seconds(0.2f);
    if (!randomTutorialList.empty()) Show(Random::Effects().Pick(randomTutorialList), true);
    if (tutorialContainer) {
        tutorialContainer->SetLocalScale(0);
        tutorialContainer->SetActive(true);
        Tween::Scale(tutorialContainer, 1).Over(0.2f).Ease(Ease::OutBack);
    }
    co_await Seconds(interval);
    Run(closeAction);
    Show(tutorialLoading, false);
}
