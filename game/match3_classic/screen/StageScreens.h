#pragma once
#include "engine/animation/Animator.h"
#include "engine/core/Tween.h"
#include "engine/render/Sprite.h"
#include "game/shared/match3/ChipType.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/store/shop/ShopExposurePanel.h"

// What the screens and dialogs of a stage have in common.

namespace Match3Core {
class WinStreak;
}

namespace QzMatch3 {

/// Through the history of screens, where there is one.
void PushScreen(const engine::Component& screen, bool isModal);
/// Also when others have come over it meanwhile.
void PopScreen(const engine::Component& screen);

/// Whether the flow of the game plays a stage now. Testers play theirs outside it, and nobody reads the flow's slots.
bool IsStageOfFlow();
bool IsSceneChanging();

Match3Core::WinStreak* UnlockedStreak();  // null while there is none
int StreakCount();
void ResetStreak();

/// A text of the language table, with a number in the place of {0}.
std::string Translated(const std::string& key, int64_t number = 0);
/// None for what has no picture.
engine::Ref<engine::Sprite> DisplaySprite(ChipType chipType, ItemColor itemColor = ItemColor::Uncolored);

/// A window over a stage. Offers of the shop may slide in beside it.
class StageDialog : public UILayer {
    FIELDS(StageDialog, UILayer, rect, animator, shopExposurePanel)
public:
    engine::Ref<engine::Object> rect;
    engine::Ref<engine::Animator> animator;
    engine::Ref<ShopExposurePanel> shopExposurePanel;

    static void OpenCoinStore();

protected:
    void PopUp() const;
    /// Fills the offers for this kind of dialog, and hides them.
    void InitExposure(ShopExposurePanelType type, std::function<void()> backAction = {}) const;
    void ShowInExposure(const std::vector<engine::Ref<engine::Object>>& pages) const;  // in place of offers
    bool HasExposure() const;
    void ShowExposureSoon();
    void HideExposure();

private:
    engine::Tween exposure_;
};

}  // namespace QzMatch3
