#pragma once
#include "engine/render/Sprite.h"
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/model/ConveyorBelts.h"
#include "game/match3_classic/views/BoardBrush.h"

namespace QzMatch3 {

/// The mouth of a pipe beside a slot, where pieces leave the board or come back.
struct PipeBehaviour {
    engine::Vec2 center;     // of the slot
    engine::Vec2 direction;  // in which pieces pass
    bool isExit;             // they come out of it
    engine::Color color;     // both ends have the same
    float passing = 0;       // 1 while a piece is in it, then it shrinks back

    engine::Vec2 Mouth() const { return center + direction * (isExit ? -0.5f : 0.5f); }
};

/// Everything that moves pieces in other ways than a plain fall: pipes, conveyor belts, ramps, and the exits of the
/// board.
class Transports {
public:
    void Show(Match3Game& game);
    void Update(Match3Game& game, float deltaTime);
    void Draw(const BoardBrush& brush) const;
    /// The cell in which a piece is seen while it comes onto the board or leaves it; none for others.
    std::optional<engine::Vec2> WindowOf(const SlotComponent& piece) const;
    const std::vector<PipeBehaviour>& pipes() const { return pipes_; }

private:
    struct ConveyorBeltBehaviour {
        const ConveyorBeltBoardComponent* belt;
        std::vector<engine::Vec2> cells, directions;
        engine::Color color;
    };
    struct JumpRampBehaviour {
        engine::Vec2 place, direction;
        bool isExit;  // of the board
    };
    void AddBelt(const Match3Game& game, const ConveyorBeltBoardComponent& belt);
    void DrawBelt(const BoardBrush& brush, const ConveyorBeltBehaviour& belt) const;
    void Pass(Match3Game& game, engine::Vec2 center, bool isExit);

    std::vector<PipeBehaviour> pipes_;
    std::vector<ConveyorBeltBehaviour> belts_;
    std::vector<JumpRampBehaviour> ramps_;
    float time_ = 0;
};

}  // namespace QzMatch3
