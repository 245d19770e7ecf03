#pragma once
#include "engine/core/Routine.h"
#include "game/Match3Core/element/ElementBehaviour.h"

namespace Match3Core {

/// A piece that loses a layer with every hit and leaves the board with the last one: boxes, stones, covers, floors.
/// It finds its own cell layer, holds the turn while it shows the hit, and counts for its goal when it is gone.
/// A kind says what it minds, how a hit looks, and what follows.
class LayeredBehaviour : public ElementBehaviour {
public:
    void Trigger(MatchState& hit) override;

protected:
    virtual bool Accepts(const MatchState& hit) const { return true; }
    virtual bool MindsWholeBlocks() const { return true; }  // some effects take all layers at once
    virtual float Delay() const { return 0.4f; }            // from the hit to what follows
    /// What a hit sounds like; `before` is the piece's code before it.
    virtual const char* Sound(int before) const { return nullptr; }
    /// How it looks: by default that code's effect.
    virtual void ShowHit(int before);
    virtual engine::Vec3 Middle() const { return element->position; }
    /// Layers just went: what has to follow at once. With the last one IsCanDestroy() is true.
    virtual void Struck(const MatchState& hit, int before) {}
    /// The last layer went: by default it counts for the goal of its kind.
    virtual void Gone();

private:
    engine::Routine Finish(engine::Ref<Element> piece, Hold hold);
};

}  // namespace Match3Core
