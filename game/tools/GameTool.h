#pragma once
#include "engine/ui/Label.h"

namespace Match3Core {

/// Developers' buttons that turn designers' workbooks into the game's configuration, with the generators that lie
/// beside them in the data folder: `wrenchvale --screen GameTool`.
class GameTool : public engine::Component {
    FIELDS(GameTool, engine::Component, output, BtnExcelToJsonClicked, BtnTaskExcelToJsonClicked,
           BtnLanguageExcelToJsonClicked, BtnShopExcelToJsonClicked, BtnSaleExcelToJsonClicked,
           BtnItemExcelToJsonClicked, BtnIdleActionExcelToJsonClicked, BtnAddMovesExcelToJsonClicked,
           BtnRoleExcelToJsonClicked, BtnEditorExcelToJsonClicked)
public:
    engine::Ref<engine::Label> output;

    void BtnExcelToJsonClicked();
    void BtnTaskExcelToJsonClicked();
    void BtnLanguageExcelToJsonClicked();
    void BtnShopExcelToJsonClicked();
    void BtnSaleExcelToJsonClicked();
    void BtnItemExcelToJsonClicked();
    void BtnIdleActionExcelToJsonClicked();
    void BtnAddMovesExcelToJsonClicked();
    void BtnRoleExcelToJsonClicked();
    void BtnEditorExcelToJsonClicked();

private:
    /// What is called; the three paths lie below the data folder.
    struct ProcessStartInfo {
        std::string_view script, workbook, outputFolder;
        bool logsArguments = false;
    };
    void Export(const ProcessStartInfo& info);
};

}  // namespace Match3Core
