#include "game/Match3Core/ui/DialogManagerTemp.h"

#include "engine/core/Layout.h"
#include "engine/ui/Canvas.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Messages.h"
#include "game/Match3Core/ui/record/UserDataManager.h"

namespace Match3Core {

REGISTER(DialogManagerTemp)

using engine::NameOf;
using engine::Ref;
using engine::Single;

namespace {
engine::PerRun<Ref<DialogManagerTemp>> instance;

void Note(DialogType type, const char* what) { DebugUtils::Log(DebugType::UI, "{0}{1}", NameOf(type), what); }
}  // namespace

Ref<DialogManagerTemp> DialogManagerTemp::Instance() { return *instance; }

void DialogManagerTemp::Awake() {
    instance = this;
    CancelMaskAllDlg();
    UpdateCanvasCamera();
    engine::World::Current().sceneLoaded.Add(this,
                                             [this](const Ref<engine::Scene>& scene) { SceneName = scene->name; });
}

void DialogManagerTemp::OnDestroy() {
    if (auto* shared = Single<GlobalVariables>()) shared->IsMaskDialog = false;
}

Ref<BaseDialog> DialogManagerTemp::Find(DialogType type) const {
    const auto found = dialogRegisterDic.find(type);
    return found == dialogRegisterDic.end() ? nullptr : found->second;
}

Ref<BaseDialog> DialogManagerTemp::CreateDialog(DialogType type) {
    const Ref<engine::Object> object = engine::MakeFromLayout(fmt::format("dialogs/{}", NameOf(type)), DlgParent.Get());
    const Ref<BaseDialog> dialog = object ? object->Get<BaseDialog>() : nullptr;
    if (!dialog) {
        engine::Log::Error("There is no dialog {}.", NameOf(type));
        return {};
    }
    DebugUtils::Log(DebugType::UI, "create dialog {0}", NameOf(type));
    dialog->type = type;
    dialog->level = DialogLevel::window;
    object->SetActive(false);
    return dialogRegisterDic[type] = dialog;
}

void DialogManagerTemp::ShowDialog(DialogType type, const PanelData& obj, DialogType closeType) {
    if (type == DialogType::None) return DebugUtils::Assert(false, "type is null !");
    Ref<BaseDialog> dialog = Find(type);
    if (!dialog) {
        Note(type, " is not be create !");
        if (!(dialog = CreateDialog(type))) return;
    }
    if (!dialog->isCanOpen) return Note(type, " is Anim Openning , so cant be Open!");
    if (dialog->isOpenning) return Note(type, " is Openning , so cant be Open!");

    if (closeType == DialogType::None && !ReturnDialogStack.empty()) {
        const Ref<BaseDialog> top = Find(ReturnDialogStack.back());
        top->isOpenning = false;
        std::erase(OpenningDialog, type);
        top->BeCover(type);
        Note(top->type, " be Cover !");
    }
    if (dialog->level == DialogLevel::window && (ReturnDialogStack.empty() || ReturnDialogStack.back() != type)) {
        ReturnDialogStack.push_back(type);
        Note(type, " be push in returnList!");
    }
    // Only now, so that the stack is never empty in between: that would hand the board back to the player.
    if (closeType != DialogType::None) CloseDialog(closeType, false, false);
    dialog->isOpenning = true;
    OpenningDialog.push_back(type);
    dialog->Show(obj);
    MessageDispatcher::SendMessage(MessageDispatcherType::OpenDlg, type);
    Note(type, " has been opened !");
}

void DialogManagerTemp::CloseDialog(DialogType type, bool isAnim, bool isCheckReturnList) {
    const Ref<BaseDialog> dialog = Find(type);
    if (!dialog) return Note(type, " is not be create !");
    if (!dialog->isCanClose) return Note(type, " is Anim Closing , so cant be close!");
    if (!dialog->isOpenning) return Note(type, " is not Openning , so cant be close!");
    dialog->isOpenning = false;

    const bool isTop = !ReturnDialogStack.empty() && ReturnDialogStack.back() == type;
    const bool anotherFollows = isCheckReturnList && (dialog->returnType > 0 || ReturnDialogStack.size() > 1);
    dialog->Close(isAnim && isTop && !anotherFollows, true);
    if (isTop) {
        ReturnDialogStack.pop_back();
        Note(type, " be removed from ReturnList!");
        if (ReturnDialogStack.empty()) {
            MessageDispatcher::SendMessage(MessageDispatcherType::CloseAllDialogs);
            MessageDispatcher::SendMessage(MessageDispatcherType::PlayerCanPlay, true);
        }
    }
    std::erase(OpenningDialog, type);
    Note(type, " be Removed From OpenningList !");

    if (isCheckReturnList && dialog->returnType > 0) {
        const auto next = DialogType(dialog->returnType);
        DebugUtils::Log(DebugType::UI, "Close Dialog -{0}- and Open Dialog -{1}-", NameOf(type), NameOf(next));
        ShowDialog(next);
    } else if (isCheckReturnList && dialog->returnType == 0 && !ReturnDialogStack.empty()) {
        RecoveryDialog(ReturnDialogStack.back());
    }
    if (dialog->isDestroy) {
        Note(type, " Destroy !");
        dialogRegisterDic.erase(type);
        std::erase(ReturnDialogStack, type);
        engine::Destroy(Ref<engine::Object>(&dialog->GetObject()));
    }
    Note(type, " Close Success!");
}

void DialogManagerTemp::RecoveryDialog(DialogType type) {
    const Ref<BaseDialog> dialog = Find(type);
    if (!dialog) return Note(type, " is not be create !");
    if (!dialog->isCanOpen) return Note(type, " is Anim Openning , so cant be Open!");
    dialog->isOpenning = true;
    OpenningDialog.push_back(type);
    dialog->Recover();
    MessageDispatcher::SendMessage(MessageDispatcherType::RecoverDlg, type);
    Note(type, " has been Recovery !");
}

/// None of them calls another one back.
void DialogManagerTemp::CloseAllDialogs() {
    DebugUtils::Log(DebugType::UI, "Close All Dialog !");
    ReturnDialogStack.clear();
    for (const auto all = dialogRegisterDic; const auto& [type, dialog] : all) {
        if (!dialog || !dialog->isOpenning) continue;
        dialog->isCanClose = true;  // also one that is still coming in
        CloseDialog(type, false, false);
    }
    MessageDispatcher::SendMessage(MessageDispatcherType::CloseAllDialogs);
    OpenningDialog.clear();
}

void DialogManagerTemp::ShowDialogAndPopAll(DialogType type, const PanelData& obj) {
    CloseAllDialogs();
    ShowDialog(type, obj);
}

void DialogManagerTemp::Mask(bool on) {
    DlgMask->SetActive(on);
    Single<GlobalVariables>()->IsMaskDialog = on;
}

void DialogManagerTemp::MaskForStreak() {
    const Ref<DialogManagerTemp> dialogs = Instance();
    if (!dialogs || !UserDataManager::Instance()->GetIsComboing() || Single<GlobalVariables>()->ComboNum() < 1) return;
    dialogs->MaskAllDlg();
    dialogs->After(0.3f, [self = dialogs.Get()] { self->CancelMaskAllDlg(); });
}

void DialogManagerTemp::UpdateCanvasCamera() {
    for (const auto& camera : engine::FindAll<engine::Camera>()) {
        if (camera->GetObject().tag != "UICamera") continue;
        engine::Canvas& canvas = *Get<engine::Canvas>();
        canvas.space = engine::CanvasSpace::Camera;
        canvas.camera = camera;
        canvas.distance = 3.5f;
        canvas.sortingLayer = engine::SortingLayer(UIConfig::SORTING_LAYER_UI);
        canvas.sortingOrder = UIConfig::DialogSortingOrder;
        return canvas.Fit();
    }
}

bool DialogManagerTemp::TakeBackKey() {
    if (ReturnDialogStack.empty()) return false;
    const Ref<BaseDialog> top = Find(ReturnDialogStack.back());
    if (top && top->isOpenning) top->PressEsc();
    return true;
}

}  // namespace Match3Core
