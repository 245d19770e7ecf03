#pragma once
#include "engine/core/Visual.h"
#include "engine/render/DrawList.h"

namespace engine {

ENUM(Masking, int, None, Inside, Outside)

/// Base of all components that put something into the picture.
class Drawable : public Visual {
    FIELDS(Drawable, Visual, sortingLayer, sortingOrder, masking, material, values)
public:
    Drawable();
    ~Drawable() override;

    SortingLayer sortingLayer;
    int sortingOrder = 0;
    Masking masking = Masking::None;  ///< against the sprite masks of the scene
    Ref<Material> material;
    MaterialValues values;  ///< this renderer's own, over the material's

    /// Called once a frame, if anything is drawn at all, while this is shown.
    virtual void Draw(DrawList& list) = 0;

    Sorting Place() const { return {sortingLayer, sortingOrder}; }
    static void DrawAll(DrawList& list);

protected:
    DrawStyle Style(const DrawList& list) const;
};

}  // namespace engine
