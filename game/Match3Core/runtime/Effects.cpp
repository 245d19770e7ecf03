#include "game/Match3Core/runtime/Effects.h"

#include "engine/core/Object.h"
#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

using engine::Ref;
using engine::Vec3;

Ref<engine::Object> ShowEffect(int id, Board& board, Vec3 position, float seconds, float angle) { return {}; }
Ref<engine::Object> ShowPicture(int code, Board& board, Vec3 position, int order) { return {}; }
void PlaySound(const char* name) {}
void ShowShake(const Ref<Element>& piece, Vec3 by) {}
void ShowPop(const Ref<Element>& piece, float seconds) {}
void ShowMerge(const Ref<Element>& piece, const Ref<Element>& centre, float seconds) {}
void ShowMix(const Ref<Element>& centre) {}
void ShowBirth(const Ref<Element>& piece) {}
void ShowSwap(Board& board, const Ref<Element>& one, const Ref<Element>& two) {}
void ShowGlove(const Ref<Element>& one, const Ref<Element>& two) {}
void ShakeBoard(Board& board) {}

}  // namespace Match3Core
