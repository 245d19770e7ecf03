#include "game/garage/story/StoryTimeline.h"

#include <set>

#include "engine/core/Log.h"

REGISTER(StoryTimelineBehaviour)

using namespace engine;
using Type = StoryEventType;

namespace {

std::string_view Trimmed(std::string_view text) {
    const size_t first = text.find_first_not_of(" \t\r");
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

/// Takes the first word away.
std::string TakeWord(std::string_view& text) {
    const size_t end = std::min(text.find(' '), text.size());
    const std::string word(text.substr(0, end));
    text = Trimmed(text.substr(end));
    return word;
}

/// Turns lines into events, and remembers who stands where.
class Reader {
public:
    std::vector<StoryTimelineEvent> events;

    bool Read(std::string_view line) {
        const size_t colon = line.find(':');
        return colon == line.npos ? ReadCommand(line)
                                  : ReadMessage(Trimmed(line.substr(0, colon)), Trimmed(line.substr(colon + 1)));
    }

private:
    StoryMessage Actor(const std::string& who) const {
        return {.actorName = who, .isLeftCharacter = left_.contains(who)};
    }

    bool ReadMessage(std::string_view speaker, std::string_view text) {
        StoryMessage said = Actor(TakeWord(speaker));
        const bool goesOn = text.ends_with('>');
        said.message = Trimmed(text.substr(0, text.size() - goesOn));
        if (said.actorName.empty() || said.message.empty()) return false;
        if (!speaker.empty()) said.mood = speaker;
        said.needsActorChange = std::exchange(standing_[said.isLeftCharacter], said.actorName) != said.actorName;
        events.push_back({.eventType = Type::Message, .storyMessage = said});
        if (!goesOn)
            events.insert(events.end(), {{.eventType = Type::ShowMoreTextIcon}, {.eventType = Type::WaitToClick}});
        return true;
    }

    bool ReadCommand(std::string_view rest) {
        const std::string word = TakeWord(rest);
        if (word == "Left") {
            while (!rest.empty()) left_.insert(TakeWord(rest));
            return true;
        }
        const auto type = EnumFromName<Type>(word);
        if (!type || *type == Type::Message) return false;
        StoryTimelineEvent event{.eventType = *type};
        if (*type == Type::ShowPhone || *type == Type::ChangePhoneState) {
            const auto state = EnumFromName<StoryPhoneState>(TakeWord(rest));
            if (!state || !rest.empty()) return false;
            event.phoneState = *state;
        } else if (*type == Type::MoveActorOut || *type == Type::HideActor) {
            event.storyMessage = Actor(std::string(rest));
        } else {
            (*type == Type::ShowAnimation ? event.animationName : event.propName) = rest;
        }
        events.push_back(std::move(event));
        return true;
    }

    std::set<std::string> left_;
    std::string standing_[2];  // on the right, and on the left
};

}  // namespace

Ref<StoryTimeline> StoryTimeline::Load(std::string_view name) {
    const auto written = Assets::Get<StoryTimelineData>(name);
    return written ? written->storyTimeline : nullptr;
}

Ref<StoryTimelineData> StoryTimelineData::Load(std::string_view name) {
    const auto text = Assets::ReadFile("stories/" + std::string(name) + ".story");
    return text ? Parse(*text, name) : nullptr;
}

Ref<StoryTimelineData> StoryTimelineData::Parse(std::string written, std::string_view name) {
    const Ref<StoryTimelineData> data = Make<StoryTimelineData>();
    data->storyTimelineStrig = std::move(written);
    Reader reader;
    std::string_view text = data->storyTimelineStrig;
    for (int number = 1; !text.empty(); ++number) {
        const size_t end = std::min(text.find('\n'), text.size());
        const std::string_view line = Trimmed(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
        if (line.empty() || line[0] == '#' || reader.Read(line)) continue;
        Log::Error("stories/{}.story:{}: this means nothing: {}", name, number, line);
        if (!std::exchange(data->hasError, true)) data->errorLine = line;
    }
    data->storyTimeline = Make<StoryTimeline>();
    data->storyTimeline->events = std::move(reader.events);
    return data;
}
