#pragma once
#include "engine/core/Assets.h"
#include "engine/core/Component.h"
#include "engine/core/Enum.h"
#include "engine/core/Fields.h"

/// What happens in stories. The names are the words with which lines of a story begin.
ENUM(StoryEventType, int, ShowAnimation, Message, WaitToClick, ShowPhone, HideUI, ChangePhoneState, HideActors,
     HidePhone, ShowProp, HideProp, ShowMoreTextIcon, ShowSkipButton, HideSkipButton, MoveActorOut, HideActor,
     DebugCheckpoint, CloseAllHinges, CloseHinge, OpenHinge, HideActorText, HidePhoneInstant, FadeOverlay)

ENUM(StoryPhoneState, int, Ringing, CallInProgress, NewMessage)

struct StoryMessage {
    std::string actorName, mood = "smile";
    std::string message;  // a key of the language tables
    bool isLeftCharacter = false;
    bool needsActorChange = false;  // somebody else stood on that side
};

struct StoryTimelineEvent {
    using EventType = StoryEventType;
    EventType eventType = EventType::Message;
    StoryMessage storyMessage;  // also who leaves
    std::string animationName;
    StoryPhoneState phoneState = StoryPhoneState::Ringing;
    std::string propName;  // or that of a hinge
};

/// A story, as data/stories/README.md tells.
struct StoryTimeline : engine::Asset {
    static engine::Ref<StoryTimeline> Load(std::string_view name);
    std::vector<StoryTimelineEvent> events;
};

/// A story as it was written, and what was made of that.
struct StoryTimelineData : engine::Asset {
    static engine::Ref<StoryTimelineData> Load(std::string_view name);
    /// Lines that make no sense are reported and left out.
    static engine::Ref<StoryTimelineData> Parse(std::string text, std::string_view name);

    std::string storyTimelineStrig;
    bool hasError = false;
    std::string errorLine;  // the first of them
    engine::Ref<StoryTimeline> storyTimeline;
};

/// The story that an object of a car scene stands for.
class StoryTimelineBehaviour : public engine::Component {
    FIELDS(StoryTimelineBehaviour, engine::Component, storyTimelineData)
public:
    engine::Ref<StoryTimelineData> storyTimelineData;

    engine::Ref<StoryTimeline> storyTimeline() const {
        return storyTimelineData ? storyTimelineData->storyTimeline : nullptr;
    }
};
