#pragma once
#include <functional>
#include <vector>

#include "game/Match3Core/runtime/Element.h"

namespace Match3Core {

/// Everything that falls on a board. A piece falls from cell to cell along their paths; it belongs to the next cell as
/// soon as it sets out. An emptied cell draws the next piece in at once, so a whole column starts together, and keeps
/// its distances: what is left of a step when a piece arrives goes into its next hop, and a piece that arrives behind
/// another which still falls waits for it instead of coming to rest.
class Falls {
public:
    explicit Falls(Board& board) : board_(board) {}

    void Step(float seconds);
    bool Empty() const { return fallers_.empty(); }

    // see DropAndMoveTool
    bool CheckDrop(Cell& cell);
    void CheckUpDrop(Cell& cell);
    /// Its piece could set out now.
    static bool CheckCellCanDrop(const Cell& cell);
    /// Sends the cell's piece into the target; without a target a new piece enters the cell.
    void NewDrop(Cell& cell, Cell* targetCell);

    /// Once all obstacles are gone, a piece could get into the cell, given the cells that have one.
    bool CouldReach(Cell& cell, const std::function<bool(const Cell&)>& has) const;

    // --- the game itself calls none of these ---
    void Clear() { fallers_.clear(); }

private:
    enum class Way { Straight, Entering, IntoPortal, OutOfPortal };
    struct Faller {
        engine::Ref<Element> piece;
        Cell* cell;       // that it falls into
        engine::Vec3 to;  // where this part of its way ends
        Way way;
        float time;  // of this step that is left to it
    };
    bool MoveOn(Faller& faller);  // until its time is over or it arrives; answers whether it arrived
    static void TraceArrival(const Faller& faller);
    static void Lose(const Faller& faller);
    bool Waits(const Cell& cell) const;
    void Rest(const engine::Ref<Element>& piece, Cell& cell);

    void MoveOneElement(Cell& from, Cell& into);
    bool MaySlide(const Cell& from, const Cell& into) const;
    void SlideIn(Cell& cell);
    void Enter(Cell& head);
    void Begin(const engine::Ref<Element>& piece, Cell& cell, engine::Vec3 to, Way way);

    Board& board_;
    std::vector<Faller> fallers_, arrived_;  // the second one is empty between steps
    float rest_ = 0;                         // of the step, for what sets out now
};

}  // namespace Match3Core
