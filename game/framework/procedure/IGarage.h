#pragma once
#include "engine/core/World.h"

/// What the flow of the game asks of the garage, which stands above it. The garage's main component implements this.
class IGarage {
public:
    virtual ~IGarage() = default;
    virtual bool IsLoadingRoom() const = 0;
    virtual bool IsRoomLoaded() const = 0;    // the room of the present car
    virtual bool IsWorking() const = 0;       // the player fits a part or chooses a look
    virtual bool IsGuiding() const = 0;       // a guide is shown or waits
    virtual bool IsInGuideSteps() const = 0;  // one that leads through several screens is told of, or under way
    /// The player stands before the car, and nothing is open, told or under way.
    virtual bool IsAwaitingPlayer() const = 0;
    virtual void UnloadCarScenes() = 0;
    virtual void ShowLights(bool on) = 0;
    virtual void ShowCarScene() = 0;

    /// None before the garage was loaded: then nothing loads, nothing guides.
    static engine::Ref<IGarage> Find() { return engine::FindFirst<IGarage>(true); }

    /// Asked by whatever opens by itself at home; it waits until the answer is yes.
    static bool MayShowUnasked() {
        const engine::Ref<IGarage> garage = Find();
        return garage && garage->IsAwaitingPlayer();
    }
};
