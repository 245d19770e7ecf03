#pragma once

#include "engine/ui/Touches.h"
#include "game/Match3Core/levels/CellCode.h"
#include "game/Match3Core/levels/editor/EditorElement.h"
#include "game/Match3Core/levels/LevelData.h"

namespace Match3Core {

/// A cell of the editor's grid: the pieces of its layers, and the markers of what else the board says about it.
class EditorCell : public engine::Component, public engine::TouchHandler {
    FIELDS(EditorCell, engine::Component, ground)

public:
    engine::Ref<engine::Image> ground;
    int row = 0, col = 0;
    int flag = 0;                                                         // its code
    int pathFlag = 0, transFlag = 0, areaStartFlag = 0, areaEndFlag = 0;  // the numbers of what it belongs to, or 0

    Pos Place() const { return {col, row}; }

    /// Takes a whole code.
    void SetCellElement(int code);
    // Each puts a piece into its layer, or takes it out if it is there already. A hole or port stands alone.
    void SetBaseElement(int code);
    void SetMiddleElement(int code) { SetLayer(CellLayer::Middle, code); }
    void SetBottomElement(int code) { SetLayer(CellLayer::Bottom, code); }
    void SetTopElement(int code) { SetLayer(CellLayer::Top, code); }
    void SetLastElement(int code) { SetLayer(CellLayer::Last, code); }
    void SetFirstElement(int code) { SetLayer(CellLayer::First, code); }

    // Each marks it, or takes the mark away that it has already.
    void SetAreaStartElement(int number) { SetAreaCorner(number, areaStartFlag, &Area::start); }
    void SetAreaEndElement(int number) { SetAreaCorner(number, areaEndFlag, &Area::end); }
    void SetCreaterElement(int kind, int probability);

    engine::Ref<EditorElement> AddMarker(std::string name);
    void ClearMarkers();

    void OnPointerDown();
    void OnPointerEnter();  // while it is held
    void OnPointerUp();
    void OnTouchDown(const engine::Touch&) override { OnPointerDown(); }
    void OnTouchUp(const engine::Touch&) override { OnPointerUp(); }

private:
    void SetLayer(CellLayer layer, int code);
    void SetAreaCorner(int number, int marked, Pos Area::* corner);
    void ClickPiece(int code);
    void ClickArea(int number);

    std::vector<engine::Ref<EditorElement>> pieces_, markers_;
};

}  // namespace Match3Core
