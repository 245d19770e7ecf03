#pragma once

#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "game/Match3Core/levels/editor/BoardDraft.h"
#include "game/Match3Core/levels/editor/EditorCell.h"
#include "game/shared/ComponentPool.h"

namespace Match3Core {

/// What a click on a cell edits.
ENUM(EditMode, int, Pieces, Paths, Groups, Areas, Spawners, Belts, Walkers, Walls, IceCubes, RingTargets, Records)

/// The screen on which designers draw levels: `wrenchvale --screen LevelEditor`. It writes the files that the game
/// plays, and none that could not be played. Editor.cpp has the level, EditorTools.cpp what a click places,
/// EditorGrid.cpp shows the board, and EditorMarks.cpp writes what is marked on it.
class Editor : public engine::Component {
    FIELDS(Editor, engine::Component, levelInput, widthInput, heightInput, pageInput, moveInput, recordInput, marks,
           hardDrop, IceDrop, BoxDrop, CloudDrop, GreenBrambleDrop, RedBrambleDrop, HoneyDrop, CollectDrop, DoorDrop,
           ButtonDrop, TreasureDrop, NullTreasureDrop, WallDrop, pageIndex, message, boardRoot, cellTemplate, tabs,
           pages, kinds, palette, spawners, weights, skills, targets, BtnLoadClicked, BtnSaveClicked,
           BtnPreviousClicked, BtnNextClicked, BtnPageSetClicked, BtnSizeSetClicked, ElementClicked, BtnIceClicked,
           BtnBoxClicked, BtnButtonClicked, BtnTreasureClicked, BtnNullTreasureClicked, BtnCloudClicked,
           BtnGreenBrambleClicked, BtnRedBrambleClicked, BtnHoneyClicked, BtnCollectClicked, BtnDoorClicked,
           BtnPathClicked, BtnTransClicked, BtnAreaClicked, BtnTransporterClicked, BtnCatClicked, BtnCreaterClicked,
           BtnHardClicked, SelectMode, AddLevel)

public:
    using Input = engine::Ref<engine::InputField>;

    static engine::Ref<Editor> Instance();

    Input levelInput, widthInput, heightInput, pageInput, moveInput, recordInput;
    std::vector<Input> markInput;  // the numbers of paths, groups, areas, belts and walkers' ways, found below `marks`
    std::vector<Input> targetInputList, probabilityInputList, skillProbabilityInputList, createrInputList;
    engine::Ref<engine::DropDown> hardDrop, IceDrop, BoxDrop, CloudDrop, GreenBrambleDrop, RedBrambleDrop, HoneyDrop,
        CollectDrop, DoorDrop, ButtonDrop, TreasureDrop, NullTreasureDrop, WallDrop;
    engine::Ref<engine::Label> pageIndex, message;
    engine::Ref<engine::Object> marks, boardRoot, pages;
    engine::Ref<EditorCell> cellTemplate;
    engine::Ref<engine::ToggleGroup> tabs, kinds;  // toggles that bear the names of pages, and of layers
    engine::Ref<engine::Object> palette, spawners, weights, skills,
        targets;  // their first child is the others' template

    int currElement = 0;  // a code, the number of a way or area, or a spawner's kind
    EditMode currType = EditMode::Pieces;
    int currExtra = 0;  // a spawner's chance
    LevelData levelData;

    // --- the level ---
    void BtnLoadClicked();
    void BtnSaveClicked() { Save(); }
    void BtnPreviousClicked() { RefreshBoard(shown_ - 1); }
    void BtnNextClicked() { RefreshBoard(shown_ + 1); }
    /// New, empty boards: as many as `pageInput` says.
    void BtnPageSetClicked();
    /// An empty board with a path down each column, in place of the shown one.
    void BtnSizeSetClicked();
    void BtnHardClicked(int idx);
    /// Writes levels 1 to 160 anew, after a change of their format.
    void AddLevel();

    // --- what the next clicks place ---
    void ElementClicked(int idx) { Select(EditMode::Pieces, idx); }
    void BtnIceClicked();
    void BtnBoxClicked();
    void BtnButtonClicked();
    void BtnTreasureClicked();
    void BtnNullTreasureClicked();
    void BtnCloudClicked();
    void BtnGreenBrambleClicked();
    void BtnRedBrambleClicked();
    void BtnHoneyClicked();
    void BtnCollectClicked();
    void BtnDoorClicked();
    void BtnPathClicked() { Select(EditMode::Paths, NumberIn(markInput[0])); }
    void BtnTransClicked() { Select(EditMode::Groups, NumberIn(markInput[1])); }
    void BtnAreaClicked() { Select(EditMode::Areas, NumberIn(markInput[2])); }
    void BtnTransporterClicked() { Select(EditMode::Belts, NumberIn(markInput[3])); }
    void BtnCatClicked() { Select(EditMode::Walkers, NumberIn(markInput[4])); }
    void BtnCreaterClicked(int idx);
    void SelectMode(EditMode mode) { Select(mode, 1); }  // for those without a number

    // --- for its cells ---
    void SetBoardCellData(const EditorCell& cell);
    /// Gives the area whose `index` is `number` a corner, `&Area::start` or `&Area::end`, or takes it away.
    void SetBoardAreaData(int number, Pos Area::* corner, Pos cell);
    void RemoveBoardAreaData(int number, Pos Area::* corner);
    bool HasAreaStart(int number);
    /// Takes the spawner away where there is one.
    void SetBoardCreaterData(Pos cell, int kind, int probability);
    /// The cell has done what it can do itself.
    void CellPressed(EditorCell& cell);
    void CellEntered(EditorCell& cell);
    void EndDrawing();

    void Awake() override;
    void Begin() override;
    void Update() override;

private:
    static int NumberIn(const Input& field, int otherwise = 0);
    static ComponentPool PoolOf(const engine::Ref<engine::Object>& parent);
    static engine::Ref<engine::Sprite> SpawnerPicture(int kind);  // none for a kind that does not exist
    BoardData& Shown() { return levelData.boardData[shown_]; }

    void MakeRows();
    void ShowLevel();
    bool Save();
    void Say(const std::string& text, bool isProblem = false);

    void MakeTools();
    void ShowPalette();
    void Select(EditMode mode, int element);
    void SelectVariant(const engine::Ref<engine::DropDown>& drop, std::initializer_list<int> codes);

    void RefreshBoard(int index);
    void RefreshMarkers();
    void MarkWays();
    EditorCell& CellAt(Pos place) { return *board[Shown().IndexOf(place.y, place.x)]; }
    NumberedWays* WaysOf(EditMode mode);  // none for the other modes
    void PathDataToSaveData() { pathList.SaveTo(Shown().pathList); }
    void TransDataToSaveData() { transList.SaveTo(Shown().transList); }
    void TransporterPathDataToSaveData() { transporterPathList.SaveTo(Shown().transporterPathList); }
    void CatPathDataToSaveData() { catPathList.SaveTo(Shown().catPathList); }

    int shown_ = 0;
    std::vector<engine::Ref<EditorCell>> board;
    NumberedWays pathList, transList, transporterPathList, catPathList;
    bool drawing = false;
    engine::Ref<EditorCell> pointed_;  // while drawing
    engine::Vec2 pointer_{0, 0};       // the same in cells, also beside the board
    ComponentPool pieces_;
};

}  // namespace Match3Core
