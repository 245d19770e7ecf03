/*
 * Carries pieces from slot to slot, by falling or through the two pipes of a portal, and times
 * their idle jump. The slot's gravity or a generator starts a move; PieceMotion picks the way and
 * takes the speed over from the last one. Travel then spends each time step, and on arrival asks
 * the slot for the next move, so a long fall does not halt at slot borders. The frame of the last
 * move is stamped on each moving update, because the next start reads it to tell a running fall
 * from a fresh one. The idle jump stands apart and follows the board's clock.
 */
#include "game/match3_classic/model/ChipMotion.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

namespace {
SettingsPart<GravitySettings> gravitySettings{&Match3Settings::gravitySettings};
SettingsPart<PipeSettings> pipeSettings{&Match3Settings::pipeSettings};

// Compared with squared distances, so it means 0.00001 in length.
constexpr float arrived = 1e-10f;
float DistanceSquared(engine::Vec2 a, engine::Vec2 b) { return glm::dot(a - b, a - b); }
// Lands exactly on the target instead of passing it.
float MoveTowards(float from, float to, float step) {
    return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}

/// Moves by `speed`; answers how much of the time was not needed.
float Advance(engine::Vec2& position, engine::Vec2 to, float speed, float deltaTime) {
    // Both axes move by the full step, so the longer one decides when it arrives. With speed 10
    // and 0.1 of time the step is 1; over a distance of 0.4 it needs 0.04 and 0.06 is left. At
    // speed 0 the step cannot exceed the distance, so nothing is divided by zero.
    const float step = deltaTime * speed, distance = std::max(std::abs(to.x - position.x), std::abs(to.y - position.y));
    position = {MoveTowards(position.x, to.x, step), MoveTowards(position.y, to.y, step)};
    return step > distance ? deltaTime - distance / speed : 0;
}
}  // namespace

bool ChipPhysics::isArrivedToDestination() const { return DistanceSquared(currentPosition, movingTo) < arrived; }

void ChipPhysics::StartMove(engine::Vec2 from, engine::Vec2 to, int64_t frameIndex, float currentTime) {
    movingFrom = currentPosition = from;
    movingTo = to;
    // The velocity is left as it was; a caller that wants another has to call SetSpeed first, as
    // OnMovedBySlotGravity does.
    isActive = isFalling = true;
    lastMoveFrameIndex = frameIndex;
    lastMoveTime = currentTime;
}

UpdateResult ChipPhysics::OnUpdate(SlotComponent& piece, UpdateParams params) {
    if (!isActive || !piece.slot) return {};
    if (isArrivedToDestination()) {
        isActive = false;
        return UpdateResult();
    }
    const Match3Board& board = *piece.slot->game.board;
    lastMoveTime = board.currentTime;
    lastMoveFrameIndex = board.currentFrameIndex;

    const GravitySettings& settings = *gravitySettings;
    const float row = piece.slot->normalizedPositionWithinBoard().y;
    // The least speed and the gravity both depend on the row, by way of the slot's normalized
    // height.
    velocity = glm::max(velocity, settings.minVelocityRange.Lerp(row));
    // Gravity counts once per time step. Later iterations spend what is left of the same step on
    // the next slot, and adding it again would speed up a piece for crossing borders.
    if (params.udpateIteration == 0) {
        const float gain = params.deltaTime * settings.gravityRange.Lerp(row);
        // An axis that has arrived gains nothing more.
        if (currentPosition.x != movingTo.x) velocity.x += gain;
        if (currentPosition.y != movingTo.y) velocity.y += gain;
    }
    const float left = Advance(currentPosition, movingTo, std::min(settings.maxVelocity, speed()), params.deltaTime);
    piece.transform.localPosition = currentPosition;
    if (isArrivedToDestination()) isActive = false;
    return {true, left};
}

const PipeSettings& PipeSettings::Get() { return *pipeSettings; }

void TeleporterAnimation::StartMove(const MoveParams& mp) {
    const Match3Game& game = mp.game;
    const auto center = [&](IntVector2 position) { return game.LocalPositionOfCenter(position); };
    // The first move leads one cell out of the entry, the second one cell into the exit. With
    // direction (0, -1) on both sides, going from (2, 5) to (4, 3) runs from (2, 5) to (2, 4),
    // then from (4, 4) to (4, 3).
    moves = {{{center(mp.positionToMoveFrom), center(mp.positionToMoveFrom + mp.directionToMoveFrom), true},
              {center(mp.positionToMoveTo - mp.directionToMoveTo), center(mp.positionToMoveTo), false}}};
    activeMoveIndex = 0;
    currentPosition = moves[0].startPosition;
    currentSpeed = mp.initialSpeed;
    lastMoveFrame = game.board->currentFrameIndex;
    lastMoveTime = game.board->currentTime;
}

UpdateResult TeleporterAnimation::OnUpdate(SlotComponent& piece, UpdateParams params) {
    if (!isActive()) return {};
    const Match3Board& board = *piece.lastConnectedSlot->game.board;
    lastMoveTime = board.currentTime;
    lastMoveFrame = board.currentFrameIndex;

    const PipeSettings& settings = *pipeSettings;
    const LinearMove& move = moves[size_t(activeMoveIndex)];
    if (params.udpateIteration == 0) currentSpeed += params.deltaTime * settings.gravity;
    // The lower bound gets a piece that enters at rest through the pipe at all.
    currentSpeed = std::min(settings.maxVelocity, std::max(settings.minVelocity, currentSpeed));
    const float left = Advance(currentPosition, move.endPosition, currentSpeed, params.deltaTime);
    const bool isSideways = move.endPosition.x != move.startPosition.x;
    // The index rises only on arrival. At 1 the piece jumps to the start of the second pipe; after
    // the second it stays where it has arrived.
    if (DistanceSquared(currentPosition, move.endPosition) < arrived && ++activeMoveIndex == 1)
        currentPosition = moves[1].startPosition;
    piece.transform.localPosition = currentPosition;
    // Squeezes the piece across or along its way. The direction was read from the pipe just
    // travelled, even if the index has moved on since.
    piece.transform.moveScale = !isActive()  ? engine::Vec2(1)
                                : isSideways ? engine::Vec2(settings.orthoScale, settings.scale)
                                             : engine::Vec2(settings.scale, settings.orthoScale);
    return {true, left};
}

// --- both together ---

void PieceMotion::OnMovedBySlotGravity(SlotComponent& piece, Slot& fromSlot, Slot& toSlot, bool isFromPortal) {
    const Match3Board& board = *toSlot.game.board;
    // Last moved in this frame or the one before: at frame 100, a stamp of 99 still counts as
    // falling and 98 does not.
    const bool wasFalling = board.currentFrameIndex - physics.lastMoveFrameIndex <= 1;
    const bool wasInPipe = board.currentFrameIndex - teleportAnimation.lastMoveFrame < 2;
    // Speed carries over so that crossing into a new slot is not felt. Out of a pipe it is capped,
    // and from rest it begins at 0.
    const float speed = wasFalling  ? physics.speed()
                        : wasInPipe ? std::min(teleportAnimation.currentSpeed, pipeSettings->maxContinueVelocity)
                                    : 0;
    if (isFromPortal) {
        teleportAnimation.StartMove({toSlot.game, speed, fromSlot.position, fromSlot.gravity.MainDirection(),
                                     toSlot.position, toSlot.gravity.MainDirection()});
    } else {
        physics.SetSpeed(speed);
        physics.StartMove(fromSlot.localPositionOfCenter(), toSlot.localPositionOfCenter(), board.currentFrameIndex,
                          board.currentTime);
    }
    piece.transform.localPosition = fromSlot.localPositionOfCenter();
    // Announced when a piece sets out from rest, not at each slot that it passes on the way.
    if (!wasFalling && !wasInPipe) toSlot.OnSlotComponentMadeAStartMove({&fromSlot, &toSlot, &piece});
    toSlot.OnSlotComponentMadeATransformChange(piece);
}

/// It comes from one slot before the generator.
void PieceMotion::OnCreatedBySlot(SlotComponent& piece, Slot& toSlot) {
    IntVector2 before = toSlot.position;
    // With a force direction of (0, -1), a generator at (3, 8) lets the piece start at (3, 9).
    for (const IntVector2 direction : toSlot.gravity.forceDirections) before = before - direction;
    const Match3Board& board = *toSlot.game.board;
    physics.StartMove(toSlot.game.LocalPositionOfCenter(before), toSlot.localPositionOfCenter(),
                      board.currentFrameIndex, board.currentTime);
    piece.transform.localPosition = physics.currentPosition;
    toSlot.OnSlotComponentMadeATransformChange(piece);
}

/// Arriving, it asks for its next way at once and spends the rest of the step on it.
bool PieceMotion::Travel(SlotComponent& piece, float deltaTime) {
    // Goes on while there is both time and a way to go. The rising iteration number tells the
    // physics not to add gravity again.
    for (UpdateParams fall{0, deltaTime}; fall.deltaTime > 0 && isActive(); ++fall.udpateIteration) {
        if (teleportAnimation.isActive()) {
            fall = {0, TravelThroughPipes(piece, fall.deltaTime)};  // from there on it falls anew
            if (fall.deltaTime <= 0) return true;
        }
        // Asked after the pipes, so a suspended slot holds back a fall but not a ride through a
        // portal. The move stays active and goes on once the slot lets it.
        if (piece.slot->isChipGravitySuspended()) return false;
        const UpdateResult result = physics.OnUpdate(piece, fall);
        // This may start the next move and make the motion active again, which is what keeps the
        // loop running on the time left over.
        if (result.wasTraveling && !physics.isActive) piece.slot->ApplySlotGravity();
        fall.deltaTime = result.leftOverDeltaTime;
    }
    return true;
}

/// In and out: each pipe gives it the whole time.
float PieceMotion::TravelThroughPipes(SlotComponent& piece, float deltaTime) {
    float left = deltaTime;
    for (int pipe = 0; pipe < int(teleportAnimation.moves.size()) && teleportAnimation.isActive() && left > 0; ++pipe) {
        // The pipe number doubles as the iteration number, so gravity is added in the first pass
        // and not in the second.
        left = teleportAnimation.OnUpdate(piece, {pipe, deltaTime}).leftOverDeltaTime;
        if (!teleportAnimation.isActive()) piece.slot->ApplySlotGravity();
    }
    return left;
}

const WobbleAnimation::Settings& ChipWobbleSettings() {
    static SettingsPart<WobbleAnimation::Settings> settings{&Match3Settings::chipWobbleSettings};
    return *settings;
}

// --- the idle jump ---

ChipJumpBehaviour::Reading ChipJumpBehaviour::Read(const Settings& settings, BoardClock clock) {
    // One period has room for the last column's turn and its jump. With delay 1, duration 0.5,
    // delayPerX 0.1 and 9 columns it is 2.4 long, so a clock at 5 reads as period 2 and time 0.2.
    const float length = settings.delay + settings.duration + settings.delayPerX * float(clock.columns);
    const float periods = std::floor(clock.time / length);
    return {int(periods), glm::clamp(clock.time - periods * length, 0.f, length)};
}

void ChipJumpBehaviour::StartCycle(const Settings& settings, BoardClock clock) {
    // Without any delay the jumps follow one another and the clock is not asked.
    const bool isTimed = settings.delay + settings.delayPerX > 0;
    stage_ = isTimed ? Stage::AwaitingTurn : Stage::Jumping;
    time_ = 0;
    if (isTimed) seen_ = Read(settings, clock);
}

/// Its turn comes in each period when the clock gets to its phase.
bool ChipJumpBehaviour::IsReady(const Settings& settings, BoardClock clock, float deltaTime, float phase) {
    if (stage_ == Stage::AwaitingTurn) {
        const Reading before = std::exchange(seen_, Read(settings, clock));
        // In the same period with the phase already behind it, the turn is missed, so it waits for
        // the next period. With phase 0.4, a wait begun at 1.0 ends when the clock comes round to
        // 0.4 again.
        const bool isOver = seen_.period == before.period && before.time > phase;
        if (isOver || seen_.time < phase) return false;
        stage_ = Stage::Delayed;
        // Begins with what the clock has run past the phase, so a slow frame does not put the
        // column behind.
        time_ = seen_.time - phase;
    }
    if (stage_ == Stage::Delayed) {
        if (time_ < settings.delay) {
            time_ += deltaTime;
            return false;
        }
        stage_ = Stage::Jumping;
        // Read from the clock again instead of summed up, so rounding and frame length do not pull
        // chips apart.
        time_ = Read(settings, clock).time - phase - settings.delay;
    }
    return true;
}

void ChipJumpBehaviour::Update(const Settings& settings, BoardClock clock, float deltaTime,
                               TransformBehaviour& transform) {
    if (!isActive) return;
    const engine::Vec2 startScale = settings.useStartScale ? settings.startScale : engine::Vec2(1);
    if (stage_ == Stage::Start) {
        if (settings.useStartScale) transform.showMatchActionLocalScale = startScale;
        transform.localOffsetPosition = settings.startOffset;
    }
    if (stage_ == Stage::Start || (stage_ == Stage::Jumping && time_ > settings.duration)) StartCycle(settings, clock);
    // The phase grows with x, so for a positive delayPerX the jump runs over the board as a wave.
    if (!IsReady(settings, clock, deltaTime, transform.localPosition.x * settings.delayPerX)) return;

    time_ += deltaTime;
    // A duration of 0 would divide by zero, so the jump then stays at its first point.
    const float part = settings.duration > 0 ? glm::clamp(time_ / settings.duration, 0.f, 1.f) : 0;
    const float way = settings.animationCurve.At(part);
    transform.localOffsetPosition = glm::mix(settings.startOffset, settings.offset, way);
    transform.showMatchActionLocalScale = glm::mix(startScale, settings.scale, way);
    transform.localRotationOffset = way * settings.rotationAngle;
}

}  // namespace QzMatch3
