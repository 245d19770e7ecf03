/*
 * Shows the board's render messages as sounds, effects, short tweens and changes to the pieces
 * themselves. The payload type selects the Serve overload, and where several messages share a
 * payload, the Type picks sound and effect. ShowEffect and ShowPicture may yield nothing, so code
 * that goes on to animate their object checks it first. Callbacks that run later hold their own
 * copies of the references, since a tween may outlast the message.
 */
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/input/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/ExtendMethod.h"
#include "game/Match3Core/runtime/ItemUtility.h"
#include "game/Match3Core/runtime/PieceView.h"
#include "game/Match3Core/runtime/PoolManager.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/Tuning.h"
#include "game/Match3Core/runtime/UpdateManager.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace Match3Core {

using engine::Object;
using engine::Ref;
using engine::Tween;
using Type = RenderMessageType;

namespace {
/// A colour bomb may set off two dozen at once, whose light would add up to one yellow surface.
int EffectOfAreaBomb() {
    // With three blasts active the next one still gets the full effect; with four it gets the
    // variant for many. A pool that does not exist yet counts as empty.
    constexpr size_t bright = 4;
    const auto& pools = PoolManager::Ins().PoolScriptsDic;
    const auto pool = pools.find(PoolType::AreaBomb);
    return pool != pools.end() && pool->second.PrefabActiveList.size() >= bright ? PoolType::AreaBombAmongMany
                                                                                 : PoolType::AreaBomb;
}
}  // namespace

/// The render messages that the queue shows by itself.

// --- blasts and boosters ---

void RenderManager::Serve(Type type, const Payload::BombExplode& message) {
    Board& board = *message.parent;
    // Returns the effect so that a case can animate it further; cases that need only sound and
    // picture ignore the result.
    const auto show = [&](const char* sound, int effect, float seconds) {
        PlaySound(sound);
        return ShowEffect(effect, board, message.position, seconds);
    };
    switch (type) {
        case Type::HBombExplode:
        case Type::VBombExplode:
            PlaySound("booster_rocket");
            ShowRockets(type == Type::HBombExplode ? PoolType::HBombFlight : PoolType::VBombFlight, message, 0);
            break;
        case Type::AreaBombExplode:
            // The effect is chosen before the new blast is shown, so the blast does not count
            // itself. The animation is skipped when no effect came back, but the board shakes all
            // the same.
            if (const Ref<Object> blast = show("booster_bomb", EffectOfAreaBomb(), 2))
                ItemUtility::PlayOneShotSkeleton(blast->Get<engine::Skeleton>(), "play2", true, 1);
            ShakeBoard(board);
            break;
        case Type::CombineAreaBombExplode:
            show("boosters_bomb_double", PoolType::CombineAreaBomb, 2);
            ShakeBoard(board);
            break;
        case Type::CombineColorBombExplode: show("boosters_crown_double", PoolType::CombineColorBomb, 2.9864f); break;
        case Type::CombineBeesExplode: show("boosters_bee_double", PoolType::CombineBees, 2); break;
        case Type::CombinAreaAndVHExplode: show("boosters_bomb_double", PoolType::CombineAreaAndVH, 2); break;
        // Other message types that arrive with this payload show nothing.
        default: break;
    }
}

void RenderManager::Serve(Type type, const Payload::BoosterHit& message) {
    // Any type other than HammerHit is shown as the spoon.
    const bool isHammer = type == Type::HammerHit;
    if (isHammer)
        PlaySound("booster5_hammer");
    else
        QzSoundSystem::Play({SFXType::Serrated, 1});  // the strokes of the spoon
    ShowEffect(isHammer ? PoolType::HammerHit : PoolType::SpoonHit, *message.parent, message.position, 2);
}

void RenderManager::Serve(Type, const Payload::GloveMove& message) {
    const Ref<Object> glove =
        ShowEffect(PoolType::GloveMove, *message.element1->board, message.element1->position, 1.1f);
    if (!glove) return;
    glove->SetLocalScale(4);
    // The glove shrinks from 4 to 1 in 0.5 seconds and moves to the second piece in 0.2. The fade
    // starts with the last scaling at 0.7 and takes 0.4, so it ends at 1.1, the time given to
    // ShowEffect.
    UpdateManager::Instance()
        .GetSequence()
        .Append(Tween::Scale(glove, 1).Over(0.5f))
        .Append(Tween::MoveLocal(glove, message.element2->position).Over(0.2f))
        .Append(Tween::Scale(glove, 3).Over(0.5f))
        .Join(Tween::Fade(glove->GetInChildren<engine::SpriteRenderer>(), 0).Over(0.4f));
}

// --- pieces ---

void RenderManager::Serve(Type, const Payload::RemoveElement& message) {
    const Ref<Element> piece = message.element;
    // A kind without a pool has no burst to show, so its piece disappears at once instead of
    // shrinking.
    if (!PoolManager::Ins().HasPool(piece->type)) {
        piece->hidden = true;
        return;
    }
    // Holds its own reference, so the piece outlives the tween that scales it.
    const auto shrink = [piece](float scale) { piece->scale = engine::Vec3(scale); };
    UpdateManager& clock = UpdateManager::Instance();
    // InBack first runs slightly backwards, so the piece swells a little above 1 before it shrinks
    // to 0.
    clock.GetSequence().Append(Tween::Value(1, 0, shrink).Over(Tuning().DropdelayTime).Ease(engine::Ease::InBack));
    // A sequence of its own, so the 0.06 seconds count from now and not from the end of the
    // shrinking. The position is copied now, so the burst appears where the piece was removed.
    clock.GetSequence().Interval(0.06f).OnComplete(
        [piece, at = message.position] { ShowEffect(piece->type, *piece->board, at, 2); });
}

void RenderManager::Serve(Type, const Payload::CreateOneMoveToBomb& message) {
    const Ref<Element>& piece = message.item;
    piece->hidden = !piece->IsIceCube();  // ice stays
    // The copy makes the flight while the piece itself stays in place, and it is destroyed on
    // arrival. If there is no picture, nothing flies, but the piece has already been hidden.
    const Ref<Object> copy = ShowPicture(piece->type, *message.board, piece->position, 0);
    if (!copy) return;
    ExtendMethod::GameTweenLocalMove(copy, message.endPos, message.time).OnComplete([copy] { Destroy(copy); });
}

void RenderManager::Serve(Type, const Payload::ShowStandbyEffect& message) {
    if (message.elem) PieceView::ShowStandby(message.elem, message.isShowAnim);
}

void RenderManager::Serve(Type, const Payload::ShowOrHideSprite& message) { message.renderer->hidden = !message.flag; }

void RenderManager::Serve(Type, const Payload::ChangeSprite& message) {
    // The lookup only checks that the picture exists; what the piece stores is the code. An
    // unknown code leaves the old picture in place.
    if (!BoardView::Picture(message.sprite)) return engine::Log::Warning("Sprite not found in ElementPictures.");
    message.renderer->pictureCode = message.sprite;
}

void RenderManager::Serve(Type, const Payload::ActiveShellInfo& message) {
    // A piece may have no object on the board, and then there is no collider to switch.
    if (!message.element || !message.element->img) return;
    if (const auto collider = message.element->img->GetInChildren<engine::BoxCollider>(true))
        collider->SetEnabled(message.isActive);
}

void RenderManager::Serve(Type, const Payload::ProcessWhiteCloud& message) {
    PlaySound("cloud_match");
    message.element->hidden = true;
    // The number of a piece serves as the number of its effect here, as it does in RemoveElement.
    ShowEffect(ElementType::Cloud_0, *message.element->board, message.position, 0.6f);
}

}  // namespace Match3Core
