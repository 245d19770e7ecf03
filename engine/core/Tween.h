#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Ease.h"
#include "engine/core/Routine.h"
#include "engine/core/Visual.h"

namespace engine {

class TweenNode;
class TweenGroup;

/// Whose place, size or turn a tween changes: an object, or the object of a component.
struct TweenTarget {
    TweenTarget(Object* object) : object(object) {}
    TweenTarget(const Component* component) : object(component ? &component->GetObject() : nullptr) {}
    template <class T> TweenTarget(const Ref<T>& ref) : TweenTarget(ref.Get()) {}
    Ref<Object> object;
};

/// A value on its way. It starts by itself; start values are read when it starts. It goes on while its target is
/// hidden and ends silently, without completing, when its target is destroyed.
/// Routines wait for it with `co_await`, which also goes on when it was killed.
class Tween {
public:
    Tween() = default;

    // --- what moves ---
    static Tween Move(TweenTarget target, Vec3 to);  // in the world
    static Tween MoveX(TweenTarget target, float to);
    static Tween MoveY(TweenTarget target, float to);
    static Tween MoveLocal(TweenTarget target, Vec3 to);
    static Tween MoveLocalX(TweenTarget target, float to);
    static Tween MoveLocalY(TweenTarget target, float to);
    static Tween MoveAnchored(TweenTarget target, Vec2 to);
    static Tween Scale(TweenTarget target, Vec3 to);
    static Tween Scale(TweenTarget target, float to) { return Scale(target, Vec3(to)); }
    static Tween Rotate(TweenTarget target, Vec3 degrees);  // local; goes the whole way, also past 360
    static Tween Rotate(TweenTarget target, float degrees) { return Rotate(target, Vec3(0, 0, degrees)); }
    static Tween Color(const Ref<Visual>& target, engine::Color to);
    static Tween Fade(const Ref<Visual>& target, float alpha);
    static Tween Value(float from, float to, std::function<void(float)> set);
    /// Reads its start from `get` when it starts.
    static Tween Value(std::function<float()> get, float to, std::function<void(float)> set);
    /// Through all points, from where the target is. World places unless `local`.
    static Tween Path(TweenTarget target, std::vector<Vec3> points, bool smooth = true, bool local = false);
    static Tween Jump(TweenTarget target, Vec3 to, float height, int jumps = 1, bool local = false);
    /// Swings around the present value and comes back to it.
    static Tween PunchScale(TweenTarget target, Vec3 by, int vibrations = 10, float elasticity = 1);
    static Tween PunchRotation(TweenTarget target, Vec3 by, int vibrations = 10, float elasticity = 1);

    // --- several as one ---
    static Tween Sequence();
    Tween& Append(Tween next);  // after all so far
    Tween& Join(Tween beside);  // with the one last added
    Tween& Insert(float at, Tween tween);
    Tween& Interval(float seconds);
    Tween& Call(std::function<void()> call);  // after all so far
    Tween& InsertCall(float at, std::function<void()> call);

    // --- how ---
    Tween& Over(float seconds);  // 0 applies at the next step
    Tween& Delay(float seconds);
    Tween& Ease(engine::Ease ease, float overshoot = 1.70158f);
    Tween& Ease(const Curve& curve);
    Tween& Loops(int count, bool backAndForth = false);  // -1: endless
    Tween& Relative();                                   // `to` counts from the start value
    Tween& RealTime();                                   // not held by a paused game
    Tween& Id(std::string id);
    Tween& With(const Ref<Managed>& owner);  // ends silently with it
    Tween& In(TweenGroup& group);
    Tween& Keep();  // stays alive when complete, to be replayed
    Tween& OnStart(std::function<void()> call);
    Tween& OnUpdate(std::function<void()> call);
    Tween& OnComplete(std::function<void()> call);
    Tween& OnKill(std::function<void()> call);  // also after completing

    // --- while it runs ---
    void Kill(bool complete = false) const;  // without `complete` its completion never runs
    void Complete() const { Kill(true); }
    void Pause() const;
    void Resume() const;
    void Restart() const;
    bool IsAlive() const;  // neither complete nor killed
    bool IsPlaying() const;
    bool IsComplete() const;
    float Elapsed() const;
    float Length() const;  // with delay and loops; infinite when endless

    /// Every tween of that target, those inside sequences too.
    static void KillAll(TweenTarget target, bool complete = false);
    static void KillAll(std::string_view id);
    static bool IsTweening(TweenTarget target);

    struct Finished : Awaitable {
        explicit Finished(Ref<TweenNode> node) : node(std::move(node)) {}
        bool await_ready() { return IsOver(); }
        bool IsOver() override;
        Ref<TweenNode> node;
    };
    Finished operator co_await() const { return Finished(node_); }

private:
    friend class TweenGroup;
    explicit Tween(Ref<TweenNode> node) : node_(std::move(node)) {}
    static Tween Begin(int channel, const Ref<Managed>& target, Vec4 to, int axes);
    Ref<TweenNode> node_;
};

/// Tweens that are stepped, paused and cleared together. Tweens made while a `Scope` lives join its group.
class TweenGroup {
public:
    TweenGroup() = default;
    TweenGroup(const TweenGroup&) = delete;
    ~TweenGroup();
    void Step(float delta, float realDelta);
    void Clear();  // completes nothing
    bool paused = false;
    size_t Count() const { return nodes_.size(); }

    class Scope {
    public:
        explicit Scope(TweenGroup& group);
        ~Scope();

    private:
        TweenGroup* before_;
    };

private:
    friend class Tween;
    friend class TweenNode;
    void Take(const Ref<TweenNode>& node);
    std::vector<Ref<TweenNode>> nodes_;
    bool known_ = false;
};

/// The group that the application steps once a frame, and the list of all groups.
class TweenRunner : public TweenGroup {
public:
    std::vector<TweenGroup*> others;
    TweenGroup* scope = nullptr;
};

}  // namespace engine
