#pragma once
#include "engine/animation/Animator.h"
#include "engine/animation/Timeline.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"
#include "engine/render/DepthOfField.h"
#include "engine/ui/Label.h"

class CarShadowCtrl;

/// Takes a copy of the finished car out into the country and hands over its reward. Timelines tell it when.
class CarRunController : public engine::Component {
    FIELDS(CarRunController, engine::Component, playableDirector, carRunAssets, carTrans, volume, carAnim, wheelList,
           carWheelTrans, carAudio, carAudioDelay, audioListener, eye, eyeRig, carName, RunCar, DepthAim,
           PlayNextTimelineAssets, OpenCarExhaust, GetReward)
public:
    engine::Ref<engine::Timeline> playableDirector;
    std::vector<std::string> carRunAssets;  // its clips; it begins with the first
    engine::Ref<engine::Object> carTrans;   // where the car drives
    engine::Ref<engine::DepthOfField> volume;
    engine::Ref<engine::Animator> carAnim;               // may be missing
    std::vector<engine::Ref<engine::Object>> wheelList;  // mounts that turn, one for each wheel
    engine::Ref<engine::Object> carWheelTrans;
    engine::Ref<engine::AudioSource> carAudio;
    float carAudioDelay = 284;
    engine::Ref<engine::AudioListener> audioListener;  // rides with the camera
    engine::Ref<engine::Camera> eye;                   // looks at the car, wherever a timeline puts it
    engine::Ref<engine::Object> eyeRig;                // grows with the car, and so do the camera's ways
    engine::Ref<engine::Label> carName;
    int nowIndex = 0;

    void InitCar();
    static void ChangeLayer(engine::Object& transform, int layer);
    void RunCar();
    /// The country goes out of focus.
    void DepthAim();
    void PlayNextTimelineAssets();
    void OpenCarExhaust();
    void GetReward();

    void Begin() override;
    void LateUpdate() override;
    void OnDestroy() override { ListenFromCar(false); }

private:
    engine::Routine Depth();
    void ListenFromCar(bool on) const;

    engine::Ref<engine::AudioListener> mainAudioListener;
    engine::Ref<CarShadowCtrl> carShadowCtrl;
    engine::Ref<engine::RunningRoutine> sound_;
};
