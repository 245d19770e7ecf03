#pragma once
#include <deque>

#include "engine/animation/AnimationClip.h"
#include "engine/core/Object.h"
#include "engine/core/Visual.h"

namespace engine {

/// What clips do to an object and those below it. Every frame begins with how all stands at rest; clips are laid over
/// that, and what changed is applied. So whatever no clip moves any more returns to its rest.
class Pose {
public:
    /// A clip together with the places that it changes here. Making one allocates, laying it over a pose does not.
    struct Bound {
        const AnimationClip* clip = nullptr;
        Ref<AnimationSet> set;  // keeps the clip
        Ref<Object> root;
        std::vector<int> slots;  // one for each track; -1: there is no such object or property
        struct Part {            // a clip that this one plays on another object
            float from, to;
            std::unique_ptr<Bound> bound;
        };
        std::vector<Part> parts;
    };

    std::unique_ptr<Bound> Bind(const Ref<Object>& root, const Ref<AnimationSet>& set, const AnimationClip& clip,
                                int depth = 0);

    void Begin();
    void BeginLayer() {
        ++layer_;
    }  ///< the clips laid from here on mix with one another before they cover what lies below
    void Lay(const Bound& bound, float time, float weight);
    void Apply();
    /// The clips stand still: others may move things until the next Begin.
    void LetGo() { held_ = false; }

private:
    enum class Kind {
        X,
        Y,
        Z,
        AngleX,
        AngleY,
        AngleZ,
        ScaleX,
        ScaleY,
        ScaleZ,
        Red,
        Green,
        Blue,
        Alpha,
        Active,
        Number,
        Value
    };
    struct Slot {
        Ref<Object> object;
        Kind kind;
        Ref<Visual> visual;
        Ref<Component> component;
        const Field* field = nullptr;
        void* of = nullptr;

        float rest = 0, under = 0, now = 0, applied = 0;
        Data restValue;
        const Data *underValue = nullptr, *nowValue = nullptr, *appliedValue = nullptr;
        bool moved = false;  // it may stand elsewhere than at rest
        int layer = 0, turn = 0;
    };

    int FindSlot(const Ref<Object>& object, const std::string& property);
    static bool IsThere(const Slot& slot) {
        return slot.object && (slot.kind < Kind::Red || slot.kind > Kind::Alpha || slot.visual) &&
               (!slot.field || slot.component);
    }
    void Take(Slot& slot);
    void Set(const Bound& bound, float time, float weight);
    static float Read(const Slot& slot);
    static void Write(const Slot& slot, float number);

    std::deque<Slot> slots_;  // those there stay where they are when more come
    int layer_ = 0, turn_ = 0, begun_ = 0;
    bool held_ = false;
};

}  // namespace engine
