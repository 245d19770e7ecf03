#pragma once

#include <map>

#include "engine/ui/BackKey.h"
#include "game/Match3Core/ui/BaseDialog.h"

namespace Match3Core {

/// The dialogs of a level: makes them, knows which are open, and brings back what a closed one had covered.
class DialogManagerTemp : public engine::Component, public engine::BackKeyHandler {
    FIELDS(DialogManagerTemp, engine::Component, DlgParent, DlgMask, Open)

public:
    static engine::Ref<DialogManagerTemp> Instance();

    engine::Ref<engine::Object> DlgParent;
    engine::Ref<engine::Object> DlgMask;  // takes all touches

    std::string SceneName;  // of the scene that was loaded last

    /// `closeType` closes at once and waits below it. A dialog that is open already is left alone.
    void ShowDialog(DialogType type, const PanelData& obj = {}, DialogType closeType = DialogType::None);
    /// With `isCheckReturnList` the dialog's return rule follows.
    void CloseDialog(DialogType type, bool isAnim = true, bool isCheckReturnList = true);
    void RecoveryDialog(DialogType type);
    void CloseAllDialogs();
    void ShowDialogAndPopAll(DialogType type, const PanelData& obj = {});
    /// For scripts, to look at one.
    void Open(DialogType type) { ShowDialog(type); }

    bool IsDialogShowing() const { return !OpenningDialog.empty(); }
    engine::Ref<BaseDialog> Find(DialogType type) const;

    void MaskAllDlg() { Mask(true); }
    void CancelMaskAllDlg() { Mask(false); }
    /// Keeps touches out for a moment while the reward of a win streak waits.
    static void MaskForStreak();
    /// Lets the camera that is tagged "UICamera" show the dialogs, where a scene has one.
    void UpdateCanvasCamera();

    void Awake() override;
    bool TakeBackKey() override;  // for the top one
    void OnDestroy() override;

    // --- the game itself calls none of these ---
    int IsDialogOpening() const { return int(OpenningDialog.size()); }  // how many are open

private:
    engine::Ref<BaseDialog> CreateDialog(DialogType type);
    void Mask(bool on);

    std::map<DialogType, engine::Ref<BaseDialog>> dialogRegisterDic;
    std::vector<DialogType> ReturnDialogStack;  // the top one last
    std::vector<DialogType> OpenningDialog;     // a covered one stays in it
};

}  // namespace Match3Core
