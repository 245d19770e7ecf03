#include "game/Match3Core/ui/DialogManagerTemp.h"

#include "engine/core/Application.h"
#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Messages.h"

namespace Match3Core {

REGISTER(DialogManagerTemp)

using engine::Log;
using engine::NameOf;
using engine::Ref;
using engine::Single;
using engine::Tween;

namespace {
engine::PerRun<Ref<DialogManagerTemp>> instance;
constexpr float comesIn = 0.35f, goesOut = 0.2f;
}  // namespace

// --- a dialog ---

void BaseDialog::Show(const PanelData&) {
    SetActive(true);
    GetObject().SetSiblingIndex(-1);
    isCanOpen = false;
    isAniming = bool(rect);
    isCanClose = !isAniming;
    Single<MessageDispatcher>()->PlayerCanPlay(false);
    if (!rect) return;
    PlaySound("window_open");
    Tween::KillAll(rect);
    rect->SetLocalScale(0.4f);
    Tween::Scale(rect, 1).Over(comesIn).Ease(engine::Ease::OutBack).OnComplete([this] {
        isCanClose = true;
        isAniming = false;
    });
}

void BaseDialog::GoOut(bool isAnim) {
    isAniming = true;
    isCanClose = isCanOpen = false;
    if (!isAnim || !rect) return Hide();
    PlaySound("window_close");
    Tween::KillAll(rect);
    Tween::Scale(rect, 0).Over(goesOut).Ease(engine::Ease::InBack).OnComplete([this] { Hide(); });
}

void BaseDialog::Hide() {
    isAniming = false;
    isCanClose = isCanOpen = true;
    if (rect) Tween::KillAll(rect);
    SetActive(false);
}

void BaseDialog::Close() { DialogManagerTemp::Instance()->CloseDialog(type); }

// --- all of them ---

Ref<DialogManagerTemp> DialogManagerTemp::Instance() { return *instance; }

void DialogManagerTemp::Awake() { instance = this; }

Ref<BaseDialog> DialogManagerTemp::Find(DialogType type) const {
    const auto found = dialogRegisterDic.find(type);
    return found == dialogRegisterDic.end() ? nullptr : found->second;
}

int DialogManagerTemp::IsDialogOpening() const {
    return int(std::count_if(dialogRegisterDic.begin(), dialogRegisterDic.end(),
                             [](const auto& one) { return one.second && one.second->isOpenning; }));
}

Ref<BaseDialog> DialogManagerTemp::CreateDialog(DialogType type) {
    const Ref<engine::Object> object = engine::MakeFromLayout(fmt::format("dialogs/{}", NameOf(type)), DlgParent.Get());
    const Ref<BaseDialog> dialog = object ? object->Get<BaseDialog>() : nullptr;
    if (!dialog) {
        Log::Error("There is no dialog {}.", NameOf(type));
        return {};
    }
    dialog->type = type;
    object->SetActive(false);
    return dialogRegisterDic[type] = dialog;
}

void DialogManagerTemp::ShowDialog(DialogType type, const PanelData& data, DialogType closeType) {
    Ref<BaseDialog> dialog = Find(type);
    if (!dialog) dialog = CreateDialog(type);
    if (!dialog) return;
    if (!dialog->isCanOpen || dialog->isOpenning) return Log::Info("{} is open already.", NameOf(type));

    if (closeType != DialogType::None) {
        CloseDialog(closeType, false, false);
    } else if (!ReturnDialogStack.empty()) {
        const Ref<BaseDialog> top = Find(ReturnDialogStack.back());
        top->isOpenning = false;
        top->BeCover();
    }
    if (ReturnDialogStack.empty() || ReturnDialogStack.back() != type) ReturnDialogStack.push_back(type);
    dialog->isOpenning = true;
    dialog->Show(data);
    Single<ScreenMessages>()->OpenDlg(type);
}

void DialogManagerTemp::CloseDialog(DialogType type, bool isAnim, bool isCheckReturnList) {
    const Ref<BaseDialog> dialog = Find(type);
    if (!dialog || !dialog->isCanClose || !dialog->isOpenning) return Log::Debug("{} is not open.", NameOf(type));
    dialog->isOpenning = false;
    const bool isTop = !ReturnDialogStack.empty() && ReturnDialogStack.back() == type;
    const bool anotherFollows = isCheckReturnList && (dialog->returnType > 0 || ReturnDialogStack.size() > 1);
    dialog->GoOut(isAnim && isTop && !anotherFollows);
    if (isTop) {
        ReturnDialogStack.pop_back();
        if (ReturnDialogStack.empty()) GiveBack();
    }
    if (isCheckReturnList) {
        if (dialog->returnType > 0)
            ShowDialog(DialogType(dialog->returnType));
        else if (dialog->returnType == 0 && !ReturnDialogStack.empty())
            RecoveryDialog(ReturnDialogStack.back());
    }
    if (!dialog->isDestroy) return;
    dialogRegisterDic.erase(type);
    engine::Destroy(Ref<engine::Object>(&dialog->GetObject()), goesOut * 2);
}

void DialogManagerTemp::RecoveryDialog(DialogType type) {
    const Ref<BaseDialog> dialog = Find(type);
    if (!dialog || !dialog->isCanOpen) return;
    dialog->isOpenning = true;
    dialog->Recover();
    Single<ScreenMessages>()->RecoverDlg(type);
}

void DialogManagerTemp::GiveBack() {
    Single<ScreenMessages>()->CloseAllDialogs();
    Single<MessageDispatcher>()->PlayerCanPlay(true);
}

/// None of them calls another one back.
void DialogManagerTemp::CloseAllDialogs() {
    ReturnDialogStack.clear();
    const auto all = dialogRegisterDic;
    for (const auto& [type, dialog] : all) {
        if (!dialog || !dialog->isOpenning) continue;
        dialog->isCanClose = true;
        CloseDialog(type, false, false);
    }
    Single<ScreenMessages>()->CloseAllDialogs();
}

void DialogManagerTemp::ShowDialogAndPopAll(DialogType type, const PanelData& data) {
    CloseAllDialogs();
    ShowDialog(type, data);
}

void DialogManagerTemp::Update() {
    if (ReturnDialogStack.empty() || !engine::Input::KeyPressed("back") || GameModule::UI->HasTakenBackKey()) return;
    if (const Ref<BaseDialog> top = Find(ReturnDialogStack.back()); top && top->isOpenning) top->PressEsc();
}

}  // namespace Match3Core
