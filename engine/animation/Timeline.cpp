/*
 * Plays one clip on track 0 at every enabling and passes its ends on through `ended`.
 */
#include "engine/animation/Timeline.h"

namespace engine {

REGISTER(Timeline)

std::string Timeline::Chosen() const {
    return clip.empty() && clips && !clips->clips.empty() ? clips->clips.front().name : clip;
}

float Timeline::Elapsed() const {
    // Whole rounds count: a length of 4 at a normalized time of 1.5 gives 6.
    const Ref<Playback> playing = Playing(0);
    return playing ? playing->NormalizedTime() * playing->Length() : 0;
}

void Timeline::OnEnable() {
    ClipPlayer::OnEnable();
    Begin(0, Chosen())->ended.Add(this, [this] { ended(); });
}

}  // namespace engine
