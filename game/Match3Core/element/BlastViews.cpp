#include "game/Match3Core/element/BlastViews.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/runtime/AudioManager.h"
#include "game/Match3Core/runtime/Board.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/ExtendMethod.h"
#include "game/Match3Core/runtime/ItemUtility.h"
#include "game/Match3Core/runtime/PoolManager.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/UpdateManager.h"
#include "game/Match3Core/ui/record/UserDataManager.h"

namespace Match3Core {

using engine::Ease;
using engine::Object;
using engine::Ref;
using engine::Routine;
using engine::Tween;
using engine::Vec3;

namespace {
float AngleOf(Vec3 way) { return glm::degrees(std::atan2(way.y, way.x)); }
}  // namespace

// --- flying bombs ---

/// Plays the sound of a flying bomb's effect whenever that is shown, unless sounds are switched off.
class PlayBeeAudio : public engine::Component {
    FIELDS(PlayBeeAudio, engine::Component)
public:
    void OnEnable() override {
        const Ref<engine::AudioSource> source = Get<engine::AudioSource>();
        if (source && source->IsEnabled() && UserDataManager::Instance()->GetService().soundEnabled) source->Play();
    }
};
REGISTER(PlayBeeAudio)

namespace {
struct BeeEffects {
    int takeOff, flight;
};
BeeEffects EffectsOf(ElementType carried) {
    if (carried == ElementType::HorizontalBomb || carried == ElementType::VerticalBomb)
        return {PoolType::FlyAndVHBombStartAttack, PoolType::FlyAndVHBombFly};
    if (carried == ElementType::AreaBomb) return {PoolType::FlyAndAreaBombStartAttack, PoolType::FlyAndAreaBombFly};
    return {PoolType::BeeStartAttack, PoolType::Fly};
}

/// Keeps its nose ahead, and its trail behind it.
Routine Steer(Ref<Object> bee, Ref<Object> body, Ref<Object> trail, float seconds) {
    Vec3 before = bee->LocalPosition();
    float angle = 0;
    co_await During(seconds, [&](float) {
        const Vec3 at = bee->LocalPosition();
        if (at != before) angle += 0.35f * std::remainder(AngleOf(at - before) - 90 - angle, 360.0f);
        body->SetLocalAngles({0, 0, angle});
        if (trail) trail->SetLocalPosition(at);
        before = at;
    });
    if (trail) trail->Get<engine::ParticleSystem>()->Stop();
}
}  // namespace

void ShowBeeFlight(const Payload::SingleBeeExplode& flight) {
    Board& board = *flight.board;
    const BeeEffects effects = EffectsOf(flight.type);
    const Vec3 start = flight.localPostion;
    const float time = flight.flyTime;
    AudioManager::Instance().PlayAudioEffect("sound_propeller", true);
    if (const Ref<Object> takeOff = ShowEffect(effects.takeOff, board, start, 1))
        ItemUtility::PlayOneShotSkeleton(takeOff->Get<engine::Skeleton>(), "play2", true, 0);
    PlaySound("booster_bee_fly");

    const Ref<Object> bee = ShowEffect(effects.flight, board, start, time + UpdateManager::step);
    if (!bee) return;
    bee->name = fmt::format("flybomb1_{}_{}", flight.rAc.x, flight.rAc.y);
    const Ref<Object> body = bee->Children().at(0), load = bee->Children().at(1);  // or its shadow
    if (effects.flight == PoolType::FlyAndVHBombFly)                               // one pool serves both rockets
        load->GetInChildren<engine::SpriteRenderer>()->sprite = BoardView::Picture(flight.type);

    const float aside = glm::radians(engine::Random::Effects().Chance(0.5f) ? 35.0f : -35.0f);
    const Vec3 bend = start + glm::angleAxis(aside, Vec3(0, 0, 1)) * (flight.endPos - start) * 0.35f;
    UpdateManager& clock = UpdateManager::Instance();
    Tween sequence = clock.GetSequence();
    sequence.Append(Tween::Path(bee, {bend, flight.endPos}, true, true).Over(time).Ease(Ease::InQuad));
    const auto pose = [&](float at, float over, float size, float dip, float loadSize) {
        sequence.Insert(at, Tween::Scale(bee, size).Over(over).Ease(Ease::Linear));
        sequence.Insert(at, Tween::MoveLocal(load, {0, dip, 0}).Over(over).Ease(Ease::Linear));
        sequence.Insert(at, Tween::Scale(load, loadSize).Over(over).Ease(Ease::Linear));
    };
    pose(0, time * 0.2f, 1.5f, -0.6f, 0.5f);
    pose(time * 0.65f, time * 0.35f, 1, -0.1f, 1);
    clock.Start(Steer(bee, body, ShowEffect(PoolType::BeeTrail, board, start, time + 0.6f), time));
}

void ShowBeeHit(const Payload::BeeHitOne& hit) {
    AudioManager::Instance().StopAudioEffect("sound_propeller", true);
    PlaySound("booster_bee_hit");
    ShowEffect(PoolType::BeeHit, *hit.parent, hit.startPos, 1);
}

// --- colour bombs ---

namespace {
void Mark(const Ref<Element>& piece, bool isMarked) {
    if (const auto plain = piece ? piece->behaviour.As<NormalElemBehaviour>() : nullptr)
        plain->SetColorBombAni(isMarked);
}

Routine Ray(Board& board, Vec3 start, Ref<Element> piece, bool converts, float after, float lifetime) {
    co_await Wait(after - UpdateManager::step);
    PlaySound("booster_crown");
    const Vec3 at = piece->position;
    PoolManager& pools = PoolManager::Ins();
    if (const Ref<Object> ray = pools.SpawnEffect(PoolType::ShanDian, board.view, true)) {
        ray->SetLocalPosition(start);
        ray->SetLocalAngles({0, 0, AngleOf(at - start)});
        ExtendMethod::GameTweenLocalMove(ray->Find("AAA"), {glm::distance(start, at), 0, 0}, Rays::travel);
        pools.DeSpawnEffect(ray, lifetime, [piece] { Mark(piece, false); });
    }
    co_await Wait(Rays::travel - UpdateManager::step);
    const bool isCovered = piece->GetCurrentCell()->HaveBramble();
    if (!isCovered) Mark(piece, true);
    if (!isCovered || !converts) ShowEffect(PoolType::ShanDianAttack, board, at, lifetime);
}
}  // namespace

void ShowColorBomb(const Payload::ColorBombExplode& blast) {
    Board& board = *blast.board;
    const Vec3 start = blast.selfPos;
    const float end = Rays::lifetime + Rays::between * float(blast.elementList.size());
    if (const Ref<Object> core = ShowEffect(PoolType::ColorBomb, board, start, end + 0.633f))
        core->Get<SkeletonComp>()->SwitchAnimation("over", false, 0.2f, end, 1);
    UpdateManager& clock = UpdateManager::Instance();
    clock.AddTimer(end, [&board, start] { ShowEffect(PoolType::ColorBombDestroy, board, start, 1); });
    float before = 0;  // how much later than the first this ray begins
    for (const Ref<Element>& piece : blast.elementList) {
        clock.Start(Ray(board, start, piece, blast.type != ElementType::None, before + Rays::between, end - before));
        before += Rays::between;
    }
}

}  // namespace Match3Core
