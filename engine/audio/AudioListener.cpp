/*
 * Keeps the enabled listeners in a list for the run, in the order they were enabled. Each frame
 * AudioDistance measures its way to the latest one and writes the volume of the source beside it,
 * which hands it to the mixer in LateUpdate.
 */
#include "engine/audio/AudioListener.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Application.h"

namespace engine {

REGISTER(AudioListener)
REGISTER(AudioDistance)

namespace {
PerRun<std::vector<Ref<AudioListener>>> listening;  // the latest last
}

Ref<AudioListener> AudioListener::Current() {
    std::erase_if(*listening, [](const Ref<AudioListener>& listener) { return !listener; });
    return listening->empty() ? nullptr : listening->back();
}

void AudioListener::OnEnable() { listening->emplace_back(this); }

void AudioListener::OnDisable() {
    std::erase_if(*listening, [this](const Ref<AudioListener>& listener) { return !listener || listener == this; });
}

void AudioDistance::Update() {
    const Ref<AudioListener> listener = AudioListener::Current();
    const float distance = listener ? glm::distance(listener->Position(), Position()) : 0;
    // With volume 1 and minDistance 2, a listener 8 away hears 0.25.
    if (const auto source = Get<AudioSource>())
        source->volume = distance > minDistance ? volume * minDistance / distance : volume;
}

}  // namespace engine
