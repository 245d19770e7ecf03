#pragma once
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "game/Match3Core/levels/editor/EditorBoard.h"
#include "game/shared/ComponentPool.h"

namespace Match3Core {

/// The screen on which designers draw levels: `wrenchvale --screen LevelEditor`. It writes the files that the game
/// plays, and none that could not be played.
class Editor : public engine::Component {
    FIELDS(Editor, engine::Component, levelInput, widthInput, heightInput, pageInput, moveInput, markInput,
           createrInput, hardDrop, pageIndex, message, board, modes, kinds, palette, numbers, weights, targets,
           BtnLoadClicked, BtnSaveClicked, BtnPreviousClicked, BtnNextClicked, BtnPageSetClicked, BtnSizeSetClicked,
           ElementClicked, AddLevel)
public:
    void Begin() override;

    void BtnLoadClicked();
    void BtnSaveClicked();
    void BtnPreviousClicked() { ShowBoard(draft_.shown - 1); }
    void BtnNextClicked() { ShowBoard(draft_.shown + 1); }
    /// New, empty boards: as many as `pageInput` says.
    void BtnPageSetClicked();
    /// An empty board in place of the shown one.
    void BtnSizeSetClicked();
    /// Chooses what the next clicks place: a piece's code or, among the spawners, a kind.
    void ElementClicked(int code);
    /// Writes all levels anew, after a change of their format.
    void AddLevel();

    engine::Ref<engine::InputField> levelInput, widthInput, heightInput, pageInput, moveInput, markInput, createrInput;
    engine::Ref<engine::DropDown> hardDrop;
    engine::Ref<engine::Label> pageIndex, message;
    engine::Ref<EditorBoard> board;
    engine::Ref<engine::ToggleGroup> modes, kinds;  // toggles that bear the names of modes, and of layers
    engine::Ref<engine::Object> palette, numbers, weights, targets;  // their first child is the template of the others

private:
    void ShowLevel();
    void ShowBoard(int index);
    void ShowPalette();
    void Clicked(IntVector2 at, bool dragged);
    void Say(const std::string& text, bool isProblem = false);
    /// Fills the level's record from the fields.
    void TakeFields();
    bool Save();

    LevelDraft draft_;
    int element_ = 1;      // what a click places
    bool placing_ = true;  // what a stroke does, by its first cell
    ComponentPool pieces_, weightRows_, targetRows_;
};

}  // namespace Match3Core
