#pragma once

#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

/// A gadget that lies over two by two cells and hangs at the upper left one. In each of the four stands a piece that
/// only hands hits on to it; they leave with it.
class CoverOfFour : public LayeredBehaviour {
public:
    void Init() override { ElementBehaviourExtensions::SetTopElementBlocked(*this); }
    /// What the level lists for the cell of one.
    template <class Record>
    static std::vector<int> ColorsOf(const Element& piece, const std::vector<Record>& records,
                                     std::vector<int> Record::* colors) {
        for (const Record& record : records)
            if (record.Position.x == piece.col && record.Position.y == piece.row) return record.*colors;
        return {};
    }

protected:
    engine::Vec3 Middle() const { return element->position + engine::Vec3(0.5f, -0.5f, 0) * Board::CellSize; }
    void Gone() override;
    /// It takes no hit for so long.
    void Rest(float seconds);
};

}  // namespace Match3Core
