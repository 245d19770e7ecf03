/*
 * Animates properties of objects, plain values and whole sequences over time. A Tween is a handle
 * to a shared TweenNode, which the factory methods put into the group in scope or else into the
 * application's runner; the chained setters then fill it in. Each frame a group steps its listed
 * nodes, and Step leads through Seek, which works out round and part, to Apply, which writes the
 * value. A sequence is a node whose items are sought in turn, so its nested tweens leave the
 * group's list. Ended and resting nodes leave it too, and give up their hold on target and owner.
 */
#include "engine/core/Tween.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"

namespace engine {

namespace {

/// What a tween reads and writes, as up to four numbers.
struct Channel {
    Vec4 (*get)(Managed& of);
    void (*set)(Managed& of, Vec4 value);
};
Object& AsObject(Managed& of) { return static_cast<Object&>(of); }
// Indexes the table below, so both must keep the same order. Custom has no entry there: test for
// it before looking a channel up.
enum { InWorld, InParent, Anchored, Scaled, Turned, Tinted, Custom };
constexpr Channel channels[] = {
    {[](Managed& of) { return Vec4(AsObject(of).Position(), 0); },
     [](Managed& of, Vec4 v) { AsObject(of).SetPosition(Vec3(v)); }},
    {[](Managed& of) { return Vec4(AsObject(of).LocalPosition(), 0); },
     [](Managed& of, Vec4 v) { AsObject(of).SetLocalPosition(Vec3(v)); }},
    {[](Managed& of) { return Vec4(AsObject(of).AnchoredPosition(), 0, 0); },
     [](Managed& of, Vec4 v) { AsObject(of).SetAnchoredPosition(Vec2(v)); }},
    {[](Managed& of) { return Vec4(AsObject(of).LocalScale(), 0); },
     [](Managed& of, Vec4 v) { AsObject(of).SetLocalScale(Vec3(v)); }},
    {[](Managed& of) { return Vec4(AsObject(of).LocalAngles(), 0); },
     [](Managed& of, Vec4 v) { AsObject(of).SetLocalAngles(Vec3(v)); }},
    {[](Managed& of) {
         Color c = static_cast<Visual&>(of).color;
         return Vec4(c.r, c.g, c.b, c.a);
     },
     [](Managed& of, Vec4 v) { static_cast<Visual&>(of).color = {v.x, v.y, v.z, v.w}; }},
};

enum class Shape { Line, Path, Jump, Punch, Sequence };

}  // namespace

class TweenNode final : public Managed {
public:
    struct Item {
        float at;
        Ref<TweenNode> tween;
        std::function<void()> call;
    };

    Shape shape = Shape::Line;
    int channel = Custom;
    // One bit for each number of the value: 1 is x, 2 is y, 4 is z, 8 is the fourth; 15 moves them
    // all.
    int axes = 15;
    // These tell a target or owner that has gone from one that was never set; only the first makes
    // the tween an orphan.
    bool hasTarget = false, hasOwner = false;
    Ref<Managed> target, owner;
    Watch formerTarget, formerOwner;  // while it rests
    Vec4 from{0}, to{0}, start{0};
    std::vector<Vec3> points;
    float height = 0, elasticity = 1;
    // Hops of a jump or half swings of a punch; on a path, 0 means straight lines and anything
    // else a smooth curve.
    int vibrations = 1;
    std::function<Vec4()> get;
    std::function<void(Vec4)> set;

    std::vector<Item> items;
    // Starts below 0 so that a call placed at 0 still counts as ahead and runs on the first pass.
    float last = -1;      // how far the sequence has got
    float lastAdded = 0;  // where the newest tween of a sequence begins

    float duration = 0.3f, delay = 0, overshoot = 1.70158f, elapsed = 0;
    int loops = 1, loop = 0;
    bool backAndForth = false, relative = false, realTime = false, keep = false;
    Ease ease = defaultEase;
    Curve curve;
    std::string id;
    std::function<void()> onStart, onUpdate, onComplete, onKill;
    bool started = false, complete = false, isPaused = false, nested = false, listed = false;

    // The delay counts once, not for each round: delay 0.5, duration 2 and 3 loops make 6.5.
    // Negative loops never end.
    float Total() const { return loops < 0 ? INFINITY : delay + duration * loops; }
    bool IsOrphan() const { return (hasTarget && !target) || (hasOwner && !owner); }

    // Runs when the delay is over, not when the tween is made, so the start is what the target
    // shows at that moment. Rewinding leaves `started` set, so a restart goes from the same start
    // value and does not call onStart again.
    void Begin() {
        started = true;
        if (channel != Custom)
            start = channels[channel].get(*target);
        else if (get)
            start = get();
        else
            start = from;
        // Done once in the node's life, as a second pass would add the start again.
        if (relative) to += start;
        // Axes that are left out get the same start and end, so they hold still in the mix.
        for (int i = 0; i < 4; ++i)
            if (!(axes & (1 << i))) to[i] = start[i];
        // The path leads from where the target is now, so even an empty list of points has one
        // after this.
        if (shape == Shape::Path) points.insert(points.begin(), Vec3(start));
        if (onStart) onStart();
    }

    Vec4 ValueAt(float part) const {
        switch (shape) {
            case Shape::Path: return Vec4(OnPath(part), 0);
            case Shape::Jump: {
                Vec4 value = glm::mix(start, to, part);
                // The fraction is the place within one hop, and 4 * hop * (1 - hop) peaks at 1
                // half-way. With 2 hops, part 0.25 gives hop 0.5 and lifts y by the full height.
                const float hop = part * float(vibrations) - std::floor(part * float(vibrations));
                value.y += height * 4 * hop * (1 - hop);
                return value;
            }
            case Shape::Punch: {
                // The factor (1 - part) lets the swing die out, so the punch ends where it began.
                // With 2 vibrations, part 0.75 gives -1 * 0.25 = -0.25, which elasticity then
                // scales, as it does all swings below zero.
                const float swing = std::sin(part * float(vibrations) * 3.14159265f) * (1 - part);
                return start + to * (swing < 0 ? swing * elasticity : swing);
            }
            // The end is returned as it is, so that rounding in the mix cannot leave the target
            // just beside it.
            default: return part == 1 ? to : glm::mix(start, to, part);
        }
    }

    Vec3 OnPath(float part) const {
        const int parts = int(points.size()) - 1;
        if (parts < 1) return points.empty() ? Vec3(start) : points[0];
        const float way = part * float(parts);
        // Four points make three parts: 0.5 gives way 1.5, so i = 1 and t = 0.5. At part 1 the
        // clamp keeps i at 2 with t = 1, where points[i + 1] still exists.
        const int i = std::clamp(int(way), 0, parts - 1);
        const float t = way - float(i);
        const Vec3 b = points[i], c = points[i + 1];
        if (!vibrations) return glm::mix(b, c, t);  // straight
        // A Catmull-Rom curve needs a neighbour on both sides; at either end of the path the
        // missing one is mirrored from the two points there.
        const Vec3 a = i ? points[i - 1] : b * 2.0f - c, d = i + 2 <= parts ? points[i + 2] : c * 2.0f - b;
        return 0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                       (3.0f * b - a - 3.0f * c + d) * t * t * t);
    }

    void Apply(float part) {
        // The part is already eased here, so the easing of a sequence bends the time of all its
        // items.
        if (shape == Shape::Sequence) return PlaySequence(part * duration);
        Vec4 value = ValueAt(part);
        if (channel == Custom) {
            if (set) set(value);
            return;
        }
        if (axes != 15) {  // the others may have moved since
            const Vec4 now = channels[channel].get(*target);
            for (int i = 0; i < 4; ++i)
                if (!(axes & (1 << i))) value[i] = now[i];
        }
        channels[channel].set(*target, value);
    }

    // Moves the items from the moment last played to `now`, in order when going forward and in
    // reverse when going back. IsAlive is asked before each item because a call may kill the
    // sequence.
    void PlaySequence(float now) {
        const float before = last;
        // Set before any item runs: should a call seek this sequence again, the calls up to `now`
        // count as played.
        last = now;
        if (now >= before) {
            for (size_t i = 0; i < items.size() && IsAlive(); ++i) {
                Item& item = items[i];
                if (item.at > now) continue;
                if (item.tween) {
                    // A child that is complete and ended before the last moment is left alone, so
                    // it does not overwrite what later ones moved. One that ends at 1 is still
                    // sought when a frame goes from 0.9 to 1.2, and thus reaches its end.
                    if (item.at + item.tween->Total() >= before || !item.tween->complete)
                        item.tween->Seek(now - item.at);
                } else if (item.call && item.at > before) {
                    item.call();
                }
            }
        } else {
            // From last to first, so that where two items move the same thing, the earlier one has
            // the last word.
            for (size_t i = items.size(); i-- > 0 && IsAlive();) {
                Item& item = items[i];
                if (item.at > before) continue;
                if (item.tween)
                    item.tween->Seek(std::max(0.0f, now - item.at));
                else if (item.call && item.at > now)
                    item.call();
            }
        }
    }

    void Rewind() {
        elapsed = 0;
        complete = false;
        loop = 0;
        RewindItems();
    }

    // Readies the items for another round. Going from last to first leaves a target at the start
    // value of its earliest tween. Those not yet started have no start to go back to, and nested
    // sequences have put back their own items in Rewind.
    void RewindItems() {
        last = -1;
        for (size_t i = items.size(); i-- > 0;)
            if (items[i].tween) {
                items[i].tween->Rewind();
                if (items[i].tween->started && !items[i].tween->IsOrphan() && items[i].tween->shape != Shape::Sequence)
                    items[i].tween->Apply(0);
            }
    }

    /// Puts everything as it is at that moment of the tween's own time.
    void Seek(float time) {
        if (!IsAlive()) return;
        // Ends the tween before anything touches a target that has gone; onKill still runs.
        if (IsOrphan()) return End();
        if (time < delay) {
            // Going back into the delay shows the start value; a tween that has not begun writes
            // nothing.
            if (started && !complete) Apply(Eased(0));
            complete = false;
            return;
        }
        if (!started) Begin();
        if (!IsAlive()) return;
        // The small allowance lets a time just short of the end by rounding count as the end.
        // Endless tweens never get here, as their total is infinite.
        const bool done = time >= Total() - 1e-6f;
        const float cycles = done ? float(loops) : duration > 0 ? (time - delay) / duration : 0;
        // With duration 2, 3 loops and no delay, time 5 gives cycles 2.5: round 2, part 0.5. At
        // time 6 cycles is 3, but the round stays 2, so the part becomes 1 and not the 0 of a
        // fourth round.
        const int now = loops > 0 ? std::min(int(cycles), loops - 1) : int(cycles);
        while (loop < now && IsAlive()) {  // end every round that was passed
            // A long frame may jump over whole rounds; playing each to its end lets a sequence run
            // the calls in it. With backAndForth the odd rounds end at the start value.
            Apply(Eased(backAndForth && loop % 2 ? 0 : 1));
            ++loop;
            if (!backAndForth && shape == Shape::Sequence) RewindItems();
        }
        loop = now;
        const float part = std::clamp(cycles - float(now), 0.0f, 1.0f);
        if (IsAlive()) Apply(Eased(backAndForth && now % 2 ? 1 - part : part));
        if (IsAlive() && onUpdate) onUpdate();
        if (done && !complete && IsAlive()) {
            // Set before the call, so that a Kill(true) from within onComplete does not call it a
            // second time. The function is copied because the call may replace it.
            complete = true;
            if (const auto call = onComplete) call();
        }
        // Once sought back from its end, the tween can complete again.
        if (!done) complete = false;
    }

    float Eased(float part) const { return curve.IsSet() ? curve.At(part) : Evaluate(ease, part, overshoot); }

    void Step(float delta) {
        if (isPaused) return;
        elapsed += delta;
        try {
            // Never seeks past the end, however long the frame was. What a callback throws ends
            // this tween alone if it is a std::exception; others pass on to the caller.
            Seek(std::min(elapsed, Total()));
        } catch (const std::exception& error) {
            Log::Error("A tween ended: {}", error.what());
            return End();
        }
        // A finished tween that is kept stays alive but leaves the list, ready for Restart.
        if (complete && !keep)
            End();
        else if (complete)
            listed = false;
    }

    void End() {
        if (!IsAlive()) return;
        // Comes first, so that an End called again from a child or from onKill returns at once and
        // onKill runs one time.
        Die();
        for (Item& item : items)
            if (item.tween) item.tween->End();
        if (const auto call = onKill) call();
    }

    /// Whom it moves often holds it, for later; one that rests must not hold them in turn.
    void LetGo() {
        for (Item& item : items)
            if (item.tween.Identity()) item.tween->LetGo();
        if (target.Identity()) formerTarget = Watch(*std::exchange(target, nullptr));
        if (owner.Identity()) formerOwner = Watch(*std::exchange(owner, nullptr));
    }

    void TakeBack() {
        for (Item& item : items)
            if (item.tween.Identity()) item.tween->TakeBack();
        if (!target.Identity()) target = formerTarget.Keep();
        if (!owner.Identity()) owner = formerOwner.Keep();
    }

    void Restarted() {
        // Must come before Rewind, which passes over nested tweens whose target seems to have
        // gone.
        TakeBack();
        Revive();
        Rewind();
        for (Item& item : items)
            if (item.tween.Identity()) item.tween->Restarted();
    }

    template <class F> void Visit(F&& visit) {
        // Nested tweens first, then the node itself. Once they have left the group's list, this is
        // the way KillAll reaches them.
        for (size_t i = 0; i < items.size(); ++i)
            if (items[i].tween) items[i].tween->Visit(visit);
        visit(*this);
    }
};

// --- groups ---

void TweenGroup::Step(float delta, float realDelta) {
    if (paused) return;
    // Tweens made by callbacks during this pass wait for the next one. The size is asked again
    // too, because a callback may clear the group.
    const size_t count = nodes_.size();
    for (size_t i = 0; i < count && i < nodes_.size(); ++i) {
        // A reference of its own keeps the node while its callbacks change the list.
        const Ref<TweenNode> node = nodes_[i];
        if (node && !node->nested && node->listed) node->Step(node->realTime ? realDelta : delta);
    }
    std::erase_if(nodes_, [](const Ref<TweenNode>& node) {
        const bool rests = !node || !node->listed;
        // Nested tweens leave the list but keep their targets, as their sequence goes on playing
        // them.
        if (rests && !node->nested) node->LetGo();
        return rests || node->nested;
    });
}

TweenGroup::~TweenGroup() {
    Clear();
    if (known_ && Application::IsRunning()) std::erase(Application::Current().tweens->others, this);
}

void TweenGroup::Take(const Ref<TweenNode>& node) {
    nodes_.push_back(node);
    TweenRunner& runner = *Application::Current().tweens;
    // A group is made known when it takes its first tween, so that KillAll finds it; the runner is
    // not listed among its own others.
    if (this != &runner && !std::exchange(known_, true)) runner.others.push_back(this);
}

void TweenGroup::Clear() {
    // The list is emptied first, so tweens begun by an onKill go into a fresh one and survive.
    // Nested ones are ended by their sequence.
    for (auto& node : std::exchange(nodes_, {}))
        if (!node->nested) {
            node->End();
            node->LetGo();
        }
}

// Keeps the scope before it and puts it back at the end, so scopes may nest but must close in
// reverse order.
TweenGroup::Scope::Scope(TweenGroup& group) : before_(std::exchange(Application::Current().tweens->scope, &group)) {}
TweenGroup::Scope::~Scope() { Application::Current().tweens->scope = before_; }

// --- making them ---

Tween Tween::Begin(int channel, const Ref<Managed>& target, Vec4 to, int axes) {
    Ref<TweenNode> node = Make<TweenNode>();
    node->channel = channel;
    node->target = target;
    // Depends on the channel and not on the pointer: a property tween given a null target is an
    // orphan and ends on its first step.
    node->hasTarget = channel != Custom;
    node->to = to;
    node->axes = axes;
    node->listed = true;
    TweenRunner& runner = *Application::Current().tweens;
    (runner.scope ? *runner.scope : runner).Take(node);
    return Tween(node);
}

Tween Tween::Move(TweenTarget t, Vec3 to) { return Begin(InWorld, t.object, Vec4(to, 0), 15); }
Tween Tween::MoveX(TweenTarget t, float to) { return Begin(InWorld, t.object, Vec4(to, 0, 0, 0), 1); }
Tween Tween::MoveY(TweenTarget t, float to) { return Begin(InWorld, t.object, Vec4(0, to, 0, 0), 2); }
Tween Tween::MoveLocal(TweenTarget t, Vec3 to) { return Begin(InParent, t.object, Vec4(to, 0), 15); }
Tween Tween::MoveLocalX(TweenTarget t, float to) { return Begin(InParent, t.object, Vec4(to, 0, 0, 0), 1); }
Tween Tween::MoveLocalY(TweenTarget t, float to) { return Begin(InParent, t.object, Vec4(0, to, 0, 0), 2); }
Tween Tween::MoveAnchored(TweenTarget t, Vec2 to) { return Begin(Anchored, t.object, Vec4(to, 0, 0), 15); }
Tween Tween::Scale(TweenTarget t, Vec3 to) { return Begin(Scaled, t.object, Vec4(to, 0), 15); }
Tween Tween::Rotate(TweenTarget t, Vec3 degrees) { return Begin(Turned, t.object, Vec4(degrees, 0), 15); }
Tween Tween::Color(const Ref<Visual>& t, engine::Color to) {
    return Begin(Tinted, t, Vec4(to.r, to.g, to.b, to.a), 15);
}
// Axis 8 is alpha alone; the three zeros are never written, since Apply reads red, green and blue
// afresh.
Tween Tween::Fade(const Ref<Visual>& t, float alpha) { return Begin(Tinted, t, Vec4(0, 0, 0, alpha), 8); }

Tween Tween::Value(float from, float to, std::function<void(float)> set) {
    return Value([from] { return from; }, to, std::move(set));
}
Tween Tween::Value(std::function<float()> get, float to, std::function<void(float)> set) {
    Tween tween = Begin(Custom, nullptr, Vec4(to, 0, 0, 0), 15);
    tween.node_->get = [get = std::move(get)] { return Vec4(get(), 0, 0, 0); };
    tween.node_->set = [set = std::move(set)](Vec4 value) { set(value.x); };
    return tween;
}
Tween Tween::Path(TweenTarget t, std::vector<Vec3> points, bool smooth, bool local) {
    Tween tween = Begin(local ? InParent : InWorld, t.object, points.empty() ? Vec4(0) : Vec4(points.back(), 0), 15);
    tween.node_->shape = Shape::Path;
    tween.node_->points = std::move(points);
    tween.node_->vibrations = smooth;
    return tween;
}
Tween Tween::Jump(TweenTarget t, Vec3 to, float height, int jumps, bool local) {
    Tween tween = Begin(local ? InParent : InWorld, t.object, Vec4(to, 0), 15);
    tween.node_->shape = Shape::Jump;
    tween.node_->height = height;
    tween.node_->vibrations = std::max(1, jumps);
    return tween;
}

namespace {
void Swing(TweenNode& node, int vibrations, float elasticity) {
    node.shape = Shape::Punch;
    node.vibrations = std::max(1, vibrations);
    node.elasticity = elasticity;
}
}  // namespace

Tween Tween::PunchScale(TweenTarget t, Vec3 by, int vibrations, float elasticity) {
    Tween tween = Begin(Scaled, t.object, Vec4(by, 0), 15);
    Swing(*tween.node_, vibrations, elasticity);
    return tween;
}
Tween Tween::PunchRotation(TweenTarget t, Vec3 by, int vibrations, float elasticity) {
    Tween tween = Begin(Turned, t.object, Vec4(by, 0), 15);
    Swing(*tween.node_, vibrations, elasticity);
    return tween;
}

Tween Tween::Sequence() {
    Tween tween = Begin(Custom, nullptr, Vec4(0), 15);
    // Duration begins at 0 and grows with each item. Linear easing keeps the items at the times
    // they were given.
    tween.node_->shape = Shape::Sequence;
    tween.node_->duration = 0;
    tween.node_->ease = engine::Ease::Linear;
    return tween;
}
Tween& Tween::Append(Tween next) { return Insert(node_->duration, std::move(next)); }
// Starts with the newest tween, not after it: append 1 s, then 2 s, and a joined one begins at 1.
Tween& Tween::Join(Tween beside) { return Insert(node_->lastAdded, std::move(beside)); }
Tween& Tween::Insert(float at, Tween tween) {
    if (!tween.node_) return *this;
    tween.node_->nested = true;
    // Read once, here: set duration, delay and loops of a tween before adding it, or the sequence
    // keeps the old length.
    const float total = tween.node_->Total();
    // An endless tween counts with its delay and one round, as otherwise the sequence would never
    // end.
    node_->duration =
        std::max(node_->duration, at + (std::isinf(total) ? tween.node_->delay + tween.node_->duration : total));
    node_->lastAdded = at;
    node_->items.push_back({at, tween.node_, {}});
    return *this;
}
Tween& Tween::Interval(float seconds) {
    // After a gap, Join begins with the gap and Append behind it: at duration 2, Interval(1) gives
    // 2 and 3.
    node_->lastAdded = node_->duration;
    node_->duration += seconds;
    return *this;
}
Tween& Tween::Call(std::function<void()> call) { return InsertCall(node_->duration, std::move(call)); }
// Leaves lastAdded alone, so a Join after a call still goes beside the tween before it.
Tween& Tween::InsertCall(float at, std::function<void()> call) {
    node_->duration = std::max(node_->duration, at);
    node_->items.push_back({at, nullptr, std::move(call)});
    return *this;
}

Tween& Tween::Over(float seconds) {
    node_->duration = std::max(0.0f, seconds);
    return *this;
}
Tween& Tween::Delay(float seconds) {
    node_->delay = seconds;
    return *this;
}
Tween& Tween::Ease(engine::Ease ease, float overshoot) {
    node_->ease = ease;
    node_->overshoot = overshoot;
    return *this;
}
Tween& Tween::Ease(const Curve& curve) {
    // An unset curve becomes a linear one, because Eased would otherwise fall back on the named
    // ease.
    node_->curve = curve.IsSet() ? curve : Curve(engine::Ease::Linear);
    return *this;
}
Tween& Tween::Loops(int count, bool backAndForth) {
    node_->loops = count ? count : 1;
    node_->backAndForth = backAndForth;
    return *this;
}
Tween& Tween::Relative() {
    node_->relative = true;
    return *this;
}
Tween& Tween::RealTime() {
    node_->realTime = true;
    return *this;
}
Tween& Tween::Id(std::string id) {
    node_->id = std::move(id);
    return *this;
}
Tween& Tween::With(const Ref<Managed>& owner) {
    node_->owner = owner;
    node_->hasOwner = true;
    return *this;
}
Tween& Tween::In(TweenGroup& group) {
    TweenRunner& runner = *Application::Current().tweens;
    // Looks only in the list that is in scope now, so call this in the same scope in which the
    // tween was made.
    std::erase((runner.scope ? *runner.scope : runner).nodes_, node_);
    group.Take(node_);
    return *this;
}
Tween& Tween::Keep() {
    node_->keep = true;
    return *this;
}
Tween& Tween::OnStart(std::function<void()> call) {
    node_->onStart = std::move(call);
    return *this;
}
Tween& Tween::OnUpdate(std::function<void()> call) {
    node_->onUpdate = std::move(call);
    return *this;
}
Tween& Tween::OnComplete(std::function<void()> call) {
    node_->onComplete = std::move(call);
    return *this;
}
Tween& Tween::OnKill(std::function<void()> call) {
    node_->onKill = std::move(call);
    return *this;
}

// --- while they run ---

void Tween::Kill(bool complete) const {
    if (!node_) return;
    // Seeking the end writes the final values and runs onComplete if it has not run yet. An
    // endless tween has no end to go to and just stops.
    if (complete && node_->loops > 0) node_->Seek(node_->Total());
    node_->End();
}
void Tween::Pause() const {
    if (node_) node_->isPaused = true;
}
void Tween::Resume() const {
    if (node_) node_->isPaused = false;
}
void Tween::Restart() const {
    // Asks for Identity, as a tween that has ended may be restarted too.
    if (!node_.Identity()) return;
    node_->Restarted();
    node_->isPaused = false;
    TweenGroup& group = *Application::Current().tweens;
    if (std::exchange(node_->listed, true) &&
        std::find(group.nodes_.begin(), group.nodes_.end(), node_) != group.nodes_.end())
        return;
    group.nodes_.push_back(node_);
}
bool Tween::IsAlive() const { return bool(node_); }
bool Tween::IsPlaying() const { return node_ && !node_->isPaused && !node_->complete; }
// This and the two below still answer for a tween that has ended, unlike IsPlaying.
bool Tween::IsComplete() const { return node_.Identity() && node_->complete; }
float Tween::Elapsed() const { return node_.Identity() ? node_->elapsed : 0; }
float Tween::Length() const { return node_.Identity() ? node_->Total() : 0; }
// A killed tween counts as over, or a routine waiting for it would never go on.
bool Tween::Finished::IsOver() { return !node || node->complete; }

namespace {
template <class F> void VisitAll(const std::vector<Ref<TweenNode>>& nodes, F&& visit) {
    // Goes through a copy, since callbacks run by a kill may begin tweens and so change the list.
    for (auto& node : std::vector(nodes))
        if (node) node->Visit(visit);
}
}  // namespace

void Tween::KillAll(TweenTarget target, bool complete) {
    if (!target.object) return;
    const auto kill = [&](TweenNode& node) {
        // Colour tweens aim at a Visual and not at its object, so they are matched through the
        // object the Visual belongs to.
        const auto* visual = dynamic_cast<const Visual*>(static_cast<const Managed*>(node.target.Get()));
        if (node.target.Identity() != target.object.Identity() &&
            !(visual && &visual->GetObject() == target.object.Get()))
            return;
        Tween(&node).Kill(complete);
    };
    TweenRunner& runner = *Application::Current().tweens;
    VisitAll(runner.nodes_, kill);
    for (TweenGroup* group : runner.others) VisitAll(group->nodes_, kill);
}
void Tween::KillAll(std::string_view id) {
    const auto kill = [&](TweenNode& node) {
        // Ends it where it is, without onComplete; nested tweens with this id are ended as well.
        if (node.id == id) node.End();
    };
    TweenRunner& runner = *Application::Current().tweens;
    VisitAll(runner.nodes_, kill);
    for (TweenGroup* group : runner.others) VisitAll(group->nodes_, kill);
}
bool Tween::IsTweening(TweenTarget target) {
    bool found = false;
    // The last test keeps a null target from matching tweens that have none.
    VisitAll(Application::Current().tweens->nodes_,
             [&](TweenNode& node) { found |= node.target.Get() == target.object.Get() && node.target; });
    return found;
}

}  // namespace engine
