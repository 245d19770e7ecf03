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
    /// Draws one that stands on a canvas, whose style goes under its own. With a sorting order of its own it keeps
    /// that.
    void DrawOn(DrawList& list, const DrawStyle& canvas);
    bool onCanvas = false;  ///< the canvas draws it

protected:
    DrawStyle Style(const DrawList& list) const;

private:
    const DrawStyle* canvas = nullptr;
};

}  // namespace engine
