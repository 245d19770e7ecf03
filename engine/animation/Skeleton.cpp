/*
 * Puts the checked track numbers and the mix times of single pairs on top of ClipPlayer, which
 * does the playing.
 */
#include "engine/animation/Skeleton.h"

namespace engine {

REGISTER(Skeleton)

namespace {
size_t Checked(int track) {
    if (track < 0 || track > 2) throw std::out_of_range("Skeletons have the tracks 0 to 2.");
    return size_t(track);
}
}  // namespace

void Skeleton::OnEnable() {
    ClipPlayer::OnEnable();
    // Whatever already plays on track 0 is left alone.
    if (!animation.empty() && !Current(0)) Play(0, animation, true);
}

Ref<Playback> Skeleton::Play(int track, const std::string& animation, bool loop) {
    return Begin(Checked(track), animation, loop);
}
void Skeleton::Queue(int track, const std::string& animation, bool loop) { Enqueue(Checked(track), animation, loop); }
void Skeleton::ClearTrack(int track) { Clear(Checked(track)); }
Ref<Playback> Skeleton::Current(int track) const { return Playing(Checked(track)); }

float Skeleton::MixTime(const std::string& from, const std::string& to) const {
    // The order counts: a time set from "walk" to "run" does not hold for the way back.
    const auto own = mixes_.find({from, to});
    return own == mixes_.end() ? mix : own->second;
}

}  // namespace engine
