#pragma once
#include "engine/core/Component.h"
#include "engine/core/Ease.h"
#include "engine/core/Fields.h"

namespace engine {

/// Several things that a camera follows as one: their middle, by their weights.
class TargetGroup : public Component {
public:
    struct Target {
        FIELDS(Target, Record, target, weight)
        Ref<Object> target;  ///< may be none
        float weight = 1;
    };
    FIELDS(TargetGroup, Component, targets)

    std::vector<Target> targets;

    /// While nothing has weight, where it was last.
    Vec3 Center();
};

/// A point of view that a `CameraBrain` may take. It stands and looks as its object does, unless it follows or looks at
/// another one, which may be a `TargetGroup`.
class VirtualCamera : public Component {
    FIELDS(VirtualCamera, Component, priority, fieldOfView, follow, followOffset, lookAt, lookOffset)
public:
    int priority = 10;
    float fieldOfView = 60;
    Ref<Object> follow, lookAt;
    Vec3 followOffset{0}, lookOffset{0};  ///< along the world's axes

    /// Brings its object to where it belongs now.
    void Place();

    void OnEnable() override;
};

/// Moves the camera of its object to the shown virtual camera of the highest priority, the latest among equals. When
/// another one takes over, it glides there.
class CameraBrain : public Component {
    FIELDS(CameraBrain, Component, blendTime, blendCurve)
public:
    float blendTime = 2;
    Curve blendCurve;  ///< unset: slow at both ends

    Ref<VirtualCamera> Live() const { return live_; }
    bool IsBlending() const { return blended_ < 1; }

    void LateUpdate() override;

private:
    struct Pose {
        Vec3 position{0};
        Quat rotation{1, 0, 0, 0};
        float fieldOfView = 60;
    };
    static Pose PoseOf(VirtualCamera& camera);

    Ref<VirtualCamera> live_, before_;
    Pose from_;  // follows the one before, as long as that is there
    float blended_ = 1;
};

}  // namespace engine
