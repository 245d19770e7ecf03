#pragma once
#include <functional>

#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/runtime/RenderManager.h"

namespace Match3Core {

/// Keeps the turn from ending for so long, and then calls.
void HoldTurn(float seconds, std::function<void()> then);
/// A piece swells; then comes `then`, and it shrinks back.
void Punch(const engine::Ref<Element>& piece, std::function<void()> then);
/// The picture of its code, or nothing once it is spent.
void ShowLevelOf(Element& piece);
/// A component of a piece's view. None while nobody looks.
template <class View> engine::Ref<View> ViewOf(const Element& piece) {
    return piece.StandByBomb ? piece.StandByBomb->GetInChildren<View>(true) : nullptr;
}

/// A piece that loses a layer with every hit and leaves the board with the last one: boxes, stones, covers, floors.
/// A kind's Trigger says which hits it minds and hands them to Process, with the operation that shows them.
class LayeredBehaviour : public ElementBehaviour {
protected:
    using Message = RenderMessageType;
    using Hit = Payload::PieceHit;

    /// When the piece counts as `removed`, so that what lies above waits.
    enum class Leaving { AtEveryHit, AtTheLast, Never };
    struct Cycle {
        float delay = 0.4f;       // from the hit to what follows
        bool wholeBlocks = true;  // some effects take all layers at once
        Leaving leaving = Leaving::AtEveryHit;
        bool warns = false;  // of a hit that finds no layer left
    };
    /// Takes a layer and holds the turn; after the last one the piece leaves its cell. False when none was left.
    /// Only its picture changes.
    bool Process(const Cycle& cycle);
    /// The same with a render message. The piece keeps its old picture until `render` calls ShowLevel; the hit's
    /// `effectType` is the code one level up.
    template <class Kind> bool Process(const Cycle& cycle, Message message, void (Kind::*render)(const Hit&)) {
        return Process(cycle, message, std::bind_front(render, static_cast<Kind*>(this)));
    }
    bool Process(const Cycle& cycle, Message message, std::function<void(const Hit&)> render);
    /// A hit is over that has left it a layer.
    virtual void Survived();
    /// It is about to leave: the last moment at which it can be sent flying.
    virtual void Going() {}
    /// It has left its cell: by default it counts for the goal of its kind.
    virtual void Gone();

    void ShowLevel() { ShowLevelOf(*element); }
    /// A sound, an effect and the new picture, at once ...
    void Break(const Hit& hit, const char* sound, int effect);
    /// ... or after a punch.
    void PunchAndBreak(const Hit& hit, const char* sound, int effect);

private:
    void Finish();
};

}  // namespace Match3Core
