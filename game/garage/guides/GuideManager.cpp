#include "game/garage/guides/GuideManager.h"

#include "engine/core/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Toggle.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/MaskPanel.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/guides/HollowPanel.h"
#include "game/persistence/savemodel/GameModelManager.h"

using namespace engine;

namespace {
constexpr float patience = 2,
                longPatience =
                    20;  // seconds that a guide waits for a control whose screen is gone, or does not show it yet

PerRun<bool> isPointing;  // one guide at a time

/// A press there lands on the control.
bool IsInFront(const Object& control) {
    const Ref<Graphic> under = Single<Interface>()->Under(Interface::WindowPosition(control));
    return under && under->GetObject().IsWithin(&control);
}

/// Knows whether a control was pressed since this was made.
class Press {
public:
    explicit Press(const Ref<Control>& control) : button_(control.As<Button>()), toggle_(control.As<Toggle>()) {
        if (toggle_) wasOn_ = toggle_->isOn;
        if (button_) handler_ = button_->onClick.Add([done = done_] { *done = true; });
    }
    Press(const Press&) = delete;
    ~Press() {
        if (button_) button_->onClick.Remove(handler_);
    }
    bool IsDone() const { return *done_ || (toggle_ && toggle_->isOn != wasOn_); }

private:
    Ref<Button> button_;
    Ref<Toggle> toggle_;
    bool wasOn_ = false;
    std::shared_ptr<bool> done_ = std::make_shared<bool>(false);
    Event<>::Handler handler_;
};

struct Pointing {
    Pointing() { *isPointing = true; }
    ~Pointing() {
        if (Application::IsRunning()) *isPointing = false;
    }
};
}  // namespace

Routine ShowUntilPressed(GuideData guide) {
    if (!guide.Control) co_return;
    co_await Until([] { return !*isPointing; });
    if (!guide.Control) co_return;  // it went during the guide before
    bool pressed = false;
    {
        const Pointing pointing;
        const Press press(guide.Control);
        const Ref<Object> object = &guide.Control->GetObject();
        const auto isScreenThere = [&] { return !object->Parent() || object->Parent()->IsActive(); };
        for (float missed = 0;
             guide.Control && !(pressed = press.IsDone()) && missed < (isScreenThere() ? longPatience : patience);
             missed += Time::Delta()) {
            if (guide.Control->IsActive() && guide.Control->IsInteractable()) missed = 0;
            if (!MaskPanel::IsShown()) {
                if (!IsInFront(*object))
                    HollowPanel::CloseHollowMask();
                else
                    HollowPanel::OpenHollowMask(
                        {.object = object, .text = guide.GuideText, .closesIn = guide.IsPlayDoAnim});
            }
            co_await NextFrame();
        }
        HollowPanel::CloseHollowMask();
    }
    if (pressed && guide.Callback) guide.Callback();
}

bool GuideManager::Once(bool GuideModel::* guide) {
    auto& seen = GameModelManager::GetGameModel().guideModel;
    if (!seen) seen = std::make_shared<GuideModel>();
    if (std::exchange((*seen).*guide, true)) return false;
    GameModelManager::Save();
    return true;
}

void GuideManager::ShowGuide(GuideData guide, float delay) {
    ++guides_;
    Tasks::Run([this, guide = std::move(guide), delay]() -> Routine {
        co_await Seconds(delay);
        try {
            co_await ShowUntilPressed(guide);
        } catch (const std::exception& error) {
            Log::Error("A guide failed: {}", error.what());
        }
        --guides_;
    });
}
