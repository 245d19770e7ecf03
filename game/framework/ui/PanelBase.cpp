#include "game/framework/ui/PanelBase.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/ui/AnimationUtility.h"
#include "game/framework/ui/UIManager.h"

using namespace engine;

void PanelBase::ClosePanel() { GameModule::UI->ClosePanel(uiType); }

void PopupPanel::OnInit(const PanelData&) {
    if (!rect) rect = &GetObject();
}

// --- sliding ones ---

void CommonPopupPanelBase::OnOpen(const PanelData& userData) {
    Open(userData);
    if (IsOpened) SlideIn();  // it may have closed itself
}

void CommonPopupPanelBase::SlideIn() {
    isOpenAnimEnd = true;
    AnimationUtility::PopupIn(rect, popupInDirection, [this] {
        isOpenAnimEnd = false;
        onAnimationFinish();
        onAnimationFinish.Clear();
    }, 0.35f);
}

void CommonPopupPanelBase::OnClose() {
    AnimationUtility::PopupOut(rect, popupOutDirection, [this] { Close(); }, 0.25f);
}

void CommonPopupPanelBase::OnPause() {
    AnimationUtility::PopupOut(rect, popupOutDirection, [this] { SetActive(false); }, 0.25f);
}

void CommonPopupPanelBase::OnResume() {
    SetActive(true);
    SlideIn();
}

void CommonPopupPanelBase::OnClickCloseBtn() {
    ClosePanel();
}

// --- bouncing ones ---

void ScalePopupPanelBase::OnOpen(const PanelData& userData) {
    Open(userData);
    if (IsOpened) AnimationUtility::PopupInWithScale(rect);
}

void ScalePopupPanelBase::OnClose() {
    AnimationUtility::PopupOutWithScale(rect, [this] { Close(); });
}

void ScalePopupPanelBase::OnResume() {
    SetActive(true);
    AnimationUtility::PopupInWithScale(rect);
}
