#pragma once
#include "engine/core/World.h"

namespace Match3Core {

/// What the screens of a level ask of the place that the player comes from. The garage's main component implements
/// this.
class IHome {
public:
    virtual ~IHome() = default;
    /// Leaves for the player's next level; it takes a life.
    virtual void StartGame() = 0;
    /// The part of that behind the curtain: takes the life and loads the level.
    virtual void EnterGame() = 0;
    /// The player has no life left.
    virtual void OfferLives() = 0;
    /// Once for each level, right after the game was told that it is won or lost.
    virtual void OnLevelSettled(bool isWin) = 0;

    static engine::Ref<IHome> Find() { return engine::FindFirst<IHome>(true); }
};

}  // namespace Match3Core
