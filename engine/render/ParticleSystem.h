#pragma once
#include "engine/core/Ease.h"
#include "engine/render/Drawable.h"

namespace engine {

ENUM(EmitterShape, int, Point, Circle, Ring, Box)
ENUM(WhenDone, int, Nothing, Hide, Destroy)

/// Many small sprites that are born, move and vanish: sparks, smoke, confetti, dust. An effect is a layout with one or
/// several of these. Two numbers are a range from which each particle takes its own; angles are in degrees, 90 is up.
/// Runs on the game's clock, seen or not.
class ParticleSystem : public Drawable {
    FIELDS(ParticleSystem, Drawable, sprites, additive, duration, delay, loop, playOnAwake, whenDone, playbackSpeed,
           realTime, rate, bursts, limit, shape, area, outward, angle, life, speed, size, turn, spin, faceWay, stretch,
           gravity, drag, colors, colorOverLife, alphaOverLife, sizeOverLife, inWorld, Play, Stop, Pause, Clear)
public:
    std::vector<Ref<Sprite>> sprites;  ///< each particle takes one of them
    bool additive = false;

    float duration = 1, delay = 0;  ///< seconds in which particles are born, and before that
    bool loop = false, playOnAwake = true;
    WhenDone whenDone = WhenDone::Nothing;  ///< of the object, once all particles of it and of those below it are gone
    float playbackSpeed = 1;
    bool realTime = false;  ///< goes on while the game is paused

    float rate = 0;            ///< births a second
    std::vector<Vec2> bursts;  ///< time and number of births at once
    int limit = 300;           ///< alive at once

    EmitterShape shape = EmitterShape::Point;
    Vec2 area{0.5f, 0.5f};  ///< half the shape's width and height, in units
    bool outward = true;    ///< away from the middle; else, and from a point, as `angle` says
    Vec2 angle{0, 360};

    Vec2 life{0.5f, 1}, speed{1, 2}, size{0.3f, 0.5f};
    Vec2 turn{0, 0}, spin{0, 0};  ///< the angle at birth, and its change per second
    bool faceWay = false;         ///< turned along its flight instead
    float stretch = 0;            ///< lengthened along its flight, by this part of its speed
    Vec2 gravity{0, 0};
    float drag = 0;  ///< part of the speed lost each second

    std::vector<Color> colors;          ///< each particle takes one of them
    std::vector<Color> colorOverLife;   ///< evenly spread from birth to end
    Curve alphaOverLife, sizeOverLife;  ///< unset: 1 throughout
    bool inWorld = true;                ///< stay behind when the object moves on

    void Play();                       ///< from the start, or on after a pause
    void Stop() { emitting = false; }  ///< no more births; those alive live out
    void Pause() { playing = false; }
    void Clear() { particles.clear(); }
    /// Sets the time forward, births and all: an effect that is there from the start.
    void Advance(float seconds);

    bool IsPlaying() const { return playing; }
    /// Births are to come, or particles are left.
    bool IsGoing() const { return emitting || !particles.empty(); }
    size_t Count() const { return particles.size(); }

    void OnEnable() override;
    void Update() override;
    void Draw(DrawList& list) override;

private:
    struct Particle {
        Vec2 position, velocity;
        float depth, age, life, size, turn, spin;
        Color color;
        uint32_t sprite;
    };
    float Scale() const;
    void EmitAtOnce();
    void Emit(int count);
    void Live(float seconds);

    std::vector<Particle> particles;
    float clock = 0, owed = 0;  ///< owed: parts of a birth
    bool playing = false, emitting = false;
};

}  // namespace engine
