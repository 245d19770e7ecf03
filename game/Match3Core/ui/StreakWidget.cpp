#include "game/Match3Core/ui/StreakWidget.h"

#include "engine/core/Application.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/Match3Core/levels/GlobalVariables.h"

namespace Match3Core {

REGISTER(StreakWidget)

bool StreakWidget::IsUnlocked() {
    const WinStreak* streak = engine::Single<GlobalVariables>()->winStreak;
    return streak && streak->IsUnlocked();
}

void StreakWidget::StreakShow() {
    if (!IsUnlocked()) return;
    const size_t count = engine::Single<GlobalVariables>()->ComboNum();
    leftImg->sprite = leftSprArray[std::min(count, leftSprArray.size() - 1)];
    rightImg->sprite = rightSprArray[std::min(count, rightSprArray.size() - 1)];
    streakText->text = std::to_string(count);
    for (size_t i = 0; i < barArray.size(); ++i) barArray[i]->SetActive(i < count);
}

/// The explanation takes the place of the panel, and gives it back when it closes.
void StreakWidget::OpenInfo() { GameModule::UI->OpenPanel(UIType::StreakInfoPanel); }

}  // namespace Match3Core
