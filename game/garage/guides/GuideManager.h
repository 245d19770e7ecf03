#pragma once
#include "engine/ui/Control.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/shared/singleton/Singleton.h"

/// A control that the player is shown: all else is dark until it was pressed.
struct GuideData {
    /// A constructor, for what is only listed in braces within a `co_await` the compiler destroys twice.
    GuideData(engine::Ref<engine::Control> control, std::function<void()> callback = {}, std::string text = {},
              bool animate = true)
        : Control(std::move(control)),
          Callback(std::move(callback)),
          GuideText(std::move(text)),
          IsPlayDoAnim(animate) {}

    engine::Ref<engine::Control> Control;  // a button or a toggle
    std::function<void()> Callback;        // after the press
    std::string GuideText;                 // a key, said by the mechanic
    bool IsPlayDoAnim;                     // the light shrinks onto the control
};

/// Lights a control and ends when it was pressed. One that the player cannot reach just now, behind a window or on its
/// way in, is waited for; one that is gone, or switched off, keeps nobody: then `Callback` does not run.
engine::Routine ShowUntilPressed(GuideData guide);

/// The first-time guides around the garage:
///     if (GuideManager::Once(&GuideModel::isOpenShopGuide)) GuideManager::Instance()->ShowGuide({shopButton}, 0.9f);
class GuideManager : public Singleton<GuideManager> {
public:
    /// True the first time only; that is saved.
    static bool Once(bool GuideModel::* guide);

    /// Several follow one another in the order in which they come up.
    void ShowGuide(GuideData guide, float delay = 0);
    /// One is shown or waits.
    bool HasGuide() const { return guides_ > 0; }

private:
    int guides_ = 0;
};
