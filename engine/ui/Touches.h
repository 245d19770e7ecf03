#pragma once
#include "engine/core/Component.h"
#include "engine/input/Input.h"

namespace engine {

class Collider;

/// What a component does when its object is touched, or something below it that leaves touches to it.
class TouchHandler {
public:
    virtual ~TouchHandler() = default;
    virtual void OnTouchDown(const Touch&) {}
    /// For every OnTouchDown, wherever the finger is by then, also cancelled. Who was hidden meanwhile hears nothing,
    /// and lets go in OnDisable.
    virtual void OnTouchUp(const Touch&) {}
    virtual void OnTap(const Touch&) {}         // released where it was pressed; comes after OnTouchUp
    virtual void OnTouchLeave(const Touch&) {}  // moved off while held
    virtual void OnTouchReturn(const Touch&) {}
};

/// The same for moves across the screen. A drag that begins takes the touch away from the handler below it.
class DragHandler {
public:
    virtual ~DragHandler() = default;
    virtual bool WantsDrag(Vec2 direction) const { return true; }  // otherwise one above may, if it does
    virtual void OnGrasp(const Touch&) {}                          // a finger came down that may become a drag
    virtual void OnDragBegin(const Touch&) {}
    virtual void OnDrag(const Touch&) {}
    virtual void OnDragEnd(const Touch&) {}  // a cancelled touch drops nothing
};

/// Brings every touch to what lies under it: the interface in the reverse of its drawing order, then the colliders of
/// the world. Whoever was pressed hears of the touch until it ends.
class Touches {
public:
    Touches();

    /// What a touch was pressed on, while it is held: a graphic's object, a collider's object, or none.
    static Ref<Object> Pressed(int touch = 0);
    /// A finger has come down, and not for the second press of a double click: for what goes at any press.
    static bool HasNewPress();
    /// The last tap was the second of a double click: for buttons that open something and close it again.
    static bool IsDoubleClick();
    /// What was tapped stands for something new now, which a double click's second press must not reach either.
    static void ForgetTapped();
    /// Taps the middle of an object as a player would. Answers why that is not possible, or an empty text.
    static std::string Tap(const Ref<Object>& object, float seconds = Input::TapTime());

private:
    struct Hold {
        int id;
        Ref<Object> pressed, handler, dragged;  // found by the press; who handles it; who is dragged, once it moves
        bool onInterface = false, inside = true, moved = false;
        bool isSecond = false;  // press of a double click
        Ref<Collider> over;
    };
    void Step();
    void Begin(const Touch& touch);
    void Follow(Hold& hold, const Touch& touch);
    void End(Hold hold, const Touch& touch);
    void Scroll(Vec2 notches) const;
    Ref<Object> Under(Vec2 position, bool* onInterface = nullptr) const;
    bool IsForLastTapped(Vec2 place) const;

    std::vector<Hold> holds_;
    struct {
        Ref<Object> handler;
        Vec2 place{0};
        double at = -1;     // real time
        double first = -1;  // of the tap that began the double click: who taps on and on is heard again
    } lastTap_;
};

}  // namespace engine
