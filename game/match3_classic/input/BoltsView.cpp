/*
 * Draws a board's bolts as jagged, additive strips in one mesh, with a sprite as the spark at
 * their ends. Show listens for new bolts of the game and collects them, and Update moves the clock
 * on and drops references that have become empty. Draw builds the mesh anew each time, through
 * AddLine for the shape of a bolt and AddBand for its glow and core. The shapes depend only on a
 * seed taken from the clock, so they hold still between two flickers.
 */
#include "game/match3_classic/input/BoltsView.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Graphics.h"
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

REGISTER(BoltsView)

using engine::Vec2;
using engine::Vec3;

namespace {
constexpr float bendsPerSlot = 4, shortest = 0.05f;
}

void BoltsView::Show(Match3Game& game) {
    bolts_.clear();
    game.show.bolts.Add(this, [this](engine::Ref<LightingBolt> bolt) { bolts_.push_back(std::move(bolt)); });
}

void BoltsView::Update() {
    time_ += engine::Time::Delta();
    std::erase_if(bolts_, [](const auto& bolt) { return !bolt; });
}

/// Along a rocket's line many lie on top of each other; the longest stands for all, or they would add up to a blot.
bool BoltsView::IsCovered(const LightingBolt& bolt) const {
    // The bolt must have some length, or normalizing its way fails; Draw sorts out the short ones
    // before it asks.
    const Vec2 way = bolt.end - bolt.start;
    return std::any_of(bolts_.begin(), bolts_.end(), [&](const auto& other) {
        if (!other || !other->isActive || glm::distance(other->start, bolt.start) > shortest) return false;
        const Vec2 longer = other->end - other->start;
        // The other must be longer by a clear margin, so equal bolts never hide each other and
        // both vanish. The dot product allows about 3.6 degrees between them.
        return glm::length(longer) > glm::length(way) + shortest &&
               glm::dot(glm::normalize(longer), glm::normalize(way)) > 0.998f;
    });
}

void BoltsView::AddLine(const LightingBolt& bolt, const Look& look, uint64_t seed) {
    engine::Random chance(seed);
    const Vec2 way = bolt.end - bolt.start, across = glm::normalize(Vec2(-way.y, way.x));
    // A bolt 3 long gets 12 strokes; one of 0.5 would get 2 and is raised to 3, so that it still
    // has two bends.
    const int strokes = std::max(3, int(glm::length(way) * bendsPerSlot));
    // The second strand has 0.55 of the width and opacity, but strays about 1.8 times as far,
    // since the jag is divided by the strength.
    for (const float strength : {1.f, 0.55f}) {  // a second, thinner strand winds around the first
        points_ = {bolt.start};
        // Each bend shifts by at most 0.3 of a stroke, so neighbours stay at least 0.4 apart and
        // the line never runs backwards.
        for (int i = 1; i < strokes; ++i)
            points_.push_back(bolt.start + way * ((float(i) + chance.Range(-0.3f, 0.3f)) / float(strokes)) +
                              across * chance.Range(-look.jag, look.jag) / strength);
        points_.push_back(bolt.end);
        AddBand(look.glowWidth * strength, look.glow * engine::Color{1, 1, 1, strength});
        AddBand(look.coreWidth * strength, look.core * engine::Color{1, 1, 1, strength});
    }
}

/// Full in the middle, nothing at both edges.
void BoltsView::AddBand(float width, engine::Color color) {
    // One side vector for the whole line, not one per stroke: neighbouring quads share their
    // corners and leave no gaps at the bends.
    const Vec2 way = glm::normalize(points_.back() - points_.front()), side = Vec2(-way.y, way.x) * width;
    const auto middle = engine::Pack(color), edge = engine::Pack(color * engine::Color{1, 1, 1, 0});
    const auto corner = [](Vec2 at, auto packed) { return engine::Vertex{.position = Vec3(at, 0), .color = packed}; };
    for (size_t i = 1; i < points_.size(); ++i) {
        const Vec2 from = points_[i - 1], to = points_[i];
        // The outer ends of the strip narrow to 0.4 of the width.
        const float atFrom = i == 1 ? 0.4f : 1, atTo = i + 1 == points_.size() ? 0.4f : 1;
        for (const Vec2 out : {side, -side})
            mesh_.Quad(corner(from, middle), corner(to, middle), corner(to + out * atTo, edge),
                       corner(from + out * atFrom, edge));
    }
}

void BoltsView::Draw(engine::DrawList& list) {
    mesh_.Clear();
    engine::DrawStyle style = Style(list);
    style.additive = true;
    const auto flicker = uint64_t(time_ * flickerRate);
    for (size_t i = 0; i < bolts_.size(); ++i) {
        const engine::Ref<LightingBolt>& bolt = bolts_[i];
        if (!bolt || !bolt->isActive || glm::distance(bolt->start, bolt->end) < shortest) continue;
        const Look& look = bolt->kind == LightingBolt::Kind::Powerup ? powerup
                           : bolt->kind == LightingBolt::Kind::Chip  ? chip
                                                                     : plain;
        // At the default rate of 24, a second into the run bolt 2 has the seed 24002. It stays for
        // 1/24 of a second, and differs from its neighbours' seeds.
        const uint64_t seed = flicker * 1000 + i;
        if (!IsCovered(*bolt)) AddLine(*bolt, look, seed);
        // Sparks are drawn for covered bolts too, as each of these ends at a place of its own.
        if (!bolt->isParticleShown || !spark) continue;
        engine::Random chance(seed);
        const float size = look.sparkSize * chance.Range(0.7f, 1.1f);
        engine::DrawStyle lit = style;
        lit.tint = lit.tint * look.core;
        const engine::Mat4 place = glm::translate(GetObject().World(), Vec3(bolt->end, 0));
        list.Add(*spark, {Vec2(-size / 2), Vec2(size)}, glm::rotate(place, chance.Range(0.f, 1.5f), Vec3(0, 0, 1)),
                 lit);
    }
    if (mesh_.vertices.empty()) return;
    style.texture = engine::Graphics::Current().sprites.Get("")->texture.get();
    list.Add(mesh_, GetObject().World(), style);
}

}  // namespace QzMatch3
