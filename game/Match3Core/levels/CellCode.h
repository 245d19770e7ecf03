#pragma once
#include "engine/core/Enum.h"

namespace Match3Core {

ENUM(CellLayer, int, Middle, Bottom, Top, Last, First)

/// A level's number for a cell stacks the pieces of all its layers, each in digits of its own. A hole or a port is a
/// negative number and stands alone.
namespace CellCode {

struct Digits {
    int unit, span;
};
constexpr Digits digitsOf[] = {{1, 1000}, {1000, 10}, {10'000, 100}, {1'000'000, 100}, {100'000'000, 10}};

constexpr int PieceIn(int code, CellLayer layer) {
    const auto [unit, span] = digitsOf[int(layer)];
    return code < 0 ? 0 : code / unit % span * unit;
}

/// The layer that a piece's code belongs to; codes from 1000000000 on are pictures and lie in none.
constexpr CellLayer LayerOf(int piece) {
    int layer = 4;
    while (layer > 0 && piece < digitsOf[layer].unit) --layer;
    return CellLayer(layer);
}

constexpr bool Holds(int code, int piece) { return piece < 0 ? code == piece : PieceIn(code, LayerOf(piece)) == piece; }

/// Puts a piece in place of the one in its layer, or takes it out if it is that piece already.
constexpr int Toggle(int code, int piece) {
    const bool holds = Holds(code, piece);
    if (piece < 0 || code < 0) return holds ? 0 : piece;
    return code - PieceIn(code, LayerOf(piece)) + (holds ? 0 : piece);
}

}  // namespace CellCode
}  // namespace Match3Core
