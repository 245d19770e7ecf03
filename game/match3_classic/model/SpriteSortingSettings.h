#pragma once
#include "engine/core/Fields.h"

namespace engine {
class Drawable;
}

namespace QzMatch3 {

/// A place in the drawing order. On a board the order counts from the board's own (views/BoardOrder.h).
struct SpriteSortingSettings {
    FIELDS(SpriteSortingSettings, engine::Record, sortingLayerId, sortingOrder)
    int sortingLayerId = 0;
    int sortingOrder = 0;

    void Set(engine::Drawable* renderer) const;  // nothing for none
    bool operator==(const SpriteSortingSettings&) const = default;
};

}  // namespace QzMatch3
