#pragma once

#include <functional>
#include <optional>
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/runtime/RenderManager.h"

namespace Match3Core {

/// Keeps the turn from ending for so long, and then calls.
void HoldTurn(float seconds, std::function<void()> then);
/// A piece swells; then comes `then`, and it shrinks back.
void Punch(const engine::Ref<Element>& piece, std::function<void()> then);
/// A component of a piece's view. None while nobody looks.
template <class View> engine::Ref<View> ViewOf(const Element& piece) {
    return piece.StandByBomb ? piece.StandByBomb->GetInChildren<View>(true) : nullptr;
}

/// A piece that loses a layer with every hit and leaves the board with the last one: boxes, stones, covers, floors.
/// A kind's Trigger says which hits it minds and hands them to Process; ProcessRender shows them.
class LayeredBehaviour : public ElementBehaviour {
protected:
    using Message = RenderMessageType;
    using Hit = Payload::PieceHit;

    /// When the piece counts as `removed`, so that what lies above waits.
    enum class Leaving { AtEveryHit, AtTheLast, Never };
    struct Cycle {
        std::optional<Message> message;  // without one only its picture changes
        float delay = 0.4f;              // from the hit to what follows
        bool wholeBlocks = true;         // some effects take all layers at once
        Leaving leaving = Leaving::AtEveryHit;
    };
    /// Takes a layer and holds the turn; after the last one the piece leaves its cell. False when none was left.
    bool Process(const Cycle& cycle);
    /// The piece keeps its old picture until this calls ShowLevel. The hit's `effectType` is the code one level up.
    virtual void ProcessRender(const Hit& hit) { ShowLevel(); }
    /// It has left its cell: by default it counts for the goal of its kind.
    virtual void Gone();

    /// The picture of its code, or nothing once it is spent.
    void ShowLevel();
    /// A sound, an effect and the new picture, at once ...
    void Break(const Hit& hit, const char* sound, int effect);
    /// ... or after a punch.
    void PunchAndBreak(const Hit& hit, const char* sound, int effect);

private:
    void Finish();
};

}  // namespace Match3Core
