#pragma once
#include "engine/core/Visual.h"
#include "engine/render/DrawList.h"

namespace engine {

/// Something seen on a canvas, filling its object's rectangle.
class Graphic : public Visual {
    FIELDS(Graphic, Visual, touchable, touchMargin, material)
public:
    bool touchable = true;  // touches land here instead of on what lies behind
    Vec4 touchMargin{0};    // how far beyond the rectangle: left, bottom, right, top
    Ref<Material> material;

    bool NeedsFrame() const override { return true; }
    Rect LocalRect() const { return GetObject().LocalRect(); }
    Vec2 Size() const { return GetObject().Size(); }

    /// Called once for each picture. The style holds everything but the texture; its tint is that of the groups, to
    /// which the own colour comes.
    virtual void Draw(DrawList& list, const DrawStyle& style) = 0;
    /// Whether a touch at a place of the object's own space lands here.
    virtual bool IsTouchedAt(Vec2 local) const;
    /// The size its content would like, for Fit and layouts. 0 is none.
    virtual Vec2 ContentSize() { return {0, 0}; }
};

/// Takes touches over its rectangle and shows nothing.
class TouchArea : public Graphic {
    FIELDS(TouchArea, Graphic)
public:
    void Draw(DrawList&, const DrawStyle&) override {}
};

/// Base of elements that make their own triangles, in the space of their object.
class MeshGraphic : public Graphic {
    FIELDS(MeshGraphic, Graphic, sprite)
public:
    Ref<Sprite> sprite;  // the texture; none is plain white

    void Draw(DrawList& list, const DrawStyle& style) override;
    /// Has the mesh made anew before it is drawn next; a change of size does that too.
    void SetDirty() { dirty_ = true; }

protected:
    virtual void Build(Mesh& mesh) = 0;

private:
    Mesh mesh_;
    Vec2 size_{-1};
    bool dirty_ = true;
};

/// Lets touches through some parts of its object and all below it: answers whether one may land there.
class TouchFilter {
public:
    virtual ~TouchFilter() = default;
    virtual bool LetsTouch(Vec2 windowPosition) const = 0;
};

}  // namespace engine
