#pragma once
#include "engine/core/Fields.h"
#include "game/match3_classic/model/Flags.h"
#include "game/shared/math/IntVector2.h"
#include "game/shared/math/QzMath.h"

namespace QzMatch3 {

class Match3Game;
class Slot;
class SlotComponent;

/// One of several advances within a step: a piece that arrives early spends the rest of the time on its next way.
struct UpdateParams {
    int udpateIteration = 0;
    float deltaTime = 0;
};
struct UpdateResult {
    bool wasTraveling = false;
    float leftOverDeltaTime = 0;
};

struct GravitySettings {
    FIELDS(GravitySettings, engine::Record, gravity, maxVelocity, gravityRange, minVelocityRange,
           minTimeStoppedBeforeMatch)
    float gravity = 0;
    float maxVelocity = 0;                              // in slots a second
    QzMath::FloatRange gravityRange, minVelocityRange;  // in the lowest and the highest row
    float minTimeStoppedBeforeMatch = 0.1f;
};

/// The fall of a piece from slot to slot.
class ChipPhysics {
public:
    engine::Vec2 movingFrom{0}, movingTo{0}, currentPosition{0}, velocity{0};
    bool isActive = false;
    bool isFalling = false;  // it has fallen at some time
    float lastMoveTime = -2;
    int64_t lastMoveFrameIndex = -2;

    float speed() const { return std::max(velocity.x, velocity.y); }
    void SetSpeed(float speed) { velocity = {speed, speed}; }
    bool isArrivedToDestination() const;
    void StartMove(engine::Vec2 movingFrom, engine::Vec2 movingTo, int64_t frameIndex, float currentTime);
    UpdateResult OnUpdate(SlotComponent& piece, UpdateParams params);
};

struct PipeSettings {
    struct ColorSettings {
        FIELDS(ColorSettings, engine::Record, color)
        engine::Color color;
    };
    FIELDS(PipeSettings, engine::Record, gravity, maxVelocity, minVelocity, maxContinueVelocity, scale, orthoScale,
           pipeScale, offsetPosition, offsetCurve, colorSettings)
    float gravity = 10, maxVelocity = 0, minVelocity = 0, maxContinueVelocity = 0;
    float scale = 0.9f, orthoScale = 1;  // of a piece in a pipe, across its way and along it
    float pipeScale = 1.05f;             // of a pipe with a piece in it
    engine::Vec3 offsetPosition{0};
    engine::Curve offsetCurve;
    std::vector<ColorSettings> colorSettings;

    static const PipeSettings& Get();
    engine::Color GetColor(int index) const {
        return colorSettings.empty() ? engine::Color() : colorSettings[size_t(index) % colorSettings.size()].color;
    }
};

/// The way of a piece through a portal: into the entrance, and out of the exit.
class TeleporterAnimation {
public:
    /// The directions are those in which pieces fall in the two slots.
    struct MoveParams {
        const Match3Game& game;
        float initialSpeed = 0;
        IntVector2 positionToMoveFrom, directionToMoveFrom, positionToMoveTo, directionToMoveTo;
    };
    struct LinearMove {
        engine::Vec2 startPosition, endPosition;
        bool isEntrance = false;
    };
    std::array<LinearMove, 2> moves{};
    int activeMoveIndex = 2;
    engine::Vec2 currentPosition{0};
    float currentSpeed = 0;
    float lastMoveTime = -2;
    int64_t lastMoveFrame = -2;

    bool isActive() const { return activeMoveIndex < int(moves.size()); }
    bool isLeaving() const {
        return isActive() && !moves[size_t(activeMoveIndex)].isEntrance;
    }  // it comes out of the exit
    void StartMove(const MoveParams& mp);
    UpdateResult OnUpdate(SlotComponent& piece, UpdateParams params);
};

/// How a piece that gravity moves gets from slot to slot: it belongs to its new slot at once, and is seen to travel
/// there.
class PieceMotion {
public:
    bool isActive() const { return physics.isActive || teleportAnimation.isActive(); }
    Flags flags() const {
        using enum Flag;
        return If(isActive(), isSlotSwapSuspended | isSlotMatchingSuspended | isSlotGravitySuspended | isMoving |
                                  isMoveByConveyorSuspended);
    }
    int64_t lastMoveFrameIndex() const { return std::max(physics.lastMoveFrameIndex, teleportAnimation.lastMoveFrame); }
    float lastMoveTime() const { return std::max(physics.lastMoveTime, teleportAnimation.lastMoveTime); }
    const TeleporterAnimation& teleport() const { return teleportAnimation; }

    void OnCreatedBySlot(SlotComponent& piece, Slot& toSlot);
    void OnMovedBySlotGravity(SlotComponent& piece, Slot& fromSlot, Slot& toSlot, bool isFromPortal);
    /// False when a lock holds it in mid-air.
    bool Travel(SlotComponent& piece, float deltaTime);

    ChipPhysics physics;
    TeleporterAnimation teleportAnimation;

private:
    float TravelThroughPipes(SlotComponent& piece, float deltaTime);  // answers what it left over
};

/// What pickups and powerups do while nobody touches them.
class ChipJumpBehaviour {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, startOffset, offset, useStartScale, startScale, scale, rotationAngle, duration,
               animationCurve, delay, delayPerX)
        engine::Vec2 startOffset{0}, offset{0};
        bool useStartScale = false;
        engine::Vec2 startScale{1}, scale{0};
        float rotationAngle = 0;
        float duration = 0;
        engine::Curve animationCurve;
        float delay = 0;
        float delayPerX = 0;  // later by so much for each unit to the right: a wave across the board
    };
    struct BoardClock {
        float time = 0;
        int columns = 0;
    };
    /// Poses the piece while it jumps; between its jumps others may. With a delay all jump to the board's clock, and
    /// one that comes too late for its turn waits for the next.
    void Update(const Settings& settings, BoardClock clock, float deltaTime, struct TransformBehaviour& transform);

    bool isActive = true;

private:
    enum class Stage { Start, AwaitingTurn, Delayed, Jumping };
    struct Reading {
        int period = 0;
        float time = 0;  // within it
    };
    static Reading Read(const Settings& settings, BoardClock clock);
    void StartCycle(const Settings& settings, BoardClock clock);
    bool IsReady(const Settings& settings, BoardClock clock, float deltaTime, float phase);

    Stage stage_ = Stage::Start;
    Reading seen_;
    float time_ = 0;  // of its delay, and then of its jump
};

}  // namespace QzMatch3
