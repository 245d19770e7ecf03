#pragma once
#include "engine/core/Assets.h"
#include "engine/core/Component.h"
#include "engine/core/Enum.h"
#include "engine/core/Fields.h"

/// What happens in stories. The names are the words with which lines of a story begin.
ENUM(StoryEventType, int,
     Message,       // somebody speaks
     MoveActorOut,  // somebody leaves
     ShowPhone,     // in a state, with the caller's name
     HidePhone,
     ShowAnimation,  // one of the car scene's sequences
     ShowProp, HideProp, OpenHinge, CloseHinge, CloseAllHinges)

struct StoryTimelineEvent {
    StoryEventType eventType = StoryEventType::Message;
    std::string who, mood;  // of messages
    std::string text;       // what is said, or the rest of the line
};

/// A story, as data/stories/README.md tells.
struct StoryTimeline : engine::Asset {
    static engine::Ref<StoryTimeline> Load(std::string_view name);
    /// Lines that make no sense are reported and left out.
    static engine::Ref<StoryTimeline> Parse(std::string_view text, std::string_view name);

    std::vector<StoryTimelineEvent> events;
};

/// The story that an object of a car scene stands for.
class StoryTimelineBehaviour : public engine::Component {
    FIELDS(StoryTimelineBehaviour, engine::Component, story)
public:
    engine::Ref<StoryTimeline> story;
};
