#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

namespace {
/// Holds the piece below it fast and takes its hits. Once it is gone the piece falls, matches or goes off.
class CoverBehaviour : public LayeredBehaviour {
protected:
    void Gone() override {
        Board& board = *element->board;
        Cell& cell = *element->GetCurrentCell();
        const Ref<Element> piece = cell.element;
        if (!piece) return DropAndMoveTool::CheckUpDrop(board, cell);
        if (piece->removed || piece->IsMoving()) return;
        if (Match3Logic::Instance()->BombAutoBomb && piece->IsBomb()) return piece->Explode(cell.isHavaGrass, -1);
        if (!DropAndMoveTool::CheckDrop(board, cell)) RemoveMatchTool::RemoveMatch(board, piece);
    }
};
}  // namespace

/// A piece below bramble still takes part in matches, which wear the bramble down.
class BrambleBehaviour : public CoverBehaviour {
    const char* Sound(int) const override { return "rattan_match"; }
    void Gone() override {
        LayeredBehaviour::Gone();
        CoverBehaviour::Gone();
    }
};
BEHAVIOUR(BrambleBehaviour)

/// Matches beside it wear it down, one layer at a time however many there are. It may hide a butterfly.
class HoneyBehaviour : public CoverBehaviour {
    bool Accepts(const MatchState&) const override {
        return !element->removed || element->GetCurrentCell()->DestroyBlock;
    }
    const char* Sound(int) const override { return "honey_match"; }
    void Gone() override {
        Cell& cell = *element->GetCurrentCell();
        if (cell.HaveButterfly()) ProcessTool::ProcessButterFly(*element->board, cell.element);
        CoverBehaviour::Gone();
    }
};
BEHAVIOUR(HoneyBehaviour)

}  // namespace Match3Core
