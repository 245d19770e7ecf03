/*
 * Plays named states on track 0 of the clip player, so that starting one replaces the one before,
 * and keeps a request made while hidden from being overridden by the default state when the object
 * is shown.
 */
#include "engine/animation/Animator.h"

namespace engine {

REGISTER(Animator)

void Animator::OnEnable() {
    ClipPlayer::OnEnable();
    if (!std::exchange(asked_, false) && !state.empty()) Begin(0, state);
}

void Animator::Play(const std::string& state) {
    asked_ = !IsActive();
    Begin(0, state);
}

void Animator::Trigger(const std::string& name) {
    const AnimationClip* started = nullptr;
    if (clips) {
        // The search does not stop at a match, so the last clip with this trigger is the one
        // started.
        for (const AnimationClip& clip : clips->clips)
            if (clip.on == name) started = &clip;
        if (!started) started = clips->Find(name);
    }
    if (started)
        Play(started->name);
    else
        ReportOnce(fmt::format("{}: no state has the trigger \"{}\"", GetObject().name, name));
}

const std::string& Animator::CurrentState() const {
    static const std::string none;
    const Ref<Playback> playing = Playing(0);
    return playing ? playing->Name() : none;
}

float Animator::NormalizedTime() const {
    const Ref<Playback> playing = Playing(0);
    return playing ? playing->NormalizedTime() : 0;
}

}  // namespace engine
