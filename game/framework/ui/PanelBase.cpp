#include "game/framework/ui/PanelBase.h"

#include "engine/core/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/AnimationUtility.h"
#include "game/framework/ui/UIManager.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(CommonPopupPanelBase)  // as it is, for panels that only say something

void PanelBase::ClosePanel() { GameModule::UI->ClosePanel(uiType); }

/// One that is on its way out leaves the key to what it uncovers.
bool PanelBase::TakeBackKey() {
    if (!IsOpened) return false;
    OnGoBack();
    return true;
}

void PopupPanel::OnInit(const PanelData&) {
    if (const auto group = Get<CanvasGroup>()) group->SetAlpha(0);  // it fades in, the first time too
    if (!rect) rect = &GetObject();
    if (const auto button = closeBtn ? closeBtn->Get<Button>() : nullptr; button && !button->onClick.call)
        button->onClick.Add(this, &PopupPanel::OnClickCloseBtn);
}

void PopupPanel::Fade(float alpha) {
    if (const auto group = Get<CanvasGroup>()) Tween::Fade(group, alpha).Over(0.2f);
}

void PopupPanel::OnGoBack() {
    if (closeBtn && closeBtn->IsActive()) OnClickCloseBtn();
}

// --- sliding ones ---

void CommonPopupPanelBase::OnInit(const PanelData& userData) {
    PopupPanel::OnInit(userData);
    onAnimationFinish.Add(this, [this] { isOpenAnimEnd = false; });
}

void CommonPopupPanelBase::OnOpen(const PanelData& userData) {
    Open(userData);
    isOpenAnimEnd = true;
    if (IsOpened) SlideIn();  // it may have closed itself
}

void CommonPopupPanelBase::SlideIn() {
    Fade(1);
    AnimationUtility::PopupIn(
        rect, popupInDirection,
        [this] {
            onAnimationFinish();
            onAnimationFinish.Clear();
        },
        0.35f);
}

void CommonPopupPanelBase::OnClose() {
    Fade(0);
    AnimationUtility::PopupOut(rect, popupOutDirection, [this] { Close(); }, 0.25f);
}

void CommonPopupPanelBase::OnPause() {
    Fade(0);
    AnimationUtility::PopupOut(rect, popupOutDirection, [this] { SetActive(false); }, 0.25f);
}

void CommonPopupPanelBase::OnResume() {
    SetActive(true);
    SlideIn();
}

void CommonPopupPanelBase::OnClickCloseBtn() {
    QzSoundSystem::Play(SFXType::TipClose);
    ClosePanel();
}

// --- bouncing ones ---

void ScalePopupPanelBase::OnOpen(const PanelData& userData) {
    Open(userData);
    if (!IsOpened) return;
    Fade(1);
    AnimationUtility::PopupInWithScale(rect);
}

void ScalePopupPanelBase::OnClose() {
    Fade(0);
    AnimationUtility::PopupOutWithScale(rect, [this] { Close(); });
}

void ScalePopupPanelBase::OnResume() {
    SetActive(true);
    AnimationUtility::PopupInWithScale(rect);
}
