#pragma once
#include <map>

#include "game/Match3Core/ui/BaseDialog.h"

namespace Match3Core {

/// The dialogs of a level: makes them, knows which are open, and brings back what a closed one had covered.
class DialogManagerTemp : public engine::Component {
    FIELDS(DialogManagerTemp, engine::Component, DlgParent)
public:
    static engine::Ref<DialogManagerTemp> Instance();

    engine::Ref<engine::Object> DlgParent;

    /// `closeType` goes first. A dialog that is open already is left alone.
    void ShowDialog(DialogType type, const PanelData& data = {}, DialogType closeType = DialogType::None);
    /// With `isCheckReturnList` the dialog's return rule follows.
    void CloseDialog(DialogType type, bool isAnim = true, bool isCheckReturnList = true);
    void CloseAllDialogs();
    void ShowDialogAndPopAll(DialogType type, const PanelData& data = {});

    bool IsDialogShowing() const { return IsDialogOpening() > 0; }
    int IsDialogOpening() const;
    engine::Ref<BaseDialog> Find(DialogType type) const;

    void Awake() override;
    void Update() override;

private:
    engine::Ref<BaseDialog> CreateDialog(DialogType type);
    void RecoveryDialog(DialogType type);
    void GiveBack();

    std::map<DialogType, engine::Ref<BaseDialog>> dialogRegisterDic;
    std::vector<DialogType> ReturnDialogStack;  // the top one last
};

}  // namespace Match3Core
