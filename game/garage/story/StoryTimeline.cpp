#include "game/garage/story/StoryTimeline.h"

#include "engine/core/Log.h"

REGISTER(StoryTimelineBehaviour)

using namespace engine;

namespace {

std::string_view Trimmed(std::string_view text) {
    const size_t first = text.find_first_not_of(" \t\r");
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

/// Takes the first word away.
std::string_view TakeWord(std::string_view& text) {
    const size_t end = std::min(text.find(' '), text.size());
    const std::string_view word = text.substr(0, end);
    text = Trimmed(text.substr(end));
    return word;
}

std::optional<StoryTimelineEvent> Read(std::string_view line) {
    const size_t colon = line.find(':');
    std::string_view start = Trimmed(line.substr(0, colon));
    if (colon == line.npos) {
        const auto type = EnumFromName<StoryEventType>(TakeWord(start));
        if (!type || *type == StoryEventType::Message) return {};
        return StoryTimelineEvent{.eventType = *type, .text = std::string(start)};
    }
    const std::string_view who = TakeWord(start), text = Trimmed(line.substr(colon + 1));
    if (who.empty() || text.empty()) return {};
    return StoryTimelineEvent{
        .who = std::string(who), .mood = start.empty() ? "smile" : std::string(start), .text = std::string(text)};
}

}  // namespace

Ref<StoryTimeline> StoryTimeline::Load(std::string_view name) {
    const auto text = Assets::ReadFile("stories/" + std::string(name) + ".story");
    return text ? Parse(*text, name) : nullptr;
}

Ref<StoryTimeline> StoryTimeline::Parse(std::string_view text, std::string_view name) {
    const Ref<StoryTimeline> story = Make<StoryTimeline>();
    for (int number = 1; !text.empty(); ++number) {
        const size_t end = std::min(text.find('\n'), text.size());
        const std::string_view line = Trimmed(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
        if (line.empty() || line[0] == '#') continue;
        if (auto event = Read(line))
            story->events.push_back(std::move(*event));
        else
            Log::Error("stories/{}.story:{}: this means nothing: {}", name, number, line);
    }
    return story;
}
