#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/core/RecycledList.h"
#include "game/Match3Core/runtime/Element.h"
#include "game/Match3Core/runtime/MessageDispatcher.h"

namespace Match3Core {

/// The blast behind a hit; its neighbours' side hits leave out what it reaches itself.
struct BombInfo {
    ElementDealType type = ElementDealType::None;
    IntVector2 posLeftUP, posRightDown;  // the corners of an area (x column, y row)
    int bombColOrRow = 0;                // the line of a rocket
    int row = 0, col = 0;                // the target of a flying bomb or booster
    IntVector2 middle;                   // of the cross that a flying bomb hits as it sets out
};

/// A hit as the piece's behaviour gets it.
struct MatchState {
    Board* board = nullptr;
    Cell* cell = nullptr;                        // the cell that was hit, or that of the large piece which covers it
    engine::Ref<Element> element;                // the piece that was hit
    ElementType triggerByType = ElementType(0);  // what caused it; None when nobody says
    ElementDealType dealType = ElementDealType::None;
    int triggerColor = 0;    // the colour that a bomb acts on, -1 for none
    bool grassFlag = false;  // the hit spreads grass
};

/// A request to hit one cell.
struct ElementRemoveInfo {
    Cell* cell = nullptr;
    bool force = false;  // removes a special piece without setting it off
    bool showAnim = true;
    bool grassFlag = false;  // spreads grass into the cell
    float delay = 0.1f;      // until the piece is gone and what lies above may fall
    std::optional<BombInfo> bombInfo;
    ElementType ChangeToBomb = ElementType::None;  // the special piece that takes its place
    ElementType RemoveFrom = ElementType::None;    // what caused it
    bool isCollect = false;                        // counts for a goal that still needs it
    ElementDealType dealType = ElementDealType::None;
};

/// Hits for a list of cells, one after the other or all at once.
struct RemoveElementListMessage {
    engine::RecycledList<ElementRemoveInfo> list;
    Board* board = nullptr;
    float delayTime = 0;       // between two hits
    float delayStartTime = 0;  // before the first
    ElementType removeFromType = ElementType::None;
    std::function<void()> action;  // a second after the last
};

/// Removes one wall of a cell: Up and Down name its side, Left and Right the side across from it.
struct WallRemoveInfo {
    Cell* targetCell = nullptr;
    Direction removeFromDir = Direction::Mix;
};

/// A swap of two neighbours. With `checkMatch` it must achieve something or it is undone.
struct SwitchMessage {
    Board* board = nullptr;
    engine::Ref<Element> element1, element2;
    bool checkMatch = true;
    Direction dir = Direction::Mix;  // from the first to the second
};

/// Something that acts once at the end of every turn in which something was destroyed.
class IRoundEnd {
public:
    virtual ~IRoundEnd() = default;
    virtual void RoundEnd() = 0;
};

}  // namespace Match3Core
