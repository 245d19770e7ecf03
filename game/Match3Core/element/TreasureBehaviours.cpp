#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/TargetTool.h"

namespace Match3Core {

/// The first hit opens a chest, the second breaks it. Left alone, an open one closes again at the end of the next turn.
class NullTreasureBehaviour : public LayeredBehaviour {
protected:
    bool Accepts(const MatchState&) const override { return !element->removed; }
    const char* Sound(int) const override { return IsCanDestroy() ? "JewelryBoxBroken" : "JewelryBoxOpen "; }
    void Struck(const MatchState&, int) override { element->isCanClose = false; }
    void Gone() override {}
};
BEHAVIOUR(NullTreasureBehaviour)

/// One with a pearl, which flies to its goal.
class TreasureBehaviour : public NullTreasureBehaviour {
    void Gone() override {
        TargetTool::UpdateTargetState(*element->board, ElementType::Treasure_0, element->position, ElementType::Pearl);
    }
};
BEHAVIOUR(TreasureBehaviour)

}  // namespace Match3Core
