/*
 * Runs particles on the processor and draws them as quads. Update advances the clock in short
 * steps; each step moves the living, removes the old and works out how many are to be born, which
 * Emit then creates. Draw first lets out the bursts of time zero and then builds the quads,
 * sending them off whenever the texture changes. `playing` says that time passes and `emitting`
 * that births are still to come, so a pause and a stop can be told apart.
 */
#include "engine/render/ParticleSystem.h"

#include <limits>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"

namespace engine {
namespace {

float Pick(Vec2 range) { return Random::Effects().Range(range.x, range.y); }
template <class T> size_t PickFrom(const std::vector<T>& list) {
    // An empty list gives 0 too, so callers must check before they use the index.
    return list.size() < 2 ? 0 : size_t(Random::Effects().Range(0, int(list.size())));
}
Vec2 Toward(float degrees) { return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))}; }

/// Colours that lie evenly spread over 0 to 1.
Color At(const std::vector<Color>& colors, float part) {
    if (colors.empty()) return {};
    // With three colours, a part of 0.75 gives place 1.5, halfway between the second and the
    // third. At 1 the index of the next colour is held at the last.
    const float place = part * float(colors.size() - 1);
    const size_t before = std::min(size_t(place), colors.size() - 1);
    return Lerp(colors[before], colors[std::min(before + 1, colors.size() - 1)], place - float(before));
}

}  // namespace

REGISTER(ParticleSystem)

void ParticleSystem::OnEnable() {
    particles.clear();
    // Both are cleared so that Play starts afresh instead of going on as after a pause.
    playing = emitting = false;
    if (playOnAwake) Play();
}

void ParticleSystem::Play() {
    if (playing && emitting) return;
    playing = true;
    if (emitting) return;  // only paused
    emitting = true;
    // Births wait until the clock reaches 0.
    clock = -delay;
    owed = 0;
}

void ParticleSystem::Update() {
    if (!playing) return;
    Advance((realTime ? Time::RealDelta() : Time::Delta()) * playbackSpeed);
    if (IsGoing()) return;
    // Waits for the systems below as well, and `playing` stays true so that the question is asked
    // again next time. Paused ones are passed over, as they would never finish.
    if (whenDone != WhenDone::Nothing)
        for (const auto& part : GetObject().GetAllInChildren<ParticleSystem>())
            if (part->playing && part->IsGoing()) return;
    playing = false;
    if (whenDone == WhenDone::Hide) SetActive(false);
    if (whenDone == WhenDone::Destroy) Destroy(Ref<Object>(&GetObject()));
}

void ParticleSystem::Advance(float seconds) {
    // After a long frame, or set forward far, particles still fly their curves.
    for (float step; seconds > 0; seconds -= step) Live(step = std::min(seconds, 0.05f));
}

/// How large a unit of this effect is where its particles fly.
float ParticleSystem::Scale() const { return inWorld ? glm::length(Vec2(GetObject().World()[0])) : 1; }

void ParticleSystem::Live(float seconds) {
    const Vec2 fall = gravity * Scale() * seconds;
    for (Particle& particle : particles) {
        particle.age += seconds;
        particle.velocity += fall;
        // Held at 0 so that a strong drag stops a particle instead of turning it back: a drag of
        // 30 over 0.05 seconds would give -0.5.
        particle.velocity *= std::max(1 - drag * seconds, 0.f);
        particle.position += particle.velocity * seconds;
        particle.turn += particle.spin * seconds;
    }
    // The dead go before births are counted, which makes room under `limit`.
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.life; });
    if (!emitting) return;

    const float before = clock;
    clock += seconds;
    // Only the part of the step within 0 to `duration` brings births: from a clock of -0.02, a
    // step of 0.05 counts for 0.03.
    const float from = std::max(before, 0.f), to = std::min(clock, duration);
    // Fractions are carried over: at a rate of 10, a step of 0.05 adds half a birth, so one comes
    // every second step.
    if (to > from) owed += rate * (to - from);
    int births = int(owed);
    owed -= float(births);
    for (const Vec2& burst : bursts)
        if (burst.x >= before && burst.x < clock) births += int(burst.y);
    Emit(births);
    if (clock < duration) return;
    // Without a duration a loop would never end, so it stops after one round. The delay is not
    // repeated.
    if (loop && duration > 0)
        clock = 0;
    else
        emitting = false;
}

void ParticleSystem::Emit(int count) {
    const Mat4& world = GetObject().World();
    const float scale = Scale();
    // With 290 alive and a limit of 300, a call for 25 makes 10; nothing happens when the limit is
    // already reached.
    for (count = std::min(count, limit - int(particles.size())); count > 0; --count) {
        Vec2 place(0), way = Toward(Pick(angle));
        if (shape == EmitterShape::Box) {
            place = Vec2(Pick({-1, 1}), Pick({-1, 1}));
        } else if (shape != EmitterShape::Point) {
            // The root spreads particles evenly over the disc: a pick of 0.25 gives radius 0.5,
            // within which a quarter of the area lies.
            place = Toward(Pick({0, 360})) * (shape == EmitterShape::Ring ? 1 : std::sqrt(Pick({0, 1})));
        }
        // The very middle has no way outward, and normalizing zero would divide by zero, so
        // `angle` decides there.
        if (outward && place != Vec2(0)) way = glm::normalize(place);
        place *= area;
        Vec2 velocity = way * Pick(speed);
        float depth = 0;
        // The place is moved along with the object, but the velocity takes only its turn and
        // scale.
        if (inWorld) {
            const Vec3 at = GetObject().ToWorld({place, 0});
            place = Vec2(at);
            depth = at.z;
            velocity = Vec2(world[0]) * velocity.x + Vec2(world[1]) * velocity.y;
        }
        // A life of at least 0.01 keeps the division by it in Draw sound.
        particles.push_back({.position = place,
                             .velocity = velocity,
                             .depth = depth,
                             .age = 0,
                             .life = std::max(Pick(life), 0.01f),
                             .size = Pick(size) * scale,
                             .turn = Pick(turn),
                             .spin = Pick(spin),
                             .color = colors.empty() ? Color() : colors[PickFrom(colors)],
                             .sprite = uint32_t(PickFrom(sprites))});
    }
}

/// What is born at once shows in the very frame in which the effect does: a frame without it would be a blink. Only now
/// is the effect sure to stand where it belongs.
void ParticleSystem::EmitAtOnce() {
    if (!playing || !emitting || clock != 0) return;
    // Just above 0, so neither a second Draw nor the next step in Live lets these bursts out
    // again.
    clock = std::numeric_limits<float>::min();  // these bursts are over
    for (const Vec2& burst : bursts)
        if (burst.x == 0) Emit(int(burst.y));
}

void ParticleSystem::Draw(DrawList& list) {
    EmitAtOnce();
    // One mesh serves all systems in turn, so each Draw has to leave it empty, as the last flush
    // does.
    static Mesh mesh;
    static const Sprite plain;
    DrawStyle style = Style(list);
    style.additive = additive;
    const Mat4& place = inWorld ? Mat4(1) : GetObject().World();
    // Speeds in the world have grown with the object's scale, so it is divided out again; the
    // floor avoids a division by zero.
    const float lengthen = stretch / std::max(Scale(), 1e-6f);
    const auto flush = [&] {
        list.Add(mesh, place, style);
        mesh.Clear();
    };
    for (const Particle& particle : particles) {
        const Sprite* sprite = particle.sprite < sprites.size() ? sprites[particle.sprite].Get() : nullptr;
        if (!sprite) sprite = &plain;
        // Quads gathered so far must leave with the old texture before the style takes the new
        // one.
        if (sprite->texture.get() != style.texture) {
            flush();
            style.texture = sprite->texture.get();
        }
        const float part = particle.age / particle.life;
        Color color = particle.color * At(colorOverLife, part);
        if (alphaOverLife.IsSet()) color.a *= alphaOverLife.At(part);
        const float extent = particle.size * (sizeOverLife.IsSet() ? sizeOverLife.At(part) : 1) / 2;
        const float fast = glm::length(particle.velocity);
        // A particle at rest has no direction, so it falls back on its turn.
        const Vec2 along = faceWay && fast > 0 ? particle.velocity / fast : Toward(particle.turn);
        // Half axes of the quad, y being x's direction a quarter turn on. A sprite of 2 by 1 with
        // an extent of 0.5 gets 0.5 and 0.25; a stretch of 0.1 at speed 5 makes the first 0.75.
        const Vec2 x = along * extent * (1 + lengthen * fast),
                   y = Vec2(-along.y, along.x) * extent * sprite->size.y / sprite->size.x;
        const uint32_t packed = Pack(color);
        const auto corner = [&](Vec2 at, Vec2 uv) {
            return Vertex{Vec3(particle.position + at, particle.depth), uv, packed};
        };
        mesh.Quad(corner(-x - y, sprite->uvMin), corner(x - y, {sprite->uvMax.x, sprite->uvMin.y}),
                  corner(x + y, sprite->uvMax), corner(y - x, {sprite->uvMin.x, sprite->uvMax.y}));
    }
    flush();
}

}  // namespace engine
