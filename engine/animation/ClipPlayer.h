#pragma once
#include "engine/animation/Pose.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

namespace engine {

/// A clip on its way. Reads as none once another has taken its place.
class Playback : public Managed {
public:
    const std::string& Name() const { return bound_->clip->name; }
    float Length() const { return bound_->clip->length; }
    /// How often it went through, and the part of the way it has gone since; stays at 1 when it is complete.
    float NormalizedTime() const { return float(rounds_) + (Length() > 0 ? time_ / Length() : 1); }
    bool IsComplete() const { return complete_; }

    float speed = 1;  ///< 0 holds it
    bool loop = false;
    Event<> ended;  ///< at the end of every round, the last one too

private:
    friend class ClipPlayer;
    void Advance(float delta);
    float Weight() const { return mixed_ < mix_ ? mixed_ / mix_ : 1; }

    std::unique_ptr<Pose::Bound> bound_;
    float time_ = 0, before_ = 0, mix_ = 0, mixed_ = 0;
    int rounds_ = 0, passed_ = 0;  // passed in this frame
    bool complete_ = false;
};

/// What all players of clips share: tracks that lie over one another, each with the clip it plays and those to come.
/// They go with the game's time, in the frame's moment for animation, while the object is shown.
/// A clip that is complete holds its last pose, yet lets others move what it moved.
class ClipPlayer : public Component {
    FIELDS(ClipPlayer, Component, clips, speed, mix)
public:
    Ref<AnimationSet> clips;
    float speed = 1;
    float mix = 0;  ///< the seconds in which one clip turns into the next

    void OnEnable() override;
    void OnDestroy() override;
    /// The length of a clip in seconds; 0 when there is none of that name.
    float Length(std::string_view clip) const;

protected:
    /// Plays a clip from its start in place of what the track played. One that is missing is complete in the next
    /// frame, so that nobody waits for it in vain.
    Ref<Playback> Begin(size_t track, const std::string& clip, std::optional<bool> loop = {});
    void Enqueue(size_t track, std::string clip, bool loop);  ///< it begins when the one before ends a round
    void Clear(size_t track);
    Ref<Playback> Playing(size_t track) const;
    virtual float MixTime(const std::string& from, const std::string& to) const { return mix; }

private:
    friend class ClipRunner;
    struct Track {
        std::vector<Ref<Playback>> playing;  // the newest last; those before it fade
        std::vector<std::pair<std::string, bool>> queue;
        void End();
    };
    bool Runs() const { return IsAlive() && IsActive(); }
    void Animate(float delta);
    void FollowOn(size_t track);
    void Show();
    void Tell(const Ref<Playback>& playback);
    void CallMoments(const Playback& playback, const Pose::Bound& bound, float from, float to);

    Pose pose_;
    std::vector<Track> tracks_;
    bool still_ = true;
    bool listed_ = false;
};

}  // namespace engine
