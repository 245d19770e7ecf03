/*
 * Plays clips on the tracks of an object and calls their moments. One runner steps the players
 * that are active; a player joins it when enabled and leaves it when found inactive. In each step
 * a player first starts what follows a finished clip, then advances its playbacks, shows the pose
 * and only then calls the moments passed. Any of those calls may start or end clips, so whether
 * the playback lives and the player runs is tested again after each.
 */
#include "engine/animation/ClipPlayer.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"

namespace engine {

/// Steps all players that are shown, in the frame's moment for animation.
class ClipRunner {
public:
    ClipRunner() {
        Application::Current().animate.Add([this] { Step(); });
    }
    void Add(ClipPlayer* player) {
        // The flag keeps a player from being listed twice, and so from being stepped twice in a
        // frame, when it is hidden and shown again before the list is tidied.
        if (!std::exchange(player->listed_, true)) players_.push_back(player);
    }

private:
    void Step() {
        const float delta = Time::Delta();
        for (size_t i = 0; i < players_.size(); ++i) {  // more may come meanwhile
            // Holds a reference of its own, as a player added during the call may move the
            // vector's contents.
            const Ref<ClipPlayer> player = players_[i];
            if (!player || !player->IsActive()) continue;
            // An exception ends this player's step only; the others still get theirs.
            try {
                player->Animate(delta);
            } catch (const std::exception& error) {
                Log::Error("{}: what an animation called failed: {}", player->GetObject().Path(), error.what());
            }
        }
        // The flag is cleared along with the entry, so that the next OnEnable can list the player
        // again.
        std::erase_if(players_,
                      [](const Ref<ClipPlayer>& player) { return !player || !(player->listed_ = player->IsActive()); });
    }

    std::vector<Ref<ClipPlayer>> players_;
};

void Playback::Advance(float delta) {
    before_ = time_;
    // The mix goes on by the plain delta, whatever the playback's speed, and also after the clip
    // is complete.
    mixed_ += delta;
    passed_ = 0;
    if (complete_) return;
    time_ += delta * std::max(speed, 0.0f);
    if (time_ < Length()) return;
    if (loop && Length() > 0) {
        // One frame may pass several rounds: at length 2, going from 1.5 to 4.5 passes two and
        // leaves the time at 0.5.
        passed_ = int(time_ / Length());
        rounds_ += passed_;
        time_ = std::max(time_ - float(passed_) * Length(), 0.0f);
    } else {
        passed_ = 1;
        time_ = Length();
        complete_ = true;
    }
}

void ClipPlayer::Track::End() {
    for (const auto& playback : playing) playback->Die();
}

void ClipPlayer::OnDestroy() {
    for (Track& track : tracks_) track.End();
}

void ClipPlayer::OnEnable() {
    if (auto* runner = Single<ClipRunner>()) runner->Add(this);
}

float ClipPlayer::Length(std::string_view clip) const {
    const AnimationClip* found = clips ? clips->Find(clip) : nullptr;
    return found ? found->length : 0;
}

Ref<Playback> ClipPlayer::Playing(size_t track) const {
    return track < tracks_.size() && !tracks_[track].playing.empty() ? tracks_[track].playing.back() : nullptr;
}

Ref<Playback> ClipPlayer::Begin(size_t track, const std::string& name, std::optional<bool> loop) {
    Ref<AnimationSet> set = clips;
    const AnimationClip* clip = set ? set->Find(name) : nullptr;
    if (!clip) {
        ReportOnce(
            fmt::format("{}: there is no clip \"{}\"{}", GetObject().name, name, set ? " in " + set->assetName : ""));
        // An empty clip takes the place of an unknown one. Its length is 0, so it completes at the
        // next step, and what is queued behind it still gets its turn.
        set = Make<AnimationSet>();
        clip = &set->clips.emplace_back();
        set->clips.back().name = name;
    }
    Ref<Playback> playback = Make<Playback>();
    playback->bound_ = pose_.Bind(&GetObject(), set, *clip);
    playback->loop = loop.value_or(clip->loop);

    if (track >= tracks_.size()) tracks_.resize(track + 1);
    Track& on = tracks_[track];
    // The old playbacks are ended, but stay in the list to be mixed with the new one unless the
    // mix time is zero.
    if (!on.playing.empty()) playback->mix_ = MixTime(on.playing.back()->Name(), name);
    on.End();
    on.queue.clear();
    if (playback->mix_ <= 0) on.playing.clear();
    on.playing.push_back(playback);
    still_ = false;
    Show();
    return playback;
}

void ClipPlayer::Enqueue(size_t track, std::string clip, bool loop) {
    if (!Playing(track))
        Begin(track, clip, loop);
    else
        tracks_[track].queue.emplace_back(std::move(clip), loop);
    still_ = false;
}

void ClipPlayer::Clear(size_t track) {
    if (track >= tracks_.size()) return;
    tracks_[track].End();
    tracks_[track] = {};
    still_ = false;
}

void ClipPlayer::FollowOn(size_t track) {
    const Ref<Playback> now = Playing(track);
    if (!now || (!now->complete_ && !now->passed_)) return;
    // Begin clears the track's queue, so the queue is taken out first and what remains of it is
    // put back afterwards. A looping clip gives way to a queued one once it has finished a round.
    if (auto queue = std::move(tracks_[track].queue); !queue.empty()) {
        const auto [clip, loop] = queue.front();
        Begin(track, clip, loop);
        tracks_[track].queue.assign(queue.begin() + 1, queue.end());
    } else if (const std::string then = now->bound_->clip->then; now->complete_ && !then.empty()) {
        Begin(track, then);
    }
}

void ClipPlayer::Animate(float delta) {
    delta *= std::max(speed, 0.0f);
    if (still_ || delta <= 0) return;
    // What follows begins one frame after the end, so that code which looks once a frame sees that end.
    for (size_t i = 0; i < tracks_.size(); ++i) FollowOn(i);
    still_ = true;
    for (auto& [playing, queue] : tracks_) {
        // Clips being mixed out go on moving, until the newest has its full weight and the older
        // ones are removed.
        for (const auto& playback : playing) playback->Advance(delta);
        while (playing.size() > 1 && playing.back()->Weight() >= 1) playing.erase(playing.begin());
        if (!playing.empty())
            still_ &=
                playing.size() == 1 && playing[0]->complete_ && queue.empty() && playing[0]->bound_->clip->then.empty();
    }
    Show();
    if (still_) pose_.LetGo();
    // Comes after the test for stillness, so that a clip begun by one of these calls can set
    // still_ back to false and be stepped in the next frame.
    for (size_t i = 0; i < tracks_.size() && Runs(); ++i)
        if (const Ref<Playback> playback = Playing(i)) Tell(playback);
}

void ClipPlayer::Show() {
    pose_.Begin();
    for (const Track& track : tracks_) {
        pose_.BeginLayer();
        // The oldest playback is laid at full weight and the newer ones over it by their own, so a
        // mix starts from the old pose.
        for (const auto& playback : track.playing)
            pose_.Lay(*playback->bound_, playback->time_, playback == track.playing.front() ? 1 : playback->Weight());
    }
    pose_.Apply();
}

/// Calls every moment that the frame passed, those it skipped too.
void ClipPlayer::Tell(const Ref<Playback>& playback) {
    // CallMoments leaves out the end of its range. The next float above the length lets a moment
    // right at the clip's end be called too.
    const float end = std::nextafter(playback->Length(), std::numeric_limits<float>::infinity());
    float from = playback->before_;
    // At length 2, a step from 1.5 through two rounds to 0.5 calls the moments from 1.5 to 2, then
    // those of a whole round, and below the loop those from 0 up to 0.5.
    for (int rounds = playback->passed_; rounds > 0; --rounds, from = 0) {
        CallMoments(*playback, *playback->bound_, from, end);
        if (playback && Runs()) playback->ended();
        if (!playback || !Runs()) return;
    }
    if (!playback->complete_) CallMoments(*playback, *playback->bound_, from, playback->time_);
}

void ClipPlayer::CallMoments(const Playback& playback, const Pose::Bound& bound, float from, float to) {
    for (const auto& moment : bound.clip->moments) {
        if (moment.time < from || moment.time >= to) continue;
        const Ref<Object> object = moment.path.empty() ? bound.root : bound.root->Find(moment.path);
        if (const Ref<Component> caller = object ? object->GetInParents<Component>() : nullptr) moment.call(*caller);
        if (!playback.IsAlive() || !Runs()) return;  // the call ended this clip
    }
    for (const auto& part : bound.parts) {
        // Turns the range into the inner clip's own time: for a part from 1 to 5, the range 2 to 3
        // becomes 1 to 2.
        const float begin = std::max(from, part.from) - part.from, end = std::min(to, part.to) - part.from;
        const float length = part.bound->clip->loop ? part.bound->clip->length : 0;
        if (begin >= end) continue;
        if (length <= 0)
            CallMoments(playback, *part.bound, begin, end);
        else
            for (float round = std::floor(begin / length) * length; round < end; round += length)
                CallMoments(playback, *part.bound, begin - round, end - round);
        if (!playback.IsAlive() || !Runs()) return;
    }
}

}  // namespace engine
