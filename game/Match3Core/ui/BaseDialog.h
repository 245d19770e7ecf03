#pragma once

#include "engine/animation/Animator.h"
#include "game/framework/ui/PanelBase.h"
#include "game/Match3Core/ui/BaseUI.h"
#include "game/Match3Core/ui/DialogType.h"

namespace Match3Core {

/// Only windows come back when what covered them closes.
ENUM(DialogLevel, int, Popup = 1, window, Guide)

/// Base of the dialogs of a level. The dialog manager makes each at its first showing, hides it, and tells it to show
/// and to close. While it comes in it cannot be closed, and until it has gone it cannot be shown again.
class BaseDialog : public BaseUI {
    FIELDS(BaseDialog, BaseUI, hidingAnimation, returnType, isDestroy, CloseBtnClick)

public:
    engine::Ref<engine::Animator> anim;    // its own, with "show" and "hide"; none for dialogs that move by themselves
    std::string hidingAnimation = "hide";  // the clip whose length times both
    int returnType = 0;      // after closing: above 0 opens that dialog, 0 the one it covered, below 0 none
    bool isDestroy = false;  // is made anew for every showing

    DialogType type = DialogType::None;
    DialogLevel level = DialogLevel::window;
    bool isOpenning = false, isAniming = false;
    bool isCanClose = true, isCanOpen = true;

    virtual void Show(const PanelData& obj);
    /// Comes back from under another one.
    virtual void Show();
    void Recover() { Show(); }
    /// Goes out, then hides. Called by the manager.
    virtual void Close(bool isAnim, bool isShowAllBtn);
    /// Asks the manager for that.
    virtual void Close(bool isAnim);
    void CloseBtnClick() { Close(true); }
    virtual void Hide();
    virtual void BeCover(DialogType by) { Hide(); }
    virtual void PressEsc() { Close(true); }

    void Awake() override;

private:
    void ComeIn();

    engine::Ref<engine::RunningRoutine> transition_;
};

}  // namespace Match3Core
