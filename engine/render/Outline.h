#pragma once
#include "engine/render/Drawable.h"

namespace engine {

/// A line of its colour around the models of its object and of all below it, while it is enabled.
class Outline : public Drawable {
    FIELDS(Outline, Drawable, width)
public:
    float width = 0.03f;  ///< in units of the world

    void Draw(DrawList& list) override;

private:
    Ref<Material> hull_;
};

}  // namespace engine
