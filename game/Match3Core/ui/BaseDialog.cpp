#include "game/Match3Core/ui/BaseDialog.h"

#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Messages.h"
#include "game/Match3Core/runtime/Timer.h"
#include "game/Match3Core/ui/DialogManagerTemp.h"

namespace Match3Core {

void BaseDialog::Awake() {
    if (!anim) anim = Get<engine::Animator>();
}

void BaseDialog::Show(const PanelData&) {
    GetObject().StopRoutines();  // they belong to its last showing
    ComeIn();
}

void BaseDialog::Show() {
    ComeIn();
    PlayScreenSound("window_open");
}

void BaseDialog::ComeIn() {
    DebugUtils::Log(DebugType::UI, "show dialog");
    SetActive(true);
    GetObject().SetSiblingIndex(-1);
    isCanOpen = false;
    isAniming = bool(anim);
    isCanClose = !isAniming;
    if (anim) {
        anim->Trigger("show");
        if (transition_) transition_->Stop();
        transition_ = Timer::Schedule(*this, anim->Length(hidingAnimation), [this] {
            isCanClose = true;
            isAniming = false;
        });
    }
    MessageDispatcher::SendMessage(MessageDispatcherType::PlayerCanPlay, false);
}

void BaseDialog::Close(bool isAnim, bool) {
    isAniming = true;
    isCanClose = isCanOpen = false;
    if (!isAnim || !anim || hidingAnimation.empty()) {
        DebugUtils::Log(DebugType::UI, "close instantly");
        return Hide();
    }
    DebugUtils::Log(DebugType::UI, "close with anim");
    anim->Trigger("hide");
    PlayScreenSound("window_close");
    if (transition_) transition_->Stop();
    transition_ = After(anim->Length(hidingAnimation), [this] { Hide(); });  // also one that is covered
}

void BaseDialog::Close(bool) { DialogManagerTemp::Instance()->CloseDialog(type, true, true); }

void BaseDialog::Hide() {
    if (transition_) transition_->Stop();
    isAniming = false;
    isCanClose = isCanOpen = true;
    SetActive(false);
    if (anim) anim->GetObject().SetLocalScale(1);
}

}  // namespace Match3Core
