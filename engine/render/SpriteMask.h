#pragma once
#include "engine/core/Component.h"
#include "engine/render/DrawList.h"

namespace engine {

/// Shows things with `masking` Inside only where this sprite is, and those with Outside only where it is not.
class SpriteMask : public Component {
    FIELDS(SpriteMask, Component, sprite, size)
public:
    SpriteMask();
    ~SpriteMask() override;

    Ref<Sprite> sprite;
    Vec2 size{0};  ///< in units; 0 is the sprite's own

    /// Makes all masks of the scene the list's `sceneMask`.
    static void DrawAll(DrawList& list);
};

}  // namespace engine
