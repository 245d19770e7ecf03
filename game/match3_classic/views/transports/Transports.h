#pragma once
#include "game/match3_classic/views/tiles/TilesBorderRenderer.h"
#include "game/match3_classic/views/transports/ConveyorBeltBehaviour.h"
#include "game/match3_classic/views/transports/JumpRampBehaviour.h"

namespace QzMatch3 {

class ConveyorBeltBoardComponent;
class Match3Particles;
class SlotComponent;

/// Everything that moves pieces in other ways than a plain fall: pipes, conveyor belts, ramps, and the exits of the
/// board. Its views are copies of its templates.
class Transports : public engine::Component {
    FIELDS(Transports, engine::Component, pipeTemplate, beltTemplate, rampTemplate, exitTemplate, conveyorFloor,
           conveyorOutline)
public:
    engine::Ref<PipeBehaviour> pipeTemplate;
    engine::Ref<ConveyorBeltBehaviour> beltTemplate;
    engine::Ref<JumpRampBehaviour> rampTemplate, exitTemplate;
    engine::Ref<TilesBorderRenderer> conveyorFloor, conveyorOutline;

    struct Pipe {
        engine::Ref<PipeBehaviour> view;
        engine::Vec2 center;  // of its slot
        bool isExit;
        bool puffsAfterwards = false;              // as a portal's exit does; all others puff as the piece enters them
        bool isPassed = false, wasPassed = false;  // by a piece, in this frame and the one before
    };
    std::vector<Pipe> pipes;

    void Show(const Match3Game& game);
    /// Pipes swell and puff while a piece passes; belts run.
    void Follow(const Match3Game& game, Match3Particles& particles);
    /// The cell in which a piece is seen while it comes onto the board or leaves it; none for others.
    std::optional<engine::Vec2> WindowOf(const SlotComponent& piece) const;

private:
    struct Belt {
        engine::Ref<ConveyorBeltBehaviour> view;
        const ConveyorBeltBoardComponent* belt;
        std::vector<engine::Vec2> cells;
        engine::Vec2 lastDirection;
    };
    void AddPortals(const Match3Game& game);
    void AddBelts(const Match3Game& game);
    void FollowBelt(const Belt& belt);
    void Pass(engine::Vec2 center, bool isExit);

    std::vector<Belt> belts_;
};

}  // namespace QzMatch3
