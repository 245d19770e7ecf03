#pragma once
#include "game/Match3Core/runtime/RenderMessages.h"

namespace Match3Core {

/// How the render messages of flying bombs and colour bombs are shown. Nothing of it matters to the game.

void ShowBeeFlight(const Payload::SingleBeeExplode& flight);
void ShowBeeHit(const Payload::BeeHitOne& hit);

/// The timing of a colour bomb, which its rules and its rays share.
namespace Rays {
constexpr float between = 0.06f;  // two of them
constexpr float travel = 0.2f;    // of one to its piece
constexpr float lifetime = 0.5f;  // of the last
}  // namespace Rays
/// A ray to each piece in turn; it marks the piece when it arrives.
void ShowColorBomb(const Payload::ColorBombExplode& blast);

}  // namespace Match3Core
