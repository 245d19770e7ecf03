#include "game/garage/story/StoryDialogScreen.h"

#include "engine/core/Application.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/story/StoryVideoSequence.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(StoryDialogScreen)

using namespace engine;

namespace {
/// Those who are at home in the workshop; all others come in from the right.
bool IsLeftCharacter(const std::string& who) { return who == "Mechanic" || who == "Chief"; }

bool Lasts(StoryEventType type) { return type >= StoryEventType::ShowProp; }

/// Puts the car back where a sequence took it from.
class CarAtRest {
public:
    explicit CarAtRest(const Ref<CarScene>& scene) {
        if (!scene || !scene->carModel) return;
        car_ = &scene->carModel->GetObject();
        position_ = car_->Position();
        rotation_ = car_->Rotation();
    }
    CarAtRest(const CarAtRest&) = delete;
    ~CarAtRest() {
        if (!car_) return;
        car_->SetPosition(position_);
        car_->SetRotation(rotation_);
    }

private:
    Ref<Object> car_;
    Vec3 position_{0};
    Quat rotation_{1, 0, 0, 0};
};

/// Hides the screen also when whoever wanted the story goes.
struct ShownWhile {
    explicit ShownWhile(const Ref<Object>& screen) : screen(screen) { screen->SetActive(true); }
    ShownWhile(const ShownWhile&) = delete;
    ~ShownWhile() {
        if (Application::IsRunning() && !Application::Current().IsQuitting()) QzUtil::Hide(screen);
    }
    Ref<Object> screen;
};
}  // namespace

Routine StoryDialogScreen::ShowStoryTimeline(Ref<StoryTimelineBehaviour> story, Ref<CarScene> carScene) {
    if (story) co_await ShowStoryTimeline(story->story, carScene);
}

Routine StoryDialogScreen::ShowStoryTimeline(Ref<StoryTimeline> story, Ref<CarScene> carScene) {
    if (!story) co_return;
    const CarAtRest car(carScene);
    const ShownWhile shown(screen);
    Reset();
    for (const StoryTimelineEvent& event : story->events) {
        if (isSkipped_ && !Lasts(event.eventType)) continue;
        Routine part = Play(event, carScene);
        while (part.Step() && !isSkipped_) co_await NextFrame();
    }
    if (carScene)
        for (const auto& sequence : carScene->animations) QzUtil::Hide(sequence);
}

void StoryDialogScreen::Tell(const std::string& story) {
    Start(ShowStoryTimeline(Assets::Get<StoryTimeline>(story), CarScene::Instance()));
}

void StoryDialogScreen::Reset() {
    isSkipped_ = false;
    leftCharacter->Hide();
    rightCharacter->Hide();
    phone->SetActive(false);
}

Routine StoryDialogScreen::Play(const StoryTimelineEvent& event, const Ref<CarScene>& carScene) {
    switch (event.eventType) {
        case StoryEventType::Message: return Say(event);
        case StoryEventType::MoveActorOut:
            return (IsLeftCharacter(event.text) ? leftCharacter : rightCharacter)->Leave();
        case StoryEventType::ShowPhone: return ShowPhone(event.text);
        case StoryEventType::HidePhone: phone->SetActive(false); return {};
        default: break;
    }
    if (!carScene) return {};
    switch (event.eventType) {
        case StoryEventType::ShowAnimation:
            if (const Ref<StoryVideoSequence> sequence = carScene->FindAnimation(event.text)) {
                for (const auto& other : carScene->animations) QzUtil::Hide(other);
                return sequence->Show(carScene);
            }
            break;
        case StoryEventType::ShowProp: QzUtil::Show(carScene->FindProp(event.text)); break;
        case StoryEventType::HideProp: QzUtil::Hide(carScene->FindProp(event.text)); break;
        case StoryEventType::OpenHinge: carScene->OpenHinge(event.text); break;
        case StoryEventType::CloseHinge: carScene->CloseHinge(event.text); break;
        case StoryEventType::CloseAllHinges: carScene->CloseAllHinges(); break;
        default: break;
    }
    return {};
}

Routine StoryDialogScreen::Say(const StoryTimelineEvent& event) {
    const bool isLeft = IsLeftCharacter(event.who);
    Speaker &speaker = *(isLeft ? leftCharacter : rightCharacter),
            &listener = *(isLeft ? rightCharacter : leftCharacter);
    listener.Listen();
    speaker.GetObject().SetSiblingIndex(
        std::max(speaker.GetObject().SiblingIndex(), listener.GetObject().SiblingIndex()));
    return speaker.Say({event.who, event.mood, event.text});
}

Routine StoryDialogScreen::ShowPhone(const std::string& stateAndCaller) {
    const size_t space = std::min(stateAndCaller.find(' '), stateAndCaller.size());
    const bool comes = !phone->IsActive();
    leftCharacter->Listen();
    rightCharacter->Listen();
    phone->SetActive(true);
    phone->Play(stateAndCaller.substr(0, space));
    if (space < stateAndCaller.size()) callerName->SetKey(stateAndCaller.substr(space + 1));
    co_await Seconds(comes ? 1.35f : 0.35f);
}
