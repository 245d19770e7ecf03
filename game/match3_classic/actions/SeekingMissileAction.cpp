#include "game/match3_classic/actions/SeekingMissileAction.h"

#include "engine/core/Random.h"
#include "game/match3_classic/actions/ExplosionActions.h"
#include "game/match3_classic/actions/RocketActions.h"
#include "game/shared/device/Vibration.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<SeekingMissileAction::Settings> missile{&Match3Settings::seekingMissileSettings};
SettingsPart<ComboSeekingMissileAction::Settings> combo{&Match3Settings::seekingMissileComboSettings};

/// Counter-clockwise.
Vec2 Turn(Vec2 v, float degrees) {
    const float a = glm::radians(degrees);
    return {v.x * std::cos(a) - v.y * std::sin(a), v.x * std::sin(a) + v.y * std::cos(a)};
}
/// How far to turn counter-clockwise from one direction to the other, 0 to 360.
float AngleBetween(Vec2 from, Vec2 to) {
    const float angle = glm::degrees(std::atan2(from.x * to.y - from.y * to.x, glm::dot(from, to)));
    return angle < 0 ? angle + 360 : angle;
}
float Lerp(QzMath::FloatRange range, float part) { return glm::mix(range.min, range.max, part); }
}  // namespace

// --- the way ---

std::optional<Trajectory> Trajectory::FromAngle(Vec2 start, Vec2 end, float bigAngle, float bigPart, float bigRadius,
                                                float smallRadius) {
    Trajectory way;
    const Vec2 bigDirection = Turn({1, 0}, bigAngle), smallDirection = Turn({1, 0}, bigAngle + 180 + 360 * bigPart);
    way.bigRadius_ = bigRadius;
    way.smallRadius_ = smallRadius;
    way.bigCenter_ = start + bigDirection * bigRadius;
    way.bigFrom_ = -bigDirection;
    way.smallCenter_ = way.bigCenter_ + smallDirection * (bigRadius - smallRadius);
    way.smallFrom_ = smallDirection;
    const Vec2 toEnd = end - way.smallCenter_;
    const float distance = glm::length(toEnd);
    if (distance < smallRadius + 0.001f) return {};
    // Flying counter-clockwise, it leaves the circle where the tangent points to the target.
    const Vec2 leave = Turn(toEnd / distance, -glm::degrees(std::acos(smallRadius / distance)));
    way.lineStart_ = way.smallCenter_ + leave * smallRadius;
    way.lineEnd_ = end;
    way.bigExitAngle_ = AngleBetween(way.bigFrom_, smallDirection);
    way.smallExitAngle_ = AngleBetween(smallDirection, leave);
    return way;
}

float Trajectory::Length() const {
    return glm::radians(bigExitAngle_) * bigRadius_ + glm::radians(smallExitAngle_) * smallRadius_ +
           glm::distance(lineStart_, lineEnd_);
}

Vec2 Trajectory::At(float distance) const {
    const float big = glm::radians(bigExitAngle_) * bigRadius_, small = glm::radians(smallExitAngle_) * smallRadius_;
    if (distance < big) return bigCenter_ + Turn(bigFrom_, glm::degrees(distance / bigRadius_)) * bigRadius_;
    if (distance < big + small)
        return smallCenter_ + Turn(smallFrom_, glm::degrees((distance - big) / smallRadius_)) * smallRadius_;
    const float line = glm::distance(lineStart_, lineEnd_);
    return line > 0 ? glm::mix(lineStart_, lineEnd_, std::min((distance - big - small) / line, 1.f)) : lineEnd_;
}

// --- a missile ---

SeekingMissileAction::SeekingMissileAction(Match3Game& game, const MissileParams& given)
    : game(game), params(given), endSlot(given.startSlot) {
    params.isHavingCarpet |= params.startSlot->canCarpetSpreadFromHere();
    for (const Slot* beside : params.startSlot->neigbourSlots())
        params.isHavingCarpet |= beside->canCarpetSpreadFromHere();
    if (params.doCrossExplosion)
        game.board->actionManager.Add<CrossExplosionAction>(
            game, params.startSlot->position, Match3Game::SeekingMissleCrossRadius, params.isHavingCarpet);
    const Slots& targets =
        params.otherChipType == ChipType::Unknown
            ? game.goals.BestSlotsForSeekingMissle(game, *params.startSlot)
            : game.goals.BestSlotsForSeekingMissleWithChip(game, *params.startSlot, params.otherChipType);
    if (!targets.empty()) endSlot = targets[size_t(game.RandomRange(0, int(targets.size())))];
    lockContainer
        .NewLock(isSlotGravitySuspended | isChipGeneratorSuspended | isAvailableForSeekingMissileSuspended |
                 isAboutToBeDestroyed)
        .LockSlot(endSlot);
    Vibration::Vibrate(VibrationType::Medium);
    game.Play(SFXType::SeekingMissleTakeOff);
}

BoardAction::Routine SeekingMissileAction::Play() {
    const Settings& settings = *missile;
    const Vec2 start = params.startSlot->localPositionOfCenter(), end = endSlot->localPositionOfCenter();
    const float t = engine::Random::Effects().Value(), wish = 360 * Lerp(settings.smallExitDistanceRange, 1 - t);
    std::optional<Trajectory> way;
    for (float angle = 0; angle < 360; angle += 10) {
        const auto one =
            Trajectory::FromAngle(start, end, angle, Lerp(settings.bigExitDistanceRange, t),
                                  settings.bigRadiusNormalized, settings.bigRadiusNormalized * settings.radiusRatio);
        if (one && (!way || std::abs(one->smallExitAngle() - wish) < std::abs(way->smallExitAngle() - wish))) way = one;
    }
    const auto view = game.show.Fly(
        params.otherChipType == ChipType::Unknown ? ChipType::SeekingMissle : params.otherChipType, start);
    const float length = way ? way->Length() : 0;
    for (float time = 0, distance = 0; distance < length;) {
        time += deltaTime;
        distance += Lerp(settings.speedRange, std::min(time / settings.accelerationTime, 1.f)) * deltaTime;
        const Vec2 place = way->At(distance), on = way->At(distance + 0.05f);
        view->transform.localPosition = place;
        if (glm::distance(place, on) > 1e-4f) view->direction = glm::normalize(on - place);
        const float height = std::min({time / settings.timeToMaxAltitude, 1.f, (length - distance) / 2});
        view->transform.localScale = Vec2(Lerp(settings.altutudeScale, std::max(height, 0.f)));
        co_await NextStep();
    }
    view->RemoveFromGame();
    lockContainer.UnlockAll();
    Land();
}

void SeekingMissileAction::Land() {
    game.show.CreateParticles(PositionType::MissleHitTarget, endSlot->localPositionOfCenter());
    if (missile->useCameraShakeOnLand) game.show.shakes(missile->cameraShake);
    if (IsRocket(params.otherChipType)) {
        Effects::FlyLineRocket(game, {.position = endSlot->position,
                                      .rocketType = params.otherChipType,
                                      .prelock = true,
                                      .isHavingCarpet = params.isHavingCarpet});
    } else if (params.otherChipType == ChipType::Bomb) {
        Effects::Explode(game, {.position = endSlot->position,
                                .radius = 3,
                                .isHavingCarpet = params.isHavingCarpet,
                                .isUsingBombAreaOfEffect = true});
    } else if (params.otherChipType == ChipType::Unknown) {
        Vibration::Vibrate(VibrationType::Medium);
        game.Play(SFXType::SeekingMissleLand);
        endSlot->OnDestroySlot(
            {.isHitByBomb = true, .bombType = ChipType::SeekingMissle, .isHavingCarpet = params.isHavingCarpet});
    }
    AffectOuterCircleWithExplosion(game, endSlot->position, 1, missile->shockWaveOffset);
    AffectOuterCircleWithExplosion(game, endSlot->position, 2, missile->shockWaveOffsetR1);
}

// --- several ---

ComboSeekingMissileAction::ComboSeekingMissileAction(Match3Game& game, Slot& startSlot, int rocketsCount,
                                                     bool isHavingCarpet)
    : game(game), startSlot(startSlot), rocketsCount(rocketsCount), isHavingCarpet(isHavingCarpet) {}

BoardAction::Routine ComboSeekingMissileAction::Play() {
    for (int i = 0; i < rocketsCount; ++i) {
        if (i) co_await Wait(combo->delay);
        Effects::LaunchMissile(game,
                               {.startSlot = &startSlot, .doCrossExplosion = i == 0, .isHavingCarpet = isHavingCarpet});
    }
}

}  // namespace QzMatch3
