#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/shared/singleton/Singleton.h"

/// Asks the player to try something again that the game cannot do without.
class NoNetworkPopup : public engine::Component {
    FIELDS(NoNetworkPopup, engine::Component, rect, message, closeBtn, retryBtn)

    /// `retry` runs a second after the player pressed a button, together with those that wait for the same press.
    void Ask(const std::string& textKey, std::function<void()> retry);
    void Hide();

    engine::Ref<engine::Object> rect;
    engine::Ref<engine::Label> message;
    engine::Ref<engine::Button> closeBtn, retryBtn;  // both try again

    void Awake() override;
    void OnEnable() override;

private:
    std::vector<std::function<void()>> retries_;
};

/// What the player sees while the game starts: a bar that fills, by itself and by what the procedures report.
class SplashScreen : public BehaviourSingleton<SplashScreen> {
public:
    FIELDS(SplashScreen, engine::Component, progressBarSpriteNew, tProgress, handleTrans, wheels, parent,
           noNetworkPopup)

    enum class ProgressType {
        Equal,   // at least so much
        Add,     // so much more
        Percent  // this part of what is left
    };
    void SetProgress(float progress, ProgressType type);
    float Progress() const { return currentProgress; }

    /// Without any report the bar comes to 99 % in 20 seconds.
    void Loading();
    /// Fills the bar by time alone, and may then ask for the garage.
    engine::Routine Loading(float loadingTime, bool isEnterGame);
    void Hide();
    void OpenNoNetworkPopup();
    void AskToRetry(const std::string& textKey, std::function<void()> retry);

    void Awake() override;
    void Update() override;

    engine::Ref<engine::Image> progressBarSpriteNew;
    engine::Ref<engine::Label> tProgress;
    engine::Ref<engine::Object> handleTrans;  // drives along the bar
    std::vector<engine::Ref<engine::Object>> wheels;
    engine::Ref<engine::Object> parent;  // all that is seen
    engine::Ref<NoNetworkPopup> noNetworkPopup;

private:
    void Show(float progress);

    float loadNeedTime = 5;
    bool isLoading = false;
    float timer = 0, currentProgress = 0;
};
