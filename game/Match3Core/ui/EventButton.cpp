#include "game/Match3Core/ui/EventButton.h"

#include "engine/core/Application.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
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
    streakText->text = std::to_string(streak->Count());
    for (int i = 0; i < int(barArray.size()); ++i) barArray[i]->SetActive(i < streak->Count());
}

/// The explanation takes the place of the panel, and gives it back when it closes.
void StreakWidget::OpenInfo() { GameModule::UI->OpenPanel(UIType::StreakInfoPanel); }

}  // namespace Match3Core
