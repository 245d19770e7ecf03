#pragma once
#include "game/match3_classic/views/pieces/PieceCreatorPool.h"
#include "game/match3_classic/views/tiles/ObstacleRenderers.h"
#include "game/match3_classic/views/transports/ConveyorBeltBehaviour.h"
#include "game/match3_classic/views/transports/JumpRampBehaviour.h"

namespace QzMatch3 {

class ConveyorBeltBoardComponent;
class Match3Particles;
class SlotComponent;

/// Everything that moves pieces in other ways than a plain fall: pipes, conveyor belts, ramps, and the exits of the
/// board.
class Transports : public engine::Component {
    FIELDS(Transports, engine::Component, pools, conveyorSlotsRenderer, conveyorBorderRenderer, conveyorHoleRenderer)
public:
    engine::Ref<PieceCreatorPools> pools;
    engine::Ref<TilesBorderRenderer> conveyorSlotsRenderer, conveyorBorderRenderer;
    engine::Ref<BorderTilemapRenderer> conveyorHoleRenderer;

    struct Pipe {
        engine::Ref<PipeBehaviour> view;
        engine::Vec2 center;  // of its slot
        bool isExit;
        bool puffsAfterwards = false;              // as a portal's exit does; all others puff as the piece enters them
        bool isPassed = false, wasPassed = false;  // by a piece, in this frame and the one before
    };
    std::vector<Pipe> pipes;

    void Show(const Match3Game& game);
    engine::Ref<PipeBehaviour> CreatePipeDontAddToSlot() { return Create<PipeBehaviour>(PieceType::Pipe); }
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
    template <class T> engine::Ref<T> Create(PieceType type) { return pools->Create<T>(type, GetObject()); }
    // Pipes take their colours by `index`.
    void AddPipe(const Slot& slot, bool isExit, int index);
    void AddConveyorBelt(const Match3Game& game, const ConveyorBeltBoardComponent& belt, int index);
    void AddJumpRampToSlot(const Slot& slot) { AddArrows(slot, PieceType::JumpRamp); }
    void AddFallingElementExitToSlot(const Slot& slot) { AddArrows(slot, PieceType::FallingElementExit); }
    void AddArrows(const Slot& slot, PieceType type);
    void ShowConveyorFloor(const Match3Game& game) const;
    void FollowBelt(const Belt& belt);
    void Pass(engine::Vec2 center, bool isExit);
    static void SetPipeScale(const Pipe& pipe);
    static void Puff(const Pipe& pipe, Match3Particles& particles);

    std::vector<Belt> belts_;
};

}  // namespace QzMatch3
