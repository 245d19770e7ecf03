#pragma once
#include <unordered_map>

#include "engine/render/Drawable.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Mask.h"

namespace engine {

/// Keeps all canvases laid out, draws them, and knows what lies under a place of the window. It lists what is shown
/// when that changes; as long as nothing does, a frame costs next to nothing.
class Interface {
public:
    Interface();

    /// The topmost graphic that takes touches there: last drawn, first asked.
    Ref<Graphic> Under(Vec2 windowPosition);
    /// Where the middle of an object is on the window.
    static Vec2 WindowPosition(const Object& object);
    /// A window position in the plane of an object.
    static Vec2 ToLocal(const Object& object, Vec2 windowPosition);

private:
    friend class Canvas;
    struct Element {  // what concerns it, by its number in the lists below; -1 is none
        Ref<Graphic> graphic;
        Ref<Drawable> drawable;  // or this: sprites, particles and the like that stand on the canvas
        int ground, group, cut;
    };
    struct Ground {
        Ref<Canvas> canvas;
        int above;
        Sorting sorting{};
        bool overlay = false;
        Ref<Camera> viewer{};
    };
    struct Group {
        Ref<CanvasGroup> group;
        int above;
        Color tint{};
    };
    struct Cut {
        Ref<Mask> mask;
        int above;
        bool ready = false;  // in this picture
        ClipId clip = 0;
        MaskId shape = 0;
    };

    void Add(Canvas* canvas) { canvases_.push_back(canvas); }
    void Remove(Canvas* canvas) { std::erase(canvases_, Ref<Canvas>(canvas)); }
    void Refresh();
    void List(Object& object, int ground, int group, int cut);
    void Arrange();
    void Draw();
    const Cut& Prepare(int cut, DrawList& list);

    std::vector<Ref<Canvas>> canvases_;
    uint32_t listed_ = 0;
    std::vector<Element> elements_;
    std::vector<Ground> grounds_;
    std::vector<Group> groups_;
    std::vector<Cut> cuts_;
    std::vector<Ref<Arranged>> arranged_;
    std::unordered_map<const ComponentClass*, int> kinds_;
};

}  // namespace engine
