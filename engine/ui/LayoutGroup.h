#pragma once
#include "engine/core/Component.h"
#include "engine/core/Enum.h"
#include "engine/core/Fields.h"

namespace engine {

/// Which sides of a rectangle follow its content.
ENUM(Fit, int, None, Width, Height, Both)
constexpr bool FitsWidth(Fit fit) { return fit == Fit::Width || fit == Fit::Both; }
constexpr bool FitsHeight(Fit fit) { return fit == Fit::Height || fit == Fit::Both; }

/// Whatever keeps sizes or places of rectangles right while things change.
class Arranged {
public:
    virtual ~Arranged() = default;
    /// Answers whether it had to change anything. Asked every frame, from the innermost to the outermost, until all is
    /// still: it must notice cheaply that nothing changed.
    virtual bool Arrange() = 0;
};
/// Arranges everything below an object at once, for code that needs the places now.
void ArrangeNow(const Ref<Object>& object);

/// Places the shown rectangles below its object. They keep their sizes unless they are told to stretch.
class LayoutGroup : public Component, public Arranged {
    FIELDS(LayoutGroup, Component, padding, spacing, align, fit, Rebuild)
public:
    Vec4 padding{0};  // left, bottom, right, top
    Vec2 spacing{0};
    Vec2 align{0.5f, 0.5f};  // where the content stands when there is room: 0 is left or bottom, 1 right or top
    Fit fit = Fit::None;     // its own size follows the content

    bool Arrange() override;
    /// Places everything anew, now.
    void Rebuild();
    /// How wide one of its items may grow beside the others; 0 when there is no limit.
    virtual float RoomFor(const Object& item) const;

protected:
    struct Item {
        Object* object;
        Vec2 size;
    };
    /// Places the items inside an area, and answers the size that they take.
    virtual Vec2 PlaceItems(std::vector<Item>& items, Rect area) = 0;
    static void Put(const Item& item, Vec2 corner);  // its lower left corner, in the space of the group's object
    void Collect(std::vector<Item>& items) const;

private:
    size_t State() const;
    size_t seen_ = 0;
};

/// One after the other: to the right, or downwards.
class LineLayout : public LayoutGroup {
    FIELDS(LineLayout, LayoutGroup, stretch, reversed)
public:
    bool stretch = false;   // across the line, to the whole width or height
    bool reversed = false;  // from the other end

protected:
    Vec2 PlaceLine(std::vector<Item>& items, Rect area, int along);
};
class RowLayout : public LineLayout {
    FIELDS(RowLayout, LineLayout)
public:
    float RoomFor(const Object& item) const override;

protected:
    Vec2 PlaceItems(std::vector<Item>& items, Rect area) override { return PlaceLine(items, area, 0); }
};
class ColumnLayout : public LineLayout {
    FIELDS(ColumnLayout, LineLayout)
protected:
    Vec2 PlaceItems(std::vector<Item>& items, Rect area) override { return PlaceLine(items, area, 1); }
};

/// Cells of one size, row by row from the upper left.
class GridLayout : public LayoutGroup {
    FIELDS(GridLayout, LayoutGroup, cell, columns)
public:
    Vec2 cell{100, 100};
    int columns = 0;  // 0: as many as there is room for

protected:
    Vec2 PlaceItems(std::vector<Item>& items, Rect area) override;
};

}  // namespace engine
