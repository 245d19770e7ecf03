#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {

/// The place from which sounds with an `AudioDistance` are heard. One at a time is meant to be enabled.
class AudioListener : public Component {
    FIELDS(AudioListener, Component)
public:
    /// Of those that are enabled and shown, the one that became so last; may be none.
    static Ref<AudioListener> Current();

    void OnEnable() override;
    void OnDisable() override;
};

/// Beside an `AudioSource`: rules its volume, which halves with each doubling of the listener's distance.
class AudioDistance : public Component {
    FIELDS(AudioDistance, Component, volume, minDistance)
public:
    float volume = 1, minDistance = 1;  ///< so loud it is up to there, and without a listener

    void Update() override;
};

}  // namespace engine
