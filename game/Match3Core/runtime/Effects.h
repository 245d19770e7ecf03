#pragma once
#include "game/Match3Core/runtime/Element.h"
#include "game/Match3Core/runtime/RenderManager.h"

namespace engine {
class Object;
}

namespace Match3Core {

/// What the board shows and lets hear. All of it does nothing while nobody looks.

/// An effect by its number of PoolType or a piece's code, at a place of the board's space; it goes back by itself.
/// None for a number without an effect too, so guard what follows: `if (auto effect = ShowEffect(...))`.
engine::Ref<engine::Object> ShowEffect(int id, Board& board, engine::Vec3 position, float seconds, float angle = 0);
/// The picture of a piece's code, in front of the board; whoever asked for it moves and destroys it.
engine::Ref<engine::Object> ShowPicture(int code, Board& board, engine::Vec3 position, int order);
/// A sound by its clip's name.
void PlaySound(const char* name);

void ShowShake(const engine::Ref<Element>& piece, engine::Vec3 by);
void ShowPop(const engine::Ref<Element>& piece, float seconds);  // it is removed
void ShowMerge(const engine::Ref<Element>& piece, const engine::Ref<Element>& centre,
               float seconds);                      // it flies into another
void ShowMix(const engine::Ref<Element>& centre);   // where they meet
void ShowBirth(const engine::Ref<Element>& piece);  // a special piece
void ShowSwap(Board& board, const engine::Ref<Element>& one, const engine::Ref<Element>& two);
void ShowGlove(const engine::Ref<Element>& one, const engine::Ref<Element>& two);
void ShakeBoard(Board& board);

}  // namespace Match3Core
