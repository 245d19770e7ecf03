#pragma once

/// What lies on what, counted from the sorting order of the board's view. A piece adds its own sortingOrder().
namespace QzMatch3::BoardOrder {
enum {
    Floor,
    Frame,
    Belts,
    Light,
    Carpet,
    Buried,
    Slates,
    Signs = 9,
    Pieces,
    Snow = 120,
    Bubbles = 160,
    Walls = 215,
    Pipes,
    Hint,
    Monsters,
    Flying = 230
};
}
