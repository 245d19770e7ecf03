#pragma once
#include <optional>

#include "game/Match3Core/element/CoverOfFour.h"
#include "game/Match3Core/element/Detailed.h"
#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

/// A gadget with marks in colours: a match of its colour takes one, a blast the first that is left.
class ColoredMarks : public CoverOfFour, public Detailed {
protected:
    bool MindsWholeBlocks() const override { return false; }
    void InitRenderer(const InitRenderInfo& made) override;
    bool Accepts(const MatchState& hit) const override { return !element->removed && MarkFor(hit); }
    void Struck(const MatchState& hit, int before) override;

    /// The colours, from 0, as the level lists them for the gadget at a cell.
    virtual std::vector<int> ColorsAt(const BoardData& level, Pos cell) const = 0;
    virtual void Taken(int mark) {}
    virtual bool IsBlast(const MatchState& hit) const = 0;
    /// Which one a hit takes.
    std::optional<int> MarkFor(const MatchState& hit) const;

    static constexpr int out = -1;
    std::vector<int> marks;  // by colour, or `out`
};

}  // namespace Match3Core
