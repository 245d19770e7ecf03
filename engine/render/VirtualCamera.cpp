#include "engine/render/VirtualCamera.h"

#include "engine/core/Application.h"
#include "engine/core/Time.h"
#include "engine/math/LookAlong.h"
#include "engine/render/Camera.h"

namespace engine {

REGISTER(TargetGroup)
REGISTER(VirtualCamera)
REGISTER(CameraBrain)

namespace {

PerRun<std::vector<Ref<VirtualCamera>>> shown;  // the latest last

Vec3 PlaceOf(const Object& object) {
    const Ref<TargetGroup> group = object.Get<TargetGroup>();
    return group ? group->Center() : object.Position();
}

Ref<VirtualCamera> First(const Scene* scene) {
    Ref<VirtualCamera> first;
    for (const Ref<VirtualCamera>& camera : *shown)
        if (camera && camera->IsActive() && camera->GetObject().GetScene() == scene &&
            (!first || camera->priority >= first->priority))
            first = camera;
    return first;
}

}  // namespace

Vec3 TargetGroup::Center() {
    Vec3 sum(0);
    float weights = 0;
    for (const Target& one : targets) {
        if (!one.target) continue;
        sum += one.target->Position() * one.weight;
        weights += one.weight;
    }
    if (weights > 0) GetObject().SetPosition(sum / weights);
    return Position();
}

void VirtualCamera::OnEnable() {
    std::erase_if(*shown, [this](const Ref<VirtualCamera>& camera) { return !camera || camera == this; });
    shown->emplace_back(this);
}

void VirtualCamera::Place() {
    if (follow) GetObject().SetPosition(PlaceOf(*follow) + followOffset);
    if (!lookAt) return;
    const Vec3 way = PlaceOf(*lookAt) + lookOffset - Position();
    if (way != Vec3(0)) GetObject().SetRotation(LookAlong(way));
}

CameraBrain::Pose CameraBrain::PoseOf(VirtualCamera& camera) {
    camera.Place();
    return {camera.Position(), camera.GetObject().Rotation(), camera.fieldOfView};
}

void CameraBrain::LateUpdate() {
    const Ref<VirtualCamera> first = First(GetObject().GetScene());
    const Ref<Camera> camera = Get<Camera>();
    if (!first || !camera) return;
    if (live_ && !(first == live_)) {
        before_ = IsBlending() ? nullptr : live_;  // half-way it starts from where it is
        from_ = {Position(), GetObject().Rotation(), camera->fieldOfView};
        blended_ = 0;
    }
    live_ = first;
    blended_ = blendTime > 0 ? std::min(blended_ + Time::Delta() / blendTime, 1.f) : 1;
    if (before_ && IsBlending()) from_ = PoseOf(*before_);

    const Pose to = PoseOf(*live_);
    const float part = !IsBlending()        ? 1
                       : blendCurve.IsSet() ? blendCurve.At(blended_)
                                            : glm::smoothstep(0.f, 1.f, blended_);
    GetObject().SetPosition(glm::mix(from_.position, to.position, part));
    GetObject().SetRotation(glm::slerp(from_.rotation, to.rotation, part));
    camera->fieldOfView = glm::mix(from_.fieldOfView, to.fieldOfView, part);
}

}  // namespace engine
