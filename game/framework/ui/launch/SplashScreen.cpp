#include "game/framework/ui/launch/SplashScreen.h"

#include "engine/services/Services.h"
#include "game/framework/analytics/AttributionTrack.h"
#include "game/framework/language/Translate.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/ui/AnimationUtility.h"
#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(SplashScreen)
REGISTER(NoNetworkPopup)

namespace {

constexpr float loadTime = 20;

}  // namespace

void SplashScreen::Awake() {
    AttributionTrack::Track("Start");
    Analytics& socialNetwork = *Application::Current().services->socialNetwork;
    socialNetwork.Send("ActivateApp");
    socialNetwork.Send("AppActivated");  // the service's own standard event, which it counts apart
    GetObject().KeepAcrossScenes();
    Show(0);
}

void SplashScreen::Loading() {
    timer = 0;
    isLoading = true;
}

Routine SplashScreen::Loading(float loadingTime, bool isEnterGame) {
    QzUtil::Show(parent);
    isLoading = false;  // the bar follows one clock only
    if (loadingTime > 0 && !isEnterGame) loadNeedTime = loadingTime;
    for (timer = 0; timer < loadNeedTime; co_await NextFrame()) Show((timer += Time::Delta()) / loadNeedTime);
    if (!isEnterGame) co_return;
    ProcedureManager::Flow().SetData(ProcedureData::ChangeScene,
                                     ChangeSceneData{SceneType::Loading, SceneType::Main, [this] { Hide(); }});
}

void SplashScreen::OpenNoNetworkPopup() { AskToRetry("NoNetworkText", ProcedureLaunch::InternetCheck); }

void SplashScreen::Update() {
    if (!isLoading) return;
    timer += Time::Delta();
    currentProgress = std::max(currentProgress, std::min(timer / loadTime, 0.99f));
    timer = std::min(loadTime, loadTime * currentProgress);  // after a report it goes on from there
    Show(currentProgress);
}

void SplashScreen::Show(float progress) {
    const float shown = std::clamp(progress, 0.0f, 1.0f);
    QzUtil::SetFill(progressBarSpriteNew, shown);
    QzUtil::ChangeText(tProgress, Translate("Loading... {0}%", int(shown * 100)));
    if (!handleTrans) return;
    const float place = shown * 640 - 320;
    handleTrans->SetAnchoredPosition({place, handleTrans->AnchoredPosition().y});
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
    retries_.push_back(std::move(retry));
    if (message) message->SetKey(textKey);
    SetActive(true);
}

void NoNetworkPopup::Awake() {
    for (const Ref<Button>& button : {closeBtn, retryBtn}) button->onClick.Add(this, &NoNetworkPopup::Hide);
}

void NoNetworkPopup::OnEnable() { AnimationUtility::PopupInWithScale(rect); }

void NoNetworkPopup::Hide() {
    SetActive(false);
    Tasks::Run([retries = std::exchange(retries_, {})]() -> Routine {
        co_await RealSeconds(1);
        for (const auto& retry : retries) retry();
    });
}
