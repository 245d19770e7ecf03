/*
 * Reads animation clips from indented text and gives the value of a track at any time. A line
 * without indent starts a clip; the indented lines below it name objects, give a property its keys
 * or set a moment for a call. The parser goes through the text once, keeping a stack of the
 * objects around the present line, then sorts the moments and works out missing lengths. A faulty
 * line is logged with file and line number, and reading goes on. Sampling relies on what the
 * parser ensures: each track has at least one key, and its keys are in order of time.
 */
#include "engine/animation/AnimationClip.h"

#include "engine/core/Application.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"

namespace engine {

namespace {

/// Takes the next word; quotes and brackets hold what is inside them together.
std::string_view TakeWord(std::string_view& rest) {
    // The search gives npos when only blanks are left, hence the limit to the size. The word is
    // then empty, which callers take as the end of the line.
    rest.remove_prefix(std::min(rest.find_first_not_of(" \t\r"), rest.size()));
    size_t end = 0;
    int depth = 0;
    for (bool quoted = false; end < rest.size(); ++end) {
        const char c = rest[end];
        if (c == '"')
            quoted = !quoted;
        else if (quoted)
            continue;
        else if (c == '[')
            ++depth;
        else if (c == ']')
            --depth;
        else if (depth <= 0 && (c == ' ' || c == '\t' || c == '\r'))
            break;
    }
    const std::string_view word = rest.substr(0, end);
    rest.remove_prefix(end);
    return word;
}

// A # begins a comment only at the start of the line or after a blank, and outside quotes. In
// "color 0:#ff0000" it follows a colon and so belongs to the value.
std::string_view WithoutComment(std::string_view line) {
    bool quoted = false;
    for (size_t i = 0; i < line.size(); ++i) {
        if (line[i] == '"')
            quoted = !quoted;
        else if (line[i] == '#' && !quoted && (i == 0 || line[i - 1] == ' '))
            return line.substr(0, i);
    }
    return line;
}

// The copy is there because strtof needs a terminating zero, which a view lacks. The whole word
// must be a number: "12x", an empty word, infinity and NaN give nothing.
std::optional<float> Number(std::string_view word) {
    const std::string text(word);
    char* end = nullptr;
    const float number = std::strtof(text.c_str(), &end);
    return text.empty() || *end || !std::isfinite(number) ? std::nullopt : std::optional(number);
}

Data Value(std::string_view word) {
    if (word == "true" || word == "false") return word == "true";
    // Whole numbers below a million become integers, others stay floats: "20" is the integer 20,
    // "0.5" a float. Words that are neither switches nor numbers are kept as text.
    if (const auto number = Number(word))
        return std::floor(*number) == *number && std::abs(*number) < 1e6f ? Data(int(*number)) : Data(*number);
    return word.starts_with('"') ? Data::Parse(word) : Data(word);
}

/// Properties that are several numbers, and the names of those.
constexpr std::pair<std::string_view, std::array<std::string_view, 4>> groups[] = {
    {"at", {"x", "y", "z"}}, {"scale", {"scaleX", "scaleY", "scaleZ"}}, {"color", {"red", "green", "blue", "alpha"}}};

struct Parser {
    AnimationSet& set;
    const std::string& file;
    int line = 0;

    void Report(std::string_view problem, std::string_view about) {
        Log::Error("{}:{}: {} \"{}\"", file, line, problem, about);
    }

    void Header(std::string_view text) {
        AnimationClip& clip = set.clips.emplace_back();
        const std::string_view name = TakeWord(text);  // in quotes when it has blanks
        clip.name = name.starts_with('"') ? Data::Parse(name).AsText() : std::string(name);
        for (std::string_view word; !(word = TakeWord(text)).empty();) {
            // Without an equals sign the whole word is the key and the value is empty, as in
            // "loop"; "length=2" splits into "length" and "2".
            const size_t is = std::min(word.find('='), word.size());
            const std::string_view key = word.substr(0, is), value = word.substr(std::min(is + 1, word.size()));
            if (key == "loop")
                clip.loop = true;
            else if (key == "then")
                clip.then = value;
            else if (key == "on")
                clip.on = value;
            else if (const auto length = Number(value); key == "length" && length && *length >= 0)
                clip.length = *length;
            else
                Report("clips have no", word);
        }
    }

    void Moment(std::string_view text, const std::string& path) {
        const std::string_view time = TakeWord(text);
        text.remove_prefix(std::min(text.find_first_not_of(" \t"), text.size()));
        // Drops the @ in front, so "@0.5" is read as 0.5.
        const auto at = Number(time.substr(1));
        if (!at || *at < 0 || text.empty()) return Report("a moment and an operation were expected, not", time);
        set.clips.back().moments.push_back(
            {*at, path, {std::string(text.substr(0, text.find_last_not_of(" \t\r") + 1))}});
    }

    /// Keys are written time:value or time:value:ease.
    void Track(std::string_view property, std::string_view keys, const std::string& path) {
        // The keys are gathered here and reach the clip only at the end, so one faulty key drops
        // the whole line and not just itself.
        std::vector<AnimationClip::Track> tracks;
        const auto* group =
            std::find_if(std::begin(groups), std::end(groups), [&](const auto& g) { return g.first == property; });
        if (group == std::end(groups))
            tracks.push_back({path, std::string(property)});
        else
            for (std::string_view part : group->second)
                if (!part.empty()) tracks.push_back({path, std::string(part)});

        for (std::string_view word; !(word = TakeWord(keys)).empty();) {
            const size_t colon = word.find(':');
            // "0.5..2" stands for three keys: off at 0, on at 0.5 and off at 2.
            if (const size_t dots = word.find(".."); colon == word.npos && dots != word.npos) {  // on for a span
                const auto from = Number(word.substr(0, dots)), to = Number(word.substr(dots + 2));
                if (!from || !to || *from < 0 || *to <= *from)
                    return Report("a span like 0.5..2 was expected, not", word);
                // Before its first key a track has that key's value, so a span that starts later
                // needs this one to be off until then.
                if (tracks[0].keys.empty() && *from > 0) tracks[0].keys.push_back({.value = false});
                tracks[0].keys.push_back({.time = *from, .number = 1, .value = true});
                tracks[0].keys.push_back({.time = *to, .value = false});
                continue;
            }
            const auto time = Number(word.substr(0, colon));
            if (!time || *time < 0 || colon == word.npos) return Report("a key like 0.5:20 was expected, not", word);
            std::string_view value = word.substr(colon + 1);
            AnimationClip::Key key{.time = *time, .way = Ease::InOutSine};
            // The ease stands after the last colon, as in "0.5:20:NAME". A curve in brackets is
            // looked for first, as it may hold colons itself. A quoted value may too: in "0:"a:b""
            // what follows the last colon is no ease, and the value stays whole.
            if (const size_t last = value.find(":[") != value.npos ? value.find(":[") : value.rfind(':');
                last != value.npos) {
                const std::string way(value.substr(last + 1));
                Reading reading{.where = fmt::format("{}:{}", file, line)};
                if (way.starts_with('[')) {
                    Mapping<Curve>::Read(key.way, Data::Parse(way), reading);
                    value = value.substr(0, last);
                } else if (const auto ease = EnumFromName<Ease>(way)) {
                    key.way = *ease;
                    value = value.substr(0, last);
                } else if (!value.starts_with('"'))
                    return Report("there is no ease", way);
            }
            if (group == std::end(groups)) {
                key.value = Value(value);
                // A switch also gets a number, 1 or 0, so that NumberAt works on its track.
                key.number = float(key.value.IsBool() ? key.value.AsBool() : key.value.AsNumber());
                tracks[0].keys.push_back(key);
                continue;
            }
            Vec4 numbers(property == "scale" ? 1 : 0);
            int count = 4;
            if (property == "color") {
                Reading reading{.where = fmt::format("{}:{}", file, line)};
                const Color color = ReadColor(Data(value), reading);
                numbers = {color.r, color.g, color.b, color.a};
            } else if (const auto all = Number(value); all && property == "scale") {
                // A single number scales x and y alike: "scale 0:2" gives keys to scaleX and
                // scaleY, and none to scaleZ.
                numbers = {*all, *all, 1, 1};
                count = 2;
            } else {
                // The number of commas tells how many parts were given, so "at 0:1,2" makes keys
                // for x and y only and leaves z alone.
                count = int(std::count(value.begin(), value.end(), ',')) + 1;
                if (count > 3 || !ReadVector(Data(value), &numbers.x, 3))
                    return Report("numbers like 1,2 were expected, not", value);
            }
            for (int i = 0; i < count && i < int(tracks.size()); ++i) {
                key.number = numbers[i];
                tracks[i].keys.push_back(key);
            }
        }
        // Parts that got no keys are dropped, because KeyAt and the reckoning of the length need
        // at least one. The sort is stable, so of two keys at the same time the one written later
        // comes last and holds from then on.
        for (auto& track : tracks) {
            if (track.keys.empty()) continue;
            std::stable_sort(track.keys.begin(), track.keys.end(),
                             [](const auto& a, const auto& b) { return a.time < b.time; });
            set.clips.back().tracks.push_back(std::move(track));
        }
    }

    void Read(std::string_view text) {
        std::vector<std::pair<int, std::string>> open;  // indent and path of the objects around
        while (!text.empty()) {
            const size_t length = std::min(text.find('\n'), text.size());
            const std::string_view rest = WithoutComment(text.substr(0, length));
            text.remove_prefix(std::min(text.size(), length + 1));
            ++line;
            // Only blanks count as indent; a line that begins with a tab is read as the start of a
            // clip.
            const int indent = int(std::min(rest.find_first_not_of(' '), rest.size()));
            std::string_view after = rest;
            const std::string_view word = TakeWord(after);
            if (word.empty()) continue;
            if (indent == 0) {
                Header(rest);
                open.clear();
                continue;
            }
            if (set.clips.empty()) {
                Report("before the first clip stands", word);
                continue;
            }
            while (!open.empty() && open.back().first >= indent) open.pop_back();
            // Objects at the same or a deeper indent have been closed, so the last open one is the
            // parent. With Body at indent 2 and Arm at 4, a line at 6 belongs to "Body/Arm", and a
            // later one at 4 to Body again.
            const std::string path = open.empty() ? "" : open.back().second;
            if (word[0] == '@')
                Moment(rest.substr(indent), path);
            else if (after.find_first_not_of(" \t\r") != after.npos)
                Track(word, after, path);
            else
                open.emplace_back(indent, path.empty() ? std::string(word) : path + "/" + std::string(word));
        }
        for (AnimationClip& clip : set.clips) {
            std::stable_sort(clip.moments.begin(), clip.moments.end(),
                             [](const auto& a, const auto& b) { return a.time < b.time; });
            // A length from the header stands. Otherwise the clip ends with its last key or
            // moment, which is simply the last entry, as both are sorted by now.
            if (clip.length > 0) continue;
            for (const auto& track : clip.tracks) clip.length = std::max(clip.length, track.keys.back().time);
            if (!clip.moments.empty()) clip.length = std::max(clip.length, clip.moments.back().time);
        }
    }
};

}  // namespace

const AnimationClip::Key& AnimationClip::Track::KeyAt(float time) const {
    // Finds the first key later than the time and steps back one. With keys at 0, 1 and 3, time 1
    // gives the key at 1, and a time before 0 gives the first. The track must not be empty.
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float time, const Key& key) { return time < key.time; });
    return next == keys.begin() ? *next : *(next - 1);
}

float AnimationClip::Track::NumberAt(float time) const {
    const Key& from = KeyAt(time);
    // Before the first key and from the last one on, the number holds.
    if (time <= from.time || &from == &keys.back()) return from.number;
    const Key& to = *(&from + 1);
    // The curve is that of the key being approached. From 10 at time 0 to 20 at time 2, time 1
    // asks it for its value at 0.5. The divisor cannot be zero, since the next key lies later than
    // the time asked for.
    return from.number + (to.number - from.number) * to.way.At((time - from.time) / (to.time - from.time));
}

Ref<AnimationSet> AnimationSet::Load(std::string_view name) {
    const std::string file = "clips/" + std::string(name) + ".clip";
    const auto text = Assets::ReadFile(file);
    return text ? Parse(*text, file) : nullptr;
}

Ref<AnimationSet> AnimationSet::Parse(std::string_view text, const std::string& name) {
    Ref<AnimationSet> set = Make<AnimationSet>();
    set->assetName = name;
    // The set is returned even when lines were faulty; it then holds what could be read.
    Parser{*set, name}.Read(text);
    return set;
}

void ReportOnce(const std::string& problem) {
    static PerRun<std::set<std::string>> reported;
    // The insertion succeeds only for a text not yet in the set, so the wording decides what
    // counts as the same problem.
    if (reported->insert(problem).second) Log::Error("{}", problem);
}

// The first clip of that name wins. The pointer leads into the vector, so it holds only while the
// set lives and its clips are not added to or removed.
const AnimationClip* AnimationSet::Find(std::string_view clip) const {
    for (const AnimationClip& each : clips)
        if (each.name == clip) return &each;
    return nullptr;
}

}  // namespace engine
