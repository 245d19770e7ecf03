/*
 * Keeps the code of one cell in the editor's grid and turns clicks into changes of it. A click on
 * a piece toggles it in the code, and SetCellElement then rebuilds the pictures and reports to the
 * Editor. Area corners and spawners belong to the board, so those clicks go straight to the
 * Editor, whose refresh brings back the markers and flags.
 */
#include "game/Match3Core/levels/editor/EditorCell.h"

#include "engine/core/Log.h"
#include "game/Match3Core/levels/editor/Editor.h"

namespace Match3Core {

REGISTER(EditorCell)

using engine::Log;
using engine::Ref;

namespace {
constexpr int baseOrder = 0, markerOrder = 6;
// These are indices into EditorElementGenerator::layers, which run back to front. The table
// depends on the order of CellLayer's members and of those layers, so a change to either must be
// made here too.
constexpr int orderOf[] = {3, 2, 4, 1, 5};  // by CellLayer

void DestroyAll(std::vector<Ref<EditorElement>>& elements) {
    // The caller's list is already empty when the first element is destroyed.
    for (const auto& element : std::exchange(elements, {}))
        if (element) engine::Destroy(Ref<engine::Object>(&element->GetObject()));
}
}  // namespace

void EditorCell::SetCellElement(int code) {
    // Negative codes stay whole; others keep their last nine digits, so 1'000'000'205 becomes 205.
    flag = code < 0 ? code : code % 1'000'000'000;
    DestroyAll(pieces_);
    const auto add = [&](std::string name, int order, int piece) {
        pieces_.push_back(EditorElementGenerator::Instance()->Create(std::move(name), order, row, col));
        pieces_.back()->CreateStandard(piece);
    };
    if (flag < 0) add("BaseElement", baseOrder, flag);
    for (CellLayer layer : engine::MembersOf<CellLayer>())
        if (const int piece = CellCode::PieceIn(flag, layer))
            add(fmt::format("{}Element", engine::NameOf(layer)), orderOf[int(layer)], piece);
    ground->color.a = flag < 0 ? 0.12f : 1;
    // This also runs for each cell while RefreshBoard builds the grid, so row and col must be set
    // before a code is.
    Editor::Instance()->SetBoardCellData(*this);
}

void EditorCell::SetBaseElement(int code) { SetCellElement(CellCode::Toggle(flag, code)); }

void EditorCell::SetLayer(CellLayer layer, int code) {
    // A code that is not positive, or that belongs to another layer, changes nothing.
    if (code > 0 && CellCode::LayerOf(code) == layer) SetCellElement(CellCode::Toggle(flag, code));
}

Ref<EditorElement> EditorCell::AddMarker(std::string name) {
    return markers_.emplace_back(EditorElementGenerator::Instance()->Create(std::move(name), markerOrder, row, col));
}

void EditorCell::ClearMarkers() {
    DestroyAll(markers_);
    // The flags go with the markers, because Editor::RefreshMarkers sets both anew from the board.
    pathFlag = transFlag = areaStartFlag = areaEndFlag = 0;
}

// `marked` is the area that already has this kind of corner here. The same number takes the corner
// away, any other puts the corner of area `number` here.
void EditorCell::SetAreaCorner(int number, int marked, Pos Area::* corner) {
    if (marked == number)
        Editor::Instance()->RemoveBoardAreaData(number, corner);
    else
        Editor::Instance()->SetBoardAreaData(number, corner, Place());
}

void EditorCell::SetCreaterElement(int kind, int probability) {
    Editor::Instance()->SetBoardCreaterData(Place(), kind, probability);
}

// A click on the area's own corner removes it. If other areas hold both kinds of corner here,
// nothing happens. Otherwise a cell that starts area 2 can only end area 3, and one that ends area
// 2 can only start it; a free cell ends area 3 if that has a start, and starts it if not.
void EditorCell::ClickArea(int number) {
    if (areaStartFlag == number) return SetAreaStartElement(number);
    if (areaEndFlag == number) return SetAreaEndElement(number);
    if (areaStartFlag && areaEndFlag) return;
    // At a corner of another area this one has its opposite.
    const bool ends = areaStartFlag || (!areaEndFlag && Editor::Instance()->HasAreaStart(number));
    ends ? SetAreaEndElement(number) : SetAreaStartElement(number);
}

void EditorCell::ClickPiece(int code) {
    if (code < 0)
        SetBaseElement(code);
    else if (code < 1'000'000'000)
        SetLayer(CellCode::LayerOf(code), code);
    Log::Debug("Click EditorCell {}, {} flag {}", row, col, flag);
}

void EditorCell::OnPointerDown() {
    Editor& editor = *Editor::Instance();
    Log::Debug("OnPointerDown");
    // Zero means that nothing is chosen, so the Editor does not hear of the press either.
    if (editor.currElement == 0) return Log::Debug("currFlag == 0");
    if (editor.currType == EditMode::Pieces) ClickPiece(editor.currElement);
    if (editor.currType == EditMode::Areas) ClickArea(editor.currElement);
    if (editor.currType == EditMode::Spawners) SetCreaterElement(editor.currElement, editor.currExtra);
    editor.CellPressed(*this);
}

void EditorCell::OnPointerEnter() { Editor::Instance()->CellEntered(*this); }

void EditorCell::OnPointerUp() { Editor::Instance()->EndDrawing(); }

}  // namespace Match3Core
