#pragma once
#include <algorithm>
#include <cmath>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Assets.h"
#include "engine/core/Call.h"
#include "engine/core/Ease.h"

namespace engine {

/// How an object and those below it change over time, and what is called at which moment. It names its objects by
/// their paths, so one clip serves many; players apply it.
struct AnimationClip {
    struct Key {
        float time = 0;
        float number = 0;
        Data value;  // of what has no numbers between: pictures, texts, switches, clips
        Curve way;   // from the key before
    };
    /// One number, or one value that changes at its keys.
    struct Track {
        std::string path;  // of the object, below the animated one; empty for that itself
        std::string property;
        std::vector<Key> keys;

        float NumberAt(float time) const;
        const Key& KeyAt(float time) const;  // the last one that has come
    };
    struct Moment {
        float time = 0;
        std::string path;
        Call call;
    };

    /// Where the clip stands so long after its start.
    float Inside(float time) const { return loop && length > 0 ? std::fmod(time, length) : std::min(time, length); }

    std::string name;
    float length = 0;
    bool loop = false;
    std::string then;  // the clip that follows
    std::string on;    // the trigger that starts it; without, its name does
    std::vector<Track> tracks;
    std::vector<Moment> moments;  // by time
};

/// The clips of one character, panel or scene: the file "clips/<name>.clip", as engine/README.md tells.
class AnimationSet : public Asset {
public:
    static Ref<AnimationSet> Load(std::string_view name);
    /// Reads clips from their text; `name` stands in reports.
    static Ref<AnimationSet> Parse(std::string_view text, const std::string& name);

    const AnimationClip* Find(std::string_view clip) const;

    std::vector<AnimationClip> clips;
};

/// Reports an oddity of clips once: the same one is often played on many copies of an object.
void ReportOnce(const std::string& problem);

}  // namespace engine
