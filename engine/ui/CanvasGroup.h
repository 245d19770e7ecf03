#pragma once
#include "engine/core/Visual.h"

namespace engine {

/// Rules over its object and everything below: `color` tints it (Tween::Fade makes the whole group see-through), and
/// touches can be kept out.
class CanvasGroup : public Visual {
    FIELDS(CanvasGroup, Visual, interactable, blocksTouches, ignoreParents)
public:
    bool interactable = true;   // buttons and the like answer
    bool blocksTouches = true;  // touches land here; otherwise they pass through to what lies behind
    bool ignoreParents = false;

    float Alpha() const { return color.a; }
    void SetAlpha(float alpha) { color.a = alpha; }

    /// Asks all groups above an object.
    static bool Allows(const Object& object, bool CanvasGroup::* what);
};

}  // namespace engine
