#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Routine.h"

class CarCamera;
class CarModel;
class IntroSequence;
class StoryTimelineBehaviour;
class StoryVideoSequence;

/// The root of a car's scene: through it the garage and the stories reach the car, its camera and what moves around it.
class CarScene : public engine::Component {
    FIELDS(CarScene, engine::Component, carModel, camera, introSequence, introStoryTimeline, carCompleteStoryTimeline,
           animations, propTransforms, car1NewBodyClean, sprayFactor, showWheelScale, OpenAllHinges, CloseAllHinges)

    engine::Ref<CarModel> carModel;  // its object is named as the car in the catalogue
    engine::Ref<CarCamera> camera;
    engine::Ref<IntroSequence> introSequence;
    engine::Ref<StoryTimelineBehaviour> introStoryTimeline, carCompleteStoryTimeline;
    std::vector<engine::Ref<StoryVideoSequence>> animations;
    std::vector<engine::Ref<engine::Object>> propTransforms;
    engine::Ref<engine::Object> car1NewBodyClean;  // the very first coat: while it is shown, spraying is explained
    float sprayFactor = 1.5f;  // the inside and the underside of a body count too, but nobody reaches them
    float showWheelScale = 1;  // of the wheels' mounts on the ride

    /// The scene that is there; none without a car.
    static engine::Ref<CarScene>& Instance();

    /// Plays the car's introduction once, and answers whether that is a story.
    bool TryPlayIntroStory();
    /// Or has risen: a car comes in when the player can see it, and never stands there before.
    static bool IsCurtainRising();

    engine::Ref<StoryVideoSequence> FindAnimation(std::string_view name) const;
    engine::Ref<engine::Object> FindProp(std::string_view name) const;

    /// Something that stands at the car, from a layout.
    template <class T> engine::Ref<T> CreateFromTemplate(std::string_view layout) const {
        return CreateObject(layout)->template Get<T>();
    }

    void OpenAllHinges();
    void CloseAllHinges();
    /// All of that name.
    void OpenHinge(std::string_view name);
    void CloseHinge(std::string_view name);

    void Awake() override;

private:
    engine::Routine PlayIntroStory();
    engine::Ref<engine::Object> CreateObject(std::string_view layout) const;
};
