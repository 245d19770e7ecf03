#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/element/Throws.h"

namespace Match3Core {

/// Bursts at its last hit and throws sugar over the board. Sugar that finds no place counts at once.
class PinataBehaviour : public LayeredBehaviour {
    static constexpr int sugars = 3;
    static constexpr float moveSpeed = 5;  // units a second
    bool Accepts(const MatchState&) const override { return !element->removed && element->isDroped; }
    float Delay() const override { return 0.3f; }
    const char* Sound(int) const override { return "muju"; }
    void Struck(const MatchState&, int) override {
        if (!IsCanDestroy()) return;
        Board& board = *element->board;
        const std::vector<Cell*> targets = ProcessTool::GetTargetCellList(board, sugars);
        for (size_t i = targets.size(); i < sugars; ++i)
            TargetTool::UpdateTargetState(board, ElementType::Pinata_Sugar);
        for (Cell* target : targets)
            Throws::Throw(board, element->position, *target, ElementType::Pinata_Sugar,
                          glm::distance(element->position, board.GetPosition(target->row, target->col)) / moveSpeed);
    }
    void Gone() override {}  // its sugar counts
};
BEHAVIOUR(PinataBehaviour)

class PinataSugerBehaviour : public LayeredBehaviour {
    bool Accepts(const MatchState&) const override { return !element->removed; }
    float Delay() const override { return 0.3f; }
    void Struck(const MatchState&, int) override {
        TargetTool::UpdateTargetState(*element->board, ElementType::Pinata_Sugar, 0, element);
    }
    void Gone() override {}
};
BEHAVIOUR(PinataSugerBehaviour)

}  // namespace Match3Core
