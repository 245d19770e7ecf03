#pragma once
#include "engine/core/Tween.h"
#include "game/framework/ui/PanelBase.h"
#include "game/Match3Core/ui/ScreenMessages.h"

namespace Match3Core {

/// Base of the dialogs of a level. The dialog manager makes each at its first showing, hides it, and tells it to show
/// and to close. While it comes in it cannot be closed, and until it has gone it cannot be shown again.
class BaseDialog : public engine::Component {
    FIELDS(BaseDialog, engine::Component, rect, returnType, isDestroy, Close)
public:
    engine::Ref<engine::Object> rect;  // what pops in; none for dialogs that move by themselves
    int returnType = 0;                // after closing: above 0 opens that dialog, 0 the one it covered, below 0 none
    bool isDestroy = false;            // is made anew for every showing

    DialogType type = DialogType::None;
    bool isOpenning = false, isAniming = false;
    bool isCanClose = true, isCanOpen = true;

    virtual void Show(const PanelData& data);
    virtual void Recover() { Show({}); }
    /// Goes out, then hides. Called by the manager.
    virtual void GoOut(bool isAnim);
    virtual void Hide();
    virtual void BeCover() { Hide(); }
    virtual void PressEsc() { Close(); }
    /// What its close button does.
    virtual void Close();
};

}  // namespace Match3Core
