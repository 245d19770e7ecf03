#include "game/Match3Core/ui/EventButton.h"

#include "engine/core/Application.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace Match3Core {

REGISTER(EventButton)
REGISTER(StreakWidget)

void EventButton::Begin() {
    if (!btn) btn = Get<engine::Button>();
    if (btn) btn->onClick.Add(this, &EventButton::ClickCallback);
}
void EventButton::ClickCallback() { QzSoundSystem::Play(SFXType::ButtonDown); }

void StreakWidget::StreakShow() {
    const WinStreak* streak = engine::Single<GlobalVariables>()->winStreak;
    const bool known = streak && streak->IsUnlocked();
    SetActive(known);
    if (!known) return;
    wheel->sprite = engine::Assets::Get<engine::Sprite>("ui/streak_" + std::to_string(std::min(streak->Count(), 3)));
    for (int i = 0; i < int(barArray.size()); ++i)
        barArray[i]->Get<engine::Image>()->color.a = i < streak->Count() ? 1 : 0.25f;
}

/// The explanation takes the place of the panel, and gives it back when it closes.
void StreakWidget::OpenInfo() { GameModule::UI->OpenPanel(UIType::StreakInfoPanel); }

}  // namespace Match3Core
