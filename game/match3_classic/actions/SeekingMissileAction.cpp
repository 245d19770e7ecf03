/*
 * Flies a missile from its start slot to a target and sets off the hit there. The constructor
 * picks and locks the target, Play moves the view along the path from ChooseTrajectory, and Land
 * does the damage once the lock is off. A path is an arc of a wide circle, an arc of a small one
 * inside it and a straight line, joined so that place and heading run on without a break. The
 * combo action launches several such missiles at intervals.
 */
#include "game/match3_classic/actions/SeekingMissileAction.h"

#include "game/match3_classic/actions/Effects.h"
#include "game/match3_classic/actions/FlyingViews.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<SeekingMissileAction::Settings> missile{&Match3Settings::seekingMissileSettings};
SettingsPart<ComboSeekingMissileAction::Settings> combo{&Match3Settings::seekingMissileComboSettings};

constexpr float kPointRadius = 0.001f;  // the target, as a circle
constexpr float kLeastGain = 0.02f;     // of speed in a step, so that it arrives whatever the settings say

/// Counter-clockwise.
Vec2 Turn(Vec2 v, float degrees) {
    const float a = glm::radians(degrees);
    return {v.x * std::cos(a) - v.y * std::sin(a), v.x * std::sin(a) + v.y * std::cos(a)};
}
/// How far to turn counter-clockwise from one direction to the other, 0 to 360.
float AngleBetween(Vec2 from, Vec2 to) {
    // Neither vector has to be of unit length, for atan2 needs only the ratio of cross to dot
    // product. From (1, 0) to (0, -1) it gives -90, which becomes 270.
    const float angle = glm::degrees(std::atan2(from.x * to.y - from.y * to.x, glm::dot(from, to)));
    return angle < 0 ? angle + 360 : angle;
}
}  // namespace

// --- the way ---

auto SeekingMissileAction::FindOuterTangents(const Circle& c1, const Circle& c2) -> Tangents {
    const Circle &small = c1.radius <= c2.radius ? c1 : c2, &large = c1.radius <= c2.radius ? c2 : c1;
    const Vec2 way = large.position - small.position;
    // The radius to each touching point stands 90 degrees plus beta off the line between the
    // centres. With c1 of radius 5 at (10, 0) and almost a point at (0, 0), beta is 30 degrees, so
    // `first` points to 120 degrees and touches c1 near (7.5, 4.3). Centres closer than the
    // difference of the radii would leave asin without an answer.
    const float gama = std::atan2(way.y, way.x), beta = std::asin((large.radius - small.radius) / glm::length(way));
    const Vec2 first = Turn({0, 1}, glm::degrees(gama + beta)), second = Turn({0, 1}, glm::degrees(gama - beta) + 180);
    return {c1.position + first * c1.radius, c2.position + first * c2.radius, c1.position + second * c1.radius,
            c2.position + second * c2.radius};
}

auto SeekingMissileAction::TrajectoryFromAngle(float bigAngle, Vec2 start, Vec2 end, float t)
    -> std::optional<Trajectory> {
    Trajectory way;
    way.bigRadius = Match3Game::slotPhysicalSize.x * missile->bigRadiusNormalized;
    way.bigDirection = Turn({1, 0}, bigAngle);
    way.bigCenter = start + way.bigDirection * way.bigRadius;
    way.bigExitAngle = 360 * glm::clamp(missile->bigExitDistanceRange.Lerp(t), 0.f, 1.f);
    way.smallRadius = way.bigRadius * missile->radiusRatio;
    way.smallDirection = Turn(-way.bigDirection, way.bigExitAngle);
    // The circles touch where the wide arc ends, so the missile changes over without a jump or a
    // kink. Radii of 2 and 1 put the centres 1 apart.
    way.smallCenter = way.bigCenter + way.smallDirection * (way.bigRadius - way.smallRadius);
    // From inside the small circle no tangent reaches the target, and asin in FindOuterTangents
    // would fail.
    if (glm::distance(way.smallCenter, end) < way.smallRadius + kPointRadius) return {};
    // A counter-clockwise flight leaves this tangent point heading towards the target; at the
    // other one it would head away.
    way.lineStart = FindOuterTangents({way.smallCenter, way.smallRadius}, {end, kPointRadius}).c1Tan1;
    way.lineEnd = end;
    way.exitDistance = glm::distance(way.lineStart, end);
    way.smallExitAngle = AngleBetween(way.smallDirection, DirectionOf(way.lineStart - way.smallCenter));
    return way;
}

/// Where no arc leads to the target, it flies straight.
auto SeekingMissileAction::ChooseTrajectory() const -> Trajectory {
    const Settings& settings = *missile;
    const Vec2 start =
        settings.overrideStartPosition ? settings.startPosition : parameters.startSlot->localPositionOfCenter();
    const Vec2 end = settings.overrideEndPosition ? settings.endPosition : endSlot->localPositionOfCenter();
    const float t = settings.overrideT ? settings.t : game.RandomRange(0.f, 1.f);
    // Read from the opposite end to the wide arc's range, so with rising ranges a long wide arc
    // goes with a short small one. For 0.2 to 0.6 and t = 1 the wish is 72 degrees.
    const float wish = 360 * settings.smallExitDistanceRange.Lerp(1 - t);
    std::optional<Trajectory> best;
    // Tries 36 headings and keeps the one whose small arc is nearest to the wish. The difference
    // is not taken round the circle: 350 against a wish of 10 counts as 340, for it is a far
    // longer flight.
    for (float angle = 0; angle < 360; angle += 10) {
        const auto one = TrajectoryFromAngle(settings.overrideBigAngle ? settings.bigAngle : angle, start, end, t);
        if (one && (!best || std::abs(one->smallExitAngle - wish) < std::abs(best->smallExitAngle - wish))) best = one;
    }
    // The arcs keep zero angles and radii here, so Play skips them.
    return best.value_or(Trajectory{.lineStart = start, .lineEnd = end, .exitDistance = glm::distance(start, end)});
}

// --- a missile ---

SeekingMissileAction::SeekingMissileAction(Match3Game& game, const Parameters& given)
    : game(game), parameters(given), endSlot(given.startSlot) {
    Slot& start = *parameters.startSlot;
    parameters.isHavingCarpet |=
        start.canCarpetSpreadFromHere() || std::ranges::any_of(start.neigbourSlots(), &Slot::canCarpetSpreadFromHere);
    if (parameters.doCrossExplosion)
        game.board->actionManager.Add<CrossExplosionAction>(
            game, CrossExplosionAction::Parameters{.radius = Match3Game::SeekingMissleCrossRadius,
                                                   .startPosition = start.position,
                                                   .isHavingCarpet = parameters.isHavingCarpet});
    const Slots& targets = parameters.hasOtherChip()
                               ? game.goals.BestSlotsForSeekingMissleWithChip(game, start, parameters.otherChipType)
                               : game.goals.BestSlotsForSeekingMissle(game, start);
    // Without targets endSlot stays the start slot, and the missile comes down where it rose.
    if (!targets.empty()) endSlot = targets[size_t(game.RandomRange(0, int(targets.size())))];
    // Taken here and not in Play, so the target is held from its choice until the flight is over.
    Lock& targetLock = lockContainer.NewLock(isSlotGravitySuspended | isChipGeneratorSuspended |
                                             isAvailableForSeekingMissileSuspended | isAboutToBeDestroyed);
    targetLock.LockSlot(endSlot);
    game.Vibrate();
    game.Play(SFXType::SeekingMissleTakeOff);
}

BoardAction::Routine SeekingMissileAction::Play() {
    // A copy, because `gains` points into it across many steps. Land reads the shared settings
    // afresh.
    const Settings settings = *missile;
    if (settings.useCameraShakeOnTakeOff) game.ShakeCamera(settings.takeOffCameraShake);
    const Trajectory way = ChooseTrajectory();
    const SeekingMissileBehaviour view(game, parameters.startSlot->localPositionOfCenter(), parameters.otherChipType);
    endSlot->light.AddIntensityChange(settings.lightIntensityChange);

    // Indexed by State, as is `lengths`, so both must keep the order of the enum.
    const Settings::CurveParameters* gains[] = {
        &settings.bigCircleAccelerationCurve, &settings.smallCircleAccelerationCurve, &settings.lineAccelerationCurve};
    // An arc is radians times radius long: 90 degrees on a radius of 2 make about 3.14.
    const float lengths[] = {glm::radians(way.bigExitAngle) * way.bigRadius,
                             glm::radians(way.smallExitAngle) * way.smallRadius, way.exitDistance};
    // Speed and height carry over between the pieces, so the flight does not stall at a joint;
    // distance and timer start anew.
    float speed = 0, distance = 0, height = 0;
    for (const State state : {State::BigCircle, State::SmallCircle, State::Line}) {
        const float length = lengths[int(state)];
        distance = 0;
        // The length check passes over empty pieces, which would otherwise divide by a zero radius
        // or length.
        for (float timer = 0; length > 0 && distance <= length; co_await NextStep()) {
            if (state == State::Line) {
                const Vec2 direction = DirectionOf(way.lineEnd - way.lineStart);
                view.SetPosition(way.lineStart + direction * distance);
                view.SetDirection(direction);
            } else {
                const bool isBig = state == State::BigCircle;
                const float radius = isBig ? way.bigRadius : way.smallRadius;
                // Distance over radius is the angle flown so far, in radians. The heading is this
                // radial a quarter turn on: at (1, 0) the missile faces (0, 1).
                const Vec2 radial =
                    Turn(isBig ? -way.bigDirection : way.smallDirection, glm::degrees(distance / radius));
                view.SetPosition((isBig ? way.bigCenter : way.smallCenter) + radial * radius);
                view.SetDirection({-radial.y, radial.x});
                height = std::min(height + settings.maxAltitude / settings.timeToMaxAltitude * deltaTime,
                                  settings.maxAltitude);
            }
            // A curve at zero or below cannot stop the flight: the least gain alone brings the
            // speed to 1 after 50 steps.
            speed += std::max(gains[int(state)]->Evaluate(timer), kLeastGain);
            distance += speed * deltaTime;
            timer += deltaTime;
            // Leaves before another step is awaited, so it lands in this one, and before the
            // height below turns negative.
            if (state == State::Line && distance > length) break;  // it is there
            const float shown = state == State::Line ? height * (1 - distance / length) : height;
            view.SetScale(
                Vec2(settings.altutudeScale.Lerp(settings.maxAltitude > 0 ? shown / settings.maxAltitude : 0)));
        }
    }
    view.SetPosition(way.lineEnd);
    view.RemoveFromGameAfter(settings.keepParticlesFor);
    lockContainer.UnlockAll();
    Land();
}

void SeekingMissileAction::Land() {
    endSlot->light.AddLight(missile->hitLightIntensity);
    game.show.CreateParticles(PositionType::MissleHitTarget, endSlot->localPositionOfCenter());
    if (missile->useCameraShakeOnLand) game.ShakeCamera(missile->cameraShake);
    const bool hasCarpet = parameters.isHavingCarpet;
    // A carried chip that is neither a rocket nor a bomb sets off nothing of its own; the light,
    // the particles and the two rings come in every case.
    if (IsRocket(parameters.otherChipType)) {
        Effects::FlyLineRocket(game, {.position = endSlot->position,
                                      .rocketType = parameters.otherChipType,
                                      .prelock = true,
                                      .isHavingCarpet = hasCarpet});
    } else if (parameters.otherChipType == ChipType::Bomb) {
        Effects::Explode(
            game,
            {.position = endSlot->position, .radius = 3, .isHavingCarpet = hasCarpet, .isUsingBombAreaOfEffect = true});
    } else if (!parameters.hasOtherChip()) {
        game.Vibrate();
        game.Play(SFXType::SeekingMissleLand);
        endSlot->OnDestroySlot({.isHitByBomb = true, .bombType = ChipType::SeekingMissle, .isHavingCarpet = hasCarpet});
    }
    AffectOuterCircleWithExplosion(game, endSlot->position, 1, missile->shockWaveOffset);
    AffectOuterCircleWithExplosion(game, endSlot->position, 2, missile->shockWaveOffsetR1);
}

// --- several ---

ComboSeekingMissileAction::ComboSeekingMissileAction(Match3Game& game, Slot& startSlot, int rocketsCount,
                                                     bool isHavingCarpet)
    : BoardTimeAction(game), startSlot(startSlot), rocketsCount(rocketsCount), isHavingCarpet(isHavingCarpet) {}

BoardAction::Routine ComboSeekingMissileAction::Play() {
    for (int i = 0; i < rocketsCount; ++i) {
        // Three missiles with a delay of 0.4 leave at about 0, 0.4 and 0.8 seconds. Only the first
        // sets off the cross, as they share one start slot.
        if (i) co_await Wait(combo->delay);
        Effects::LaunchMissile(game,
                               {.startSlot = &startSlot, .doCrossExplosion = i == 0, .isHavingCarpet = isHavingCarpet});
    }
}

}  // namespace QzMatch3
