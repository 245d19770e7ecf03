#pragma once
#include "engine/animation/ClipPlayer.h"

namespace engine {

/// Plays one state at a time, by name; every clip of its file is a state.
class Animator : public ClipPlayer {
    FIELDS(Animator, ClipPlayer, state, Play, Trigger)
public:
    std::string state;  ///< plays whenever the object is shown

    /// Plays a state from its start, also the present one. What is asked while hidden plays once the object is shown.
    void Play(const std::string& state);
    /// Plays the state that this trigger starts: the one with on=NAME, or else that of this name.
    void Trigger(const std::string& name);

    const std::string& CurrentState() const;
    /// Reaches 1 at the state's end and stays there, or counts on through rounds; 0 when nothing plays.
    float NormalizedTime() const;
    bool IsPlaying(std::string_view state) const { return CurrentState() == state && NormalizedTime() < 1; }

    void OnEnable() override;

private:
    bool asked_ = false;
};

}  // namespace engine
