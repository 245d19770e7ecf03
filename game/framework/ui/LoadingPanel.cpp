#include "game/framework/ui/LoadingPanel.h"

#include "engine/render/Rehearsal.h"
#include "engine/ui/CanvasGroup.h"
#include "game/framework/ui/MaskPanel.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(LoadingPanel)

namespace {

constexpr float fadeTime = 0.2f;  // of the tip, into the level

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
    Start(Switch(interval, std::move(action), std::move(closeAction), false));
}

void LoadingPanel::PlaySwitchAnimByFlag(float interval, Action action, Action closeAction) {
    flag = true;
    Start(Switch(interval, std::move(action), std::move(closeAction), true));
}

Routine LoadingPanel::Switch(float interval, Action action, Action closeAction, bool isHeld) {
    const auto block = MaskPanel::Block();
    Show(parent, true);
    PlayLoadIn();
    QzSoundSystem::Play(SFXType::LoadingIn);
    co_await Until([this] { return !IsLoadInPlaying(); });
    Single<Rehearsal>()->Begin();
    Run(action);
    co_await Seconds(interval);
    co_await Until([&] { return !isHeld || !flag; });
    Single<Rehearsal>()->Request();
    PlayLoadOut();
    QzSoundSystem::Play(SFXType::LoadingOut);
    co_await Until([this] { return !IsLoadOutPlaying(); });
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
    const Ref<CanvasGroup> page = tutorialLoading ? tutorialLoading->Get<CanvasGroup>() : nullptr;
    if (page) page->SetAlpha(1);
    Run(action);
    co_await Seconds(0.2f);
    Single<Rehearsal>()->Begin();  // the cover has been drawn by now
    ShowAnotherTip();
    if (tutorialContainer) {
        tutorialContainer->SetLocalScale(0);
        tutorialContainer->SetActive(true);
        Tween::Scale(tutorialContainer, 1).Over(0.2f).Ease(Ease::OutBack);
    }
    co_await Seconds(interval / 2);
    Single<Rehearsal>()->Request();
    co_await Seconds(interval / 2 - fadeTime);
    if (page) Tween::Fade(page, 0).Over(fadeTime);
    co_await Seconds(std::min(interval / 2, fadeTime));
    Run(closeAction);
    Show(tutorialLoading, false);
}

/// By the chance of looks: a tip changes no game.
void LoadingPanel::ShowAnotherTip() {
    if (randomTutorialList.empty()) return;
    const Ref<Object> last = randomTutorialList.front();
    do ListExtensions::Shuffle(randomTutorialList);
    while (randomTutorialList.size() > 1 && randomTutorialList.front() == last);
    Show(randomTutorialList.front(), true);
}

void LoadingPanel::PlayLoadIn() {
    if (animator) animator->Play("LoadingIn");
}

void LoadingPanel::PlayLoadOut() {
    if (animator) animator->Play("LoadingOut");
}

bool LoadingPanel::IsPlaying(std::string_view state) const { return animator && animator->IsPlaying(state); }

bool LoadingPanel::IsInUse() const {
    return (parent && parent->IsActiveSelf()) || (tutorialLoading && tutorialLoading->IsActiveSelf());
}
