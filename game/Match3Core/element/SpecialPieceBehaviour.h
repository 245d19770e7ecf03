#pragma once
#include "game/Match3Core/element/ElementBehaviour.h"

namespace Match3Core {

/// What the five special pieces share: they spring up, stir while they wait, and are told of when they go off.
class SpecialPieceBehaviour : public ElementBehaviour {
public:
    void Trigger(MatchState& hit) final;
    void InitRenderer(const InitRenderInfo& made) override;
    void InitRenderObj(const engine::Ref<engine::Object>& standByBomb) override;

protected:
    virtual void GoOff(Board& board, Cell& cell, const MatchState& hit) = 0;
    /// Its clip for the moment in which it appears, and the track of that.
    virtual std::pair<const char*, int> Entrance() const { return {"play1", 0}; }
};

}  // namespace Match3Core
