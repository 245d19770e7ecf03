#pragma once
#include "game/Match3Core/runtime/Element.h"
#include "game/Match3Core/runtime/RenderManager.h"

namespace engine {
class Sprite;
}

namespace Match3Core {

/// What the board shows and lets hear. All of it does nothing while nobody looks.

/// An effect by its number of PoolType or a piece's code, at a place of the board's space; it goes back by itself.
/// Guard what follows: `if (auto effect = ShowEffect(...))`. A number without an effect is reported.
engine::Ref<engine::Object> ShowEffect(int id, Board& board, engine::Vec3 position, float seconds, float angle = 0);
/// The picture of a piece's code, in front of the board; whoever asked for it moves and destroys it.
engine::Ref<engine::Object> ShowPicture(int code, Board& board, engine::Vec3 position, int order);
engine::Ref<engine::Object> ShowPicture(const engine::Ref<engine::Sprite>& sprite, Board& board, engine::Vec3 position,
                                        int order);
/// A sound by its clip's name.
void PlaySound(const char* name);

constexpr float shakeWay = 0.125f, shakeRest = 0.124f;  // seconds out or back, and between the two
/// A push that comes back.
void ShowShake(const engine::Ref<Element>& piece, engine::Vec3 by);
/// It springs up.
void ShowBirth(const engine::Ref<Element>& piece);
void ShowSwap(const Payload::SwitchElement& swap);
/// The children "Forth" and "Back" of an effect fly along its x axis, abreast of the hits of a line blast that begins
/// after `delay`, and end where those do.
void ShowRockets(int id, const Payload::BombExplode& line, float delay);
void ShakeBoard(Board& board);

}  // namespace Match3Core
