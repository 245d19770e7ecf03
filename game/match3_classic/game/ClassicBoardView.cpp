/*
 * Draws a match-3 board from the game's current state and shows the effects that the game
 * announces. Show subscribes to the game's signals. Pieces that left a slot, flying pieces and
 * bolts go into three lists, which Draw walks each time, dropping the entries that are done before
 * it paints the rest. Particles, points and tools take another way: each becomes an object made
 * under the view's own, and the points and tools run a tween that destroys them at its end. Places
 * are in the board's space, one unit to a slot, and Draw paints nothing until there is a game with
 * a board.
 */
#include "game/match3_classic/game/ClassicBoardView.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Tween.h"
#include "engine/render/Graphics.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/TextMesh.h"
#include "game/persistence/config/ConfigAsset.h"

namespace QzMatch3 {

REGISTER(ClassicBoardView)

using engine::DrawList;
using engine::DrawStyle;
using engine::Mat4;
using engine::Ref;
using engine::Tween;
using engine::Vec2;
using engine::Vec3;

namespace {
// 128 * 0.78125 = 100, so the factor suits sprites whose bounds count 100 pixels to a unit: a
// picture of 128 pixels is 1.28 units wide there and comes out as exactly 1.
constexpr float kArtScale = 1 / 1.28f;  // a slot is 128 pixels of the art and one unit wide

/// The layout of an effect for each moment that has one, and the factor of its size.
std::pair<const char*, float> EffectFor(Particles type) {
    switch (type) {
        case Particles::OnDestroyChip:
        case Particles::OnDestroyChipRocket:
        case Particles::OnDestroyChipExplosion:
        case Particles::OnDestroyChipDiscoBomb: return {"effects/Pop", 1};
        case Particles::OnExplosion: return {"effects/Blast", 1};
        case Particles::OnSeekingMissleExplosion:
        case Particles::MissleHitTarget:
        case Particles::BoxDestroy: return {"effects/board/hit", 1};
        case Particles::BombCreate: return {"effects/Birth", 1};
        case Particles::BombCombine: return {"effects/board/mix", 1};
        case Particles::ChipTap: return {"effects/Tap", 0.7f};
        case Particles::GoalComplete: return {"effects/Sparkles", 1};
        // The null layout is how ShowParticles learns that this moment has no effect.
        default: return {};
    }
}
}  // namespace

// The result is a reference into one of the maps, or to the static empty string when nothing fits.
// DrawPiece skips an empty name, so a look without an entry is simply not drawn.
const std::string& ClassicLooks::SpriteOf(const PieceLook& look) const {
    static const std::string none;
    const auto find = [](const auto& in, const std::string& key) { return in.find(key); };
    if (look.kind == ChipType::Chip || look.kind == ChipType::MonsterChip) {
        const auto color = find(colors, std::string(engine::NameOf(look.color)));
        return color == colors.end() ? none : color->second;
    }
    const std::string kind(engine::NameOf(look.kind));
    // Level 1 is the first entry, and levels outside the list take the nearest one: with three
    // sprites, level 0 gives index 0 and level 5 gives index 2. A kind with an empty list falls
    // through to `kinds`.
    if (const auto layered = find(layers, kind); layered != layers.end() && !layered->second.empty())
        return layered->second[size_t(std::clamp(look.level - 1, 0, int(layered->second.size()) - 1))];
    const auto plain = find(kinds, kind);
    return plain == kinds.end() ? none : plain->second;
}

// Call it before the game begins to send: pieces, flying pieces and bolts announced earlier are
// not in the lists, so Draw would not show them.
void ClassicBoardView::Show(Ref<Match3Game> game) {
    game_ = std::move(game);
    game_->show.particles.Add(this, &ClassicBoardView::ShowParticles);
    game_->show.points.Add(this, &ClassicBoardView::ShowPoints);
    game_->show.tools.Add(this, &ClassicBoardView::ShowTool);
    game_->show.leftSlot.Add(this, [this](Ref<SlotComponent> piece) { leaving_.push_back(piece); });
    game_->show.flying.Add(this, [this](Ref<FlyingPiece> piece) { flying_.push_back(piece); });
    game_->show.bolts.Add(this, [this](Ref<LightingBolt> bolt) { bolts_.push_back(bolt); });
}

void ClassicBoardView::ShowParticles(const ParticlesRequest& request) {
    const auto [layout, scale] = EffectFor(request.type);
    if (!layout) return;
    const Ref<engine::Object> effect = engine::MakeFromLayout(layout, &GetObject());
    effect->SetLocalPosition(Vec3(request.place, 0));
    effect->SetLocalScale(scale);
}

void ClassicBoardView::ShowPoints(Vec2 place, int count, ItemColor color) {
    const Ref<engine::Object> object = engine::NewObject("points", &GetObject());
    object->SetLocalPosition(Vec3(place, 0));
    const auto text = object->Add<engine::TextMesh>();
    text->text = std::to_string(count);
    // This is 110 above the view's own order, and so over leaving pieces (100), flying ones (102)
    // and bolts (104).
    text->sortingOrder = sortingOrder + Flying + 10;
    // It starts at nothing, so the number doesn't flash at full size before the first tween grows
    // it.
    object->SetLocalScale(0);
    // It pops up in 0.2 seconds, then rises and fades together for 0.6, so the object is destroyed
    // after 0.8 seconds.
    Tween::Sequence()
        .Append(Tween::Scale(object, 0.8f).Over(0.2f).Ease(engine::Ease::OutBack))
        .Append(Tween::MoveLocal(object, Vec3(place + Vec2(0, 0.6f), 0)).Over(0.6f))
        .Join(Tween::Fade(text, 0).Over(0.6f).Ease(engine::Ease::InQuad))
        .Call([object] { engine::Destroy(object); });
}

/// It swings back, strikes, and is gone: the hammer turns, the saw and the spring run along their line, the dice tumble.
void ClassicBoardView::ShowTool(PowerupType tool, Vec2 place, float timeOfHit) {
    const Ref<engine::Object> object = engine::MakeFromLayout("effects/tools/" + std::string(engine::NameOf(tool)), &GetObject());
    object->SetLocalPosition(Vec3(place, 0));
    object->SetLocalScale(0);
    const Vec2 size = game_->board->size.ToVector2();
    // The way is one unit longer than the board, so a tool that starts in the first column or row
    // still runs out past the far edge. A zero way makes the move below a pause of the same
    // length.
    const Vec3 way = tool == PowerupType::Serrated ? Vec3(size.x + 1, 0, 0) : tool == PowerupType::Spring ? Vec3(0, size.y + 1, 0) : Vec3(0);
    const float turn = tool == PowerupType::Hammer ? 50.f : tool == PowerupType::Dice ? -360.f : 0.f;
    // The first three steps take 0.4, 0.4 and 0.2 of timeOfHit, so they end just at the hit. With
    // 0.5 seconds that is 0.2 + 0.2 + 0.1, and the tool is gone 0.5 seconds later. Changing one
    // share means changing another, or the picture and the hit drift apart.
    auto show = Tween::Sequence();
    show.Append(Tween::Scale(object, 1).Over(timeOfHit * 0.4f).Ease(engine::Ease::OutBack));
    show.Append(Tween::Rotate(object, turn).Over(timeOfHit * 0.4f).Ease(engine::Ease::InOutSine));
    // Only the hammer turns here, from 50 to -25 degrees. For the others the target is the angle
    // they already have, and the step just fills the time up to the hit.
    show.Append(Tween::Rotate(object, tool == PowerupType::Hammer ? -25.f : turn).Over(timeOfHit * 0.2f).Ease(engine::Ease::InQuad));
    show.Append(Tween::MoveLocal(object, Vec3(place, 0) + way).Over(0.35f).Ease(engine::Ease::InQuad));
    show.Append(Tween::Scale(object, 0).Over(0.15f));
    show.Call([object] { engine::Destroy(object); });
}

void ClassicBoardView::DrawPiece(DrawList& list, const std::string& name, const TransformBehaviour& transform, float angle, int order) {
    if (name.empty() || transform.alpha <= 0) return;
    const Ref<engine::Sprite> sprite = engine::Graphics::Current().sprites.Get(name);
    // The order matters: glm multiplies on the right, so the sprite is scaled first, then turned
    // about its own middle, then moved to its place.
    Mat4 place = glm::translate(GetObject().World(), Vec3(transform.Place(), 0));
    angle += transform.localRotationOffset;
    if (angle != 0) place = glm::rotate(place, glm::radians(angle), Vec3(0, 0, 1));
    place = glm::scale(place, Vec3(transform.totalLocalScale() * kArtScale, 1));
    DrawStyle style = Style(list);
    style.sorting.order += order;
    style.tint.a *= std::min(transform.alpha, 1.f);
    const engine::Rect own = sprite->Bounds();
    list.Add(*sprite, own, place, style);
    // Brightness 2 adds the picture again at half strength, and 3 or more at full. The alpha set
    // above is a factor of it, so the light fades along with the piece.
    if (transform.brightness > 1) {  // light on top of the picture
        style.additive = true;
        style.tint.a *= std::min((transform.brightness - 1) * 0.5f, 1.f);
        list.Add(*sprite, own, place, style);
    }
}

void ClassicBoardView::Draw(DrawList& list) {
    if (!game_ || !game_->board) return;
    const ClassicLooks& looks = *ConfigAsset<ClassicLooks>("ClassicLooks");
    DrawFrame(list);
    for (const auto& slot : game_->board->slots) {
        if (!slot) continue;
        TransformBehaviour ground;
        ground.localPosition = slot->localPositionOfCenter();
        DrawPiece(list, slot->isBackgroundPatternActive() ? "match3/cell_dark" : "match3/cell_light", ground, 0, Ground);
        for (const auto& component : slot->components()) DrawPiece(list, looks.SpriteOf(component->look()), component->transform, 0, Pieces + component->sortingOrder());
    }
    // Pieces that have left their slots and are still on their way.
    std::erase_if(leaving_, [](const auto& piece) { return !piece || piece->slot; });
    for (const auto& piece : leaving_) DrawPiece(list, looks.SpriteOf(piece->look()), piece->transform, 0, Flying);
    std::erase_if(flying_, [](const auto& piece) { return !piece; });
    for (const auto& piece : flying_) {
        // The two branches have different types, so the result is a temporary string, which the
        // reference keeps alive to the end of the loop's body.
        const std::string& sprite = piece->kind == ChipType::Unknown ? "ui/coin" : looks.SpriteOf({piece->kind});
        // Rockets and missiles are drawn as they fly: to the right, up, and up.
        const float drawn = piece->kind == ChipType::HorizontalRocket ? 0.f : 90.f;
        // A missile that flies right has direction 0 and is drawn pointing up, so it turns by 0 -
        // 90 = -90 degrees. One that flies up gets 90 - 90 = 0. The coin stays upright.
        const float angle = piece->kind == ChipType::Unknown ? 0 : glm::degrees(std::atan2(piece->direction.y, piece->direction.x)) - drawn;
        DrawPiece(list, sprite, piece->transform, angle, Flying + 2);
    }
    DrawBolts(list);
}

/// Plates below the slots, a little larger than these: together they are the board's frame, whatever its shape.
void ClassicBoardView::DrawFrame(DrawList& list) {
    struct Plate {
        float margin;
        engine::Color color;
    };
    const Ref<engine::Sprite> sprite = engine::Graphics::Current().sprites.Get("ui/rounded"), plain = engine::Graphics::Current().sprites.Get("ui/square");
    DrawStyle style = Style(list);
    const engine::Color tint = style.tint;
    // Largest first, and every slot of one plate before the next plate: they share a sorting
    // order, so a later one covers all but a rim of the former, 0.05 and then 0.1 wide. With the
    // loops swapped, a neighbour's dark edge would lie over a finished slot.
    for (const Plate& plate : {Plate{0.2f, {0.35f, 0.18f, 0.08f, 1}}, Plate{0.15f, {0.8f, 0.52f, 0.26f, 1}}, Plate{0.05f, {0.13f, 0.1f, 0.23f, 1}}}) {
        style.tint = tint * plate.color;
        const Vec2 half(0.5f + plate.margin);
        for (const auto& slot : game_->board->slots) {
            if (!slot) continue;
            const Vec2 at = slot->localPositionOfCenter();
            list.Add(*sprite, {at - half, half * 2.f}, GetObject().World(), style);
            // Looking only right and up meets each pair of neighbours once. The square-cornered
            // strip runs from one centre to the other at the plate's full width, and so covers the
            // rounded corners between them.
            for (const IntVector2 step : {IntVector2::right, IntVector2::up})  // no notch between neighbours
                if (game_->GetSlot(slot->position + step)) {
                    const Vec2 along = step.ToVector2(), across(along.y, along.x);
                    list.Add(*plain, {at - across * half, along + across * half * 2.f}, GetObject().World(), style);
                }
        }
    }
}

/// A flickering line of short strokes.
void ClassicBoardView::DrawBolts(DrawList& list) {
    std::erase_if(bolts_, [](const auto& bolt) { return !bolt; });
    if (bolts_.empty()) return;
    DrawStyle style = Style(list);
    style.sorting.order += Flying + 4;
    style.additive = true;
    engine::Mesh mesh;
    engine::Random& chance = engine::Random::Effects();
    for (const auto& bolt : bolts_) {
        // `across` is the unit normal of the bolt. A bolt without length gets zero instead of a
        // division by zero.
        const Vec2 way = bolt->end - bolt->start, across = glm::length(way) > 0 ? Vec2(-way.y, way.x) / glm::length(way) : Vec2(0);
        // Two strokes to a unit, and at least two: a length of 3.5 gives 7.
        const int strokes = std::max(2, int(glm::length(way) * 2));
        Vec2 from = bolt->start;
        for (int i = 1; i <= strokes; ++i) {
            // Inner joints are shifted anew on each draw, which makes the flicker. The last one is
            // not, so the bolt ends exactly at its target.
            const Vec2 to = glm::mix(bolt->start, bolt->end, float(i) / float(strokes)) + across * (i < strokes ? chance.Range(-0.12f, 0.12f) : 0);
            const Vec2 wide = across * 0.05f;
            const auto corner = [&](Vec2 at) { return engine::Vertex{.position = Vec3(at, 0), .color = engine::Pack({0.6f, 0.9f, 1, 0.9f})}; };
            mesh.Quad(corner(from - wide), corner(to - wide), corner(to + wide), corner(from + wide));
            from = to;
        }
    }
    list.Add(mesh, GetObject().World(), style);
}

}  // namespace QzMatch3
