#pragma once
#include "engine/animation/ClipPlayer.h"

namespace engine {

/// Moves a figure by its bones, which are the objects below it. It plays on tracks 0 to 2: where several move the same
/// bone, the higher track counts.
class Skeleton : public ClipPlayer {
    FIELDS(Skeleton, ClipPlayer, animation)
public:
    std::string animation;  ///< plays on track 0, in a loop, once the object is shown

    /// Plays an animation in place of what the track plays. The result's `ended` tells the end of every round.
    Ref<Playback> Play(int track, const std::string& animation, bool loop = false);
    /// Plays it when what the track plays ends, or ends its round.
    void Queue(int track, const std::string& animation, bool loop = false);
    /// The track moves nothing any more.
    void ClearTrack(int track);
    Ref<Playback> Current(int track) const;
    /// The seconds in which one animation turns into another; for all others `mix` holds.
    void SetMix(const std::string& from, const std::string& to, float seconds) { mixes_[{from, to}] = seconds; }

    void OnEnable() override;

protected:
    float MixTime(const std::string& from, const std::string& to) const override;

private:
    std::map<std::pair<std::string, std::string>, float> mixes_;
};

}  // namespace engine
