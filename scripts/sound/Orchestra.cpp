#include "Orchestra.h"

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <stdexcept>

namespace {

constexpr const char* SOUND_FONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2";
constexpr int DRUMS = 128;  // the bank of the drum kits

struct Preset {
    int bank, program;
    int key = -1;  // for a single drum, whatever the note says
};
const std::map<std::string, Preset> PRESETS{
    {"piano", {0, 0}},
    {"electric-piano", {0, 4}},
    {"celesta", {0, 8}},
    {"glockenspiel", {0, 9}},
    {"music-box", {0, 10}},
    {"vibraphone", {0, 11}},
    {"marimba", {0, 12}},
    {"xylophone", {0, 13}},
    {"bells", {0, 14}},
    {"accordion", {0, 21}},
    {"harmonica", {0, 22}},
    {"nylon-guitar", {0, 24}},
    {"steel-guitar", {0, 25}},
    {"jazz-guitar", {0, 26}},
    {"muted-guitar", {0, 28}},
    {"upright-bass", {0, 32}},
    {"finger-bass", {0, 33}},
    {"pizzicato", {0, 45}},
    {"harp", {0, 46}},
    {"timpani", {0, 47}},
    {"strings", {0, 48}},
    {"slow-strings", {0, 49}},
    {"voices", {0, 52}},
    {"trumpet", {0, 56}},
    {"muted-trumpet", {0, 59}},
    {"horn", {0, 60}},
    {"brass", {0, 61}},
    {"clarinet", {0, 71}},
    {"flute", {0, 73}},
    {"recorder", {0, 74}},
    {"pan-flute", {0, 75}},
    {"whistle", {0, 78}},
    {"ocarina", {0, 79}},
    {"pad", {0, 89}},
    {"banjo", {0, 105}},
    {"kalimba", {0, 108}},
    {"woodblock", {0, 115}},
    {"kick", {DRUMS, 0, 36}},
    {"rim", {DRUMS, 0, 37}},
    {"snare", {DRUMS, 0, 38}},
    {"brush", {DRUMS, 40, 38}},
    {"brush-tap", {DRUMS, 40, 37}},
    {"hat", {DRUMS, 0, 42}},
    {"ride", {DRUMS, 40, 51}},
    {"crash", {DRUMS, 0, 49}},
    {"shaker", {DRUMS, 0, 82}},
    {"tambourine", {DRUMS, 0, 54}},
    {"clap", {DRUMS, 0, 39}},
    {"triangle", {DRUMS, 0, 81}},
    {"conga", {DRUMS, 0, 63}},
    {"conga-low", {DRUMS, 0, 64}},
    {"claves", {DRUMS, 0, 75}},
    {"bongo", {DRUMS, 0, 60}},
    {"bongo-low", {DRUMS, 0, 61}},
};

template <auto Delete> struct Deleter {
    void operator()(auto* made) const { Delete(made); }
};

}  // namespace

int KeyNamed(const std::string& name) {
    static const std::string steps = "c d ef g a b";
    const size_t step = name.size() < 2 ? std::string::npos : steps.find(name[0]);
    if (step == std::string::npos || name[0] == ' ' || name.back() < '0' || name.back() > '9') return -1;
    const std::string sign = name.substr(1, name.size() - 2);
    if (!sign.empty() && sign != "#" && sign != "b") return -1;
    return 12 * (name.back() - '0' + 1) + int(step) + (sign == "#") - (sign == "b");
}

bool IsInstrument(const std::string& name) { return PRESETS.contains(name); }

Sound Perform(std::vector<Note> notes, double tail) {
    std::unique_ptr<fluid_settings_t, Deleter<delete_fluid_settings>> settings(new_fluid_settings());
    fluid_settings_setnum(settings.get(), "synth.sample-rate", RATE);
    fluid_settings_setint(settings.get(), "synth.midi-channels", 256);
    fluid_settings_setint(settings.get(), "synth.polyphony", 512);
    fluid_settings_setint(settings.get(), "synth.dynamic-sample-loading", 1);
    // The room is added later, to all sounds alike; and nothing here may drift, or music would not meet its own start.
    fluid_settings_setint(settings.get(), "synth.reverb.active", 0);
    fluid_settings_setint(settings.get(), "synth.chorus.active", 0);
    fluid_settings_setnum(settings.get(), "synth.gain", 0.5);
    std::unique_ptr<fluid_synth_t, Deleter<delete_fluid_synth>> synth(new_fluid_synth(settings.get()));
    const int font = fluid_synth_sfload(synth.get(), SOUND_FONT, 0);
    if (font == FLUID_FAILED) throw std::runtime_error(std::string("cannot read ") + SOUND_FONT);

    // Each instrument at each place on the stage has its own channel.
    std::map<std::pair<std::string, float>, int> channels;
    struct Event {
        size_t at;
        bool on;
        int channel, key, velocity;
    };
    std::vector<Event> events;
    double end = 0;
    for (const Note& note : notes) {
        const Preset& preset = PRESETS.at(note.instrument);
        auto [place, isNew] = channels.try_emplace({note.instrument, note.pan}, int(channels.size()));
        const int channel = place->second;
        if (isNew) {
            fluid_synth_set_channel_type(synth.get(), channel,
                                         preset.bank == DRUMS ? CHANNEL_TYPE_DRUM : CHANNEL_TYPE_MELODIC);
            fluid_synth_program_select(synth.get(), channel, font, preset.bank, preset.program);
            fluid_synth_cc(synth.get(), channel, 10, std::clamp(int(64 + note.pan * 63), 0, 127));
        }
        const int key = preset.key < 0 ? note.key : preset.key;
        const int velocity = std::clamp(int(note.loudness * 127), 1, 127);
        events.push_back({size_t(note.start * RATE), true, channel, key, velocity});
        events.push_back({size_t((note.start + note.length) * RATE), false, channel, key, 0});
        end = std::max(end, note.start + note.length);
    }
    // A repeated note ends before it begins again.
    std::stable_sort(events.begin(), events.end(),
                     [](const Event& a, const Event& b) { return std::pair(a.at, a.on) < std::pair(b.at, b.on); });

    Sound sound(end + tail);
    size_t done = 0;
    auto playUntil = [&](size_t until) {
        until = std::min(until, sound.samples.size());
        if (until <= done) return;
        fluid_synth_write_float(synth.get(), int(until - done), sound.samples.data() + done, 0, 2,
                                sound.samples.data() + done, 1, 2);
        done = until;
    };
    for (const Event& event : events) {
        playUntil(event.at);
        if (event.on)
            fluid_synth_noteon(synth.get(), event.channel, event.key, event.velocity);
        else
            fluid_synth_noteoff(synth.get(), event.channel, event.key);
    }
    playUntil(sound.samples.size());
    return sound;
}
