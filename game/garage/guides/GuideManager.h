#pragma once
#include <deque>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/shared/singleton/Singleton.h"

class GuideMask;

/// A control that the player is shown: all else is dark until it was pressed.
struct GuideData {
    GuideData(const engine::Ref<engine::Control>& control, std::function<void()> callback = {},
              bool needTransform = true, std::string guideText = {}, bool isPlayDoAnim = true)
        : Button(control.As<engine::Button>()),
          Toggle(control.As<engine::Toggle>()),
          Callback(std::move(callback)),
          NeedTransform(needTransform),
          GuideText(std::move(guideText)),
          IsPlayDoAnim(isPlayDoAnim) {}
    GuideData(const engine::Ref<engine::Control>&, std::function<void()>, const char*) = delete;  // a text is no truth

    engine::Ref<engine::Button> Button;
    engine::Ref<engine::Toggle> Toggle;  // when there is no button
    std::function<void()> Callback;      // after the press
    bool NeedTransform;                  // a camera draws the control
    std::string GuideText;               // a key, said by the mechanic
    bool IsPlayDoAnim;                   // the light shrinks onto the button

    engine::Ref<engine::Control> control() const { return Button ? engine::Ref<engine::Control>(Button) : Toggle; }
};

/// Keys of what the mechanic says before the first level.
struct CarFixTutorial {
    static constexpr const char* FirstClickTaskListBtnText = "FirstClickTaskListBtnText";
    static constexpr const char* FirstClickFixItBtnText = "FirstClickFixItBtnText";
    static constexpr const char* SecondClickTaskListBtnText = "SecondClickTaskListBtnText";
};

/// The first-time guides around the garage, one after the other:
///     if (GuideManager::Once(&GuideModel::isOpenShopGuide)) GuideManager::Instance()->ShowGuide({shopButton}, 0.9f);
class GuideManager : public BehaviourSingleton<GuideManager> {
    FIELDS(GuideManager, engine::Component)
public:
    using Action = std::function<void()>;

    engine::Ref<GuideMask> guideMask;
    engine::Ref<engine::Label> guideText;  // its parent holds it
    engine::Ref<engine::Object> characterImage;
    bool IsPlaying = false;  // a highlight is up

    /// Which guides the player has seen.
    static GuideModel& Model();
    static void SaveData();
    /// True the first time only; that is saved.
    static bool Once(bool GuideModel::* guide);

    void AddGuide(GuideData guideData) { guideQueue.push_back(std::move(guideData)); }
    /// Works through what was added.
    void ShowGuide(float delay, Action showAction, engine::Vec3 fingerOffset, bool isInverseTransformPoint);
    /// Both in one.
    void ShowGuide(GuideData guideData, float delay = 0);
    // At once.
    void ShowGuide(const engine::Ref<engine::Button>& button, Action action, bool needTransform, bool isPlayDoAnim,
                   engine::Vec3 fingerOffset, bool isInverseTransformPoint);
    void ShowGuide(const engine::Ref<engine::Toggle>& toggle, Action action, bool needTransform);
    /// One is shown or waits.
    bool HasGuide() const { return IsPlaying || isTaken_ || !guideQueue.empty(); }

    void Awake() override { Model(); }

private:
    GuideMask& Mask();
    engine::Routine Show(GuideData guide, engine::Vec3 fingerOffset, bool isInverseTransformPoint);
    void ShowText(const std::string& key);

    std::deque<GuideData> guideQueue;
    bool isTaken_ = false;  // a run has one from the queue
};
