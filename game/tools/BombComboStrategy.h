#pragma once
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

/// A move maker for test runs: each move swaps two special pieces of the kinds that TestConfig names, which it makes
/// where there are none, so that one combination after another goes off.
namespace BombComboStrategy {
/// False when the board has no place for it; the automatic player moves instead.
bool Execute(Board& board);
}  // namespace BombComboStrategy

}  // namespace Match3Core
