#include "game/framework/ui/launch/SplashScreen.h"

#include "game/framework/ui/AnimationUtility.h"

using namespace engine;

REGISTER(SplashScreen)
REGISTER(NoNetworkPopup)

namespace {

constexpr float loadTime = 20;

}  // namespace

void SplashScreen::Awake() {
    GetObject().KeepAcrossScenes();
    Show();
}

void SplashScreen::Update() {
    if (!isLoading) return;
    timer += Time::Delta();
    currentProgress = std::max(currentProgress, std::min(timer / loadTime, 0.99f));
    timer = std::min(loadTime, loadTime * currentProgress);  // after a report it goes on from there
    Show();
}

void SplashScreen::Show() {
    const float shown = std::clamp(currentProgress, 0.0f, 1.0f);
    if (progressBar) progressBar->fillAmount = shown;
    if (progressText) progressText->text = fmt::format("Loading... {}%", int(shown * 100));
    if (!handle || !progressBar) return;
    const float place = (shown - 0.5f) * progressBar->Size().x;
    handle->SetAnchoredPosition({place, handle->AnchoredPosition().y});
    for (const Ref<Object>& wheel : wheels) wheel->SetLocalAngles({0, 0, -place * 2.2f});
}

void SplashScreen::SetProgress(float progress, ProgressType type) {
    switch (type) {
        case ProgressType::Equal: currentProgress = std::max(currentProgress, progress); break;
        case ProgressType::Add: currentProgress += progress; break;
        case ProgressType::Percent: currentProgress += (1 - currentProgress) * progress; break;
    }
}

void SplashScreen::Hide() {
    if (parent) parent->SetActive(false);
    isLoading = false;
    currentProgress = 0;
}

void SplashScreen::AskToRetry(const std::string& textKey, std::function<void()> retry) {
    if (noNetworkPopup)
        noNetworkPopup->Ask(textKey, std::move(retry));
    else
        Log::Warning("{}: there is nobody to ask.", textKey);
}

void NoNetworkPopup::Ask(const std::string& textKey, std::function<void()> retry) {
    retry_ = std::move(retry);
    if (message) message->SetKey(textKey);
    SetActive(true);
    AnimationUtility::PopupInWithScale(rect);
}

void NoNetworkPopup::Hide() {
    SetActive(false);
    if (!retry_) return;
    Tasks::Run([retry = std::exchange(retry_, nullptr)]() -> Routine {
        co_await RealSeconds(1);
        retry();
    });
}
