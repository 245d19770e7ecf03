#include "game/Match3Core/runtime/Effects.h"

#include "engine/render/Graphics.h"
#include "engine/render/SpriteRenderer.h"
#include "game/Match3Core/runtime/AudioManager.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PieceTable.h"
#include "game/Match3Core/runtime/PoolManager.h"
#include "game/Match3Core/runtime/PoolType.h"

namespace Match3Core {

using engine::Ease;
using engine::Object;
using engine::Ref;
using engine::Routine;
using engine::Tween;
using engine::Vec3;

namespace {
bool Shown() { return RenderManager::Instance().shown; }
UpdateManager& Clock() { return UpdateManager::Instance(); }

/// A number of a piece on its way, with the board's clock; it ends with the piece.
Tween Animate(const Ref<Element>& piece, float from, float to, void (*set)(Element& piece, float value)) {
    return Tween::Value(from, to, [piece, set](float value) { set(*piece, value); }).With(piece).In(Clock().tweens);
}
void SetScale(Element& piece, float value) { piece.scale = Vec3(value); }
}  // namespace

Ref<Object> ShowEffect(int id, Board& board, Vec3 position, float seconds, float angle) {
    if (!Shown()) return {};
    PoolManager& pools = PoolManager::Ins();
    const Ref<Object> effect = pools.HasPool(id) ? pools.SpawnEffect(id, board.view, false) : nullptr;
    if (!effect) return {};
    effect->SetLocalPosition(position);
    effect->SetLocalAngles({0, 0, angle});
    effect->SetActive(true);
    pools.DeSpawnEffect(effect, seconds);
    return effect;
}

Ref<Object> ShowPicture(int code, Board& board, Vec3 position, int order) {
    const Ref<engine::Sprite> sprite = Shown() ? BoardView::Picture(code) : nullptr;
    if (!sprite) return {};
    const Ref<Object> picture = engine::NewObject("flying", board.view);
    picture->SetLocalPosition(position);
    const Ref<engine::SpriteRenderer> renderer = picture->Add<engine::SpriteRenderer>();
    renderer->sprite = sprite;
    renderer->size = sprite->size / engine::PixelsPerUnit * BoardView::artScale;
    renderer->sortingOrder = BoardView::Flying + order;
    return picture;
}

void PlaySound(const char* name) {
    if (Shown()) AudioManager::Instance().PlayAudioEffect(name);
}

// --- pieces ---

void ShowShake(const Ref<Element>& piece, Vec3 by) {
    if (!Shown()) return;
    PlaySound("moving_fail");
    const auto push = [piece, by](float part) { piece->offset = by * part; };
    Tween::Sequence()
        .Append(Tween::Value(0, 1, push).Over(0.1f))
        .Append(Tween::Value(1, 0, push).Over(0.25f).Ease(Ease::OutBack, 3))
        .With(piece)
        .In(Clock().tweens);
}

void ShowPop(const Ref<Element>& piece, float seconds) {
    if (!Shown()) return;
    const int id = PieceTable::Get().Find(piece->color) ? piece->color : int(piece->type);
    Animate(piece, 1, 0, SetScale).Over(seconds).Ease(Ease::InBack, 2.5f);
    ShowEffect(id, *piece->board, piece->position, 1);
}

void ShowMerge(const Ref<Element>& piece, const Ref<Element>& centre, float seconds) {
    if (!Shown()) return;
    const Vec3 way = centre->position - piece->position;
    Tween::Value(0, 1,
                 [piece, way](float part) {
                     piece->offset = way * part;
                     piece->scale = Vec3(1 - 0.35f * part);
                 })
        .Over(seconds)
        .Ease(Ease::InQuad)
        .With(piece)
        .In(Clock().tweens);
}

void ShowMix(const Ref<Element>& centre) {
    if (!Shown()) return;
    PlaySound("boosters_build");
    ShowEffect(PoolType::Mix, *centre->board, centre->position, 1);
}

void ShowBirth(const Ref<Element>& piece) {
    if (Shown()) Animate(piece, 0.4f, 1, SetScale).Over(0.35f).Ease(Ease::OutBack, 3);
}

void ShowSwap(Board& board, const Ref<Element>& one, const Ref<Element>& two) {
    if (!Shown()) return;
    PlaySound("elements_moving");
    ShowEffect(PoolType::Move, board, (one->position + two->position) / 2.0f, 1);
    const auto swell = [](const Ref<Element>& piece, float by) {
        Tween::Value(0, 1, [piece, by](float part) { piece->scale = Vec3(1 + by * std::sin(part * 3.1415927f)); })
            .Over(0.2f)
            .Ease(Ease::Linear)
            .With(piece)
            .In(Clock().tweens);
    };
    swell(one, 0.14f);
    swell(two, -0.12f);
}

void ShowGlove(const Ref<Element>& one, const Ref<Element>& two) {
    if (const Ref<Object> glove = ShowEffect(PoolType::GloveMove, *one->board, one->position, 1.3f)) {
        glove->SetLocalScale(3);
        Tween::Sequence()
            .Append(Tween::Scale(glove, 1).Over(0.5f).Ease(Ease::OutBack))
            .Append(Tween::MoveLocal(glove, two->position).Over(0.2f))
            .Append(Tween::Scale(glove, 0).Over(0.4f).Ease(Ease::InBack))
            .In(Clock().tweens);
    }
}

void ShakeBoard(Board& board) {
    if (!Shown()) return;
    Tween::Value(1, 0,
                 [&board, beat = 0](float left) mutable {
                     const float angle = float(++beat) * 2.4f;
                     board.shake = Vec3(std::cos(angle), std::sin(angle), 0) * 0.08f * left;
                 })
        .Over(0.3f)
        .Ease(Ease::Linear)
        .In(Clock().tweens);
}

}  // namespace Match3Core
