#include "game/Match3Core/element/CoverOfFour.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/element/Throws.h"

namespace Match3Core {

/// Its last hit throws jewels onto places that the level names. What finds no place counts at once.
class RingGeneratorBehaviour : public CoverOfFour {
    static constexpr int jewels = 3;
    bool Accepts(const MatchState&) const override { return !element->removed; }
    float Delay() const override { return 0.3f; }
    void Struck(const MatchState&, int) override {
        if (!IsCanDestroy()) return;
        Board& board = *element->board;
        std::vector<Cell*> places;
        for (const RingTargetPosData& place : board.data.ringPositions)
            if (Cell* cell = board.GetCell({place.Position.x, place.Position.y});
                cell && !cell->Blocked() && cell->element && !cell->HaveJewel())
                places.push_back(cell);
        engine::Random::Play().Shuffle(places);
        for (int i = 0; i < jewels; ++i) {
            if (i >= int(places.size())) {
                TargetTool::UpdateTargetState(board, ElementType::Jewel);
                continue;
            }
            places[i]->isBlocked = true;
            Throws::Throw(board, Middle(), *places[i], ElementType::Jewel, 0.4f);
        }
    }
};
BEHAVIOUR(RingGeneratorBehaviour)

}  // namespace Match3Core
