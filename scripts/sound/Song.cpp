/*
 * Turns a written score into a loop. BakeSong hands the lines to Song::Read, which gathers
 * settings, parts, the form and the bars of each section. Play then walks the form; PlayPart cuts
 * bars into tokens and Strike turns each token into notes, kept by part. After that Play performs
 * each part, mixes it, adds one shared room and folds the end over the beginning. Read must have
 * seen the whole score first, and Play is for one call, since notes and wet keep what it gathers.
 */
#include "Song.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <fstream>
#include <map>
#include <random>
#include <sstream>
#include <stdexcept>

#include "Orchestra.h"

namespace {

// In LUFS, and used twice: to bring the parts to one level before their volumes count, and to set
// the finished mix.
constexpr double LOUDNESS = -23;  // below the effects
constexpr float CEILING = 0.7f;
constexpr double TAIL = 4;  // seconds that the last notes need to die away

// Two separators in a row give an empty part between them, but one at the very end gives none, so
// a closing bar line adds no bar.
std::vector<std::string> Split(const std::string& text, char at) {
    std::vector<std::string> parts;
    std::istringstream all(text);
    for (std::string part; std::getline(all, part, at);) parts.push_back(part);
    return parts;
}

std::vector<std::string> Words(const std::string& text) {
    std::istringstream all(text);
    return {std::istream_iterator<std::string>(all), {}};
}

/// A harmony like Em7 or G/B: its tones as steps 0 to 11, the root first.
struct Chord {
    // In the order of the kinds table, not sorted. Strike reads tones[1] and tones[2], so a new
    // kind needs at least three tones.
    std::vector<int> tones;
    int bass = 0;

    // Em7 has root 4 and becomes 4, 7, 11, 2. In G/B only the G before the slash makes the tones
    // 7, 11, 2, while B sets the bass to 11 and joins no chord. An unknown root or kind throws.
    explicit Chord(const std::string& name) {
        static const std::map<std::string, std::vector<int>> kinds{
            {"", {0, 4, 7}},          {"m", {0, 3, 7}},           {"7", {0, 4, 7, 10}},     {"m7", {0, 3, 7, 10}},
            {"maj7", {0, 4, 7, 11}},  {"6", {0, 4, 7, 9}},        {"m6", {0, 3, 7, 9}},     {"9", {0, 4, 7, 10, 2}},
            {"add9", {0, 4, 7, 2}},   {"maj9", {0, 4, 7, 11, 2}}, {"m9", {0, 3, 7, 10, 2}}, {"sus4", {0, 5, 7}},
            {"7sus4", {0, 5, 7, 10}}, {"sus2", {0, 2, 7}},        {"dim", {0, 3, 6}},       {"m7b5", {0, 3, 6, 10}},
            {"dim7", {0, 3, 6, 9}},   {"aug", {0, 4, 8}}};
        const std::string upper = name.substr(0, name.find('/'));
        // A # or b right after the letter belongs to the root, so Bb is B flat and not a B of kind
        // b.
        const size_t rootLength = upper.size() > 1 && (upper[1] == '#' || upper[1] == 'b') ? 2 : 1;
        const int root = Step(upper.substr(0, rootLength));
        const auto kind = kinds.find(upper.substr(rootLength));
        if (root < 0 || kind == kinds.end()) throw std::runtime_error(name + " is no chord");
        for (int tone : kind->second) tones.push_back((root + tone) % 12);
        bass = upper.size() == name.size() ? root : Step(name.substr(upper.size() + 1));
    }

    static int Step(std::string note) {
        if (note.empty()) return -1;
        note[0] = char(std::tolower(note[0]));
        // Any octave would do, as only the step within it is kept.
        const int key = KeyNamed(note + "0");
        return key < 0 ? -1 : key % 12;
    }

    /// The lowest key from there on that has this step.
    static int From(int lowest, int step) { return lowest + ((step - lowest) % 12 + 12) % 12; }

    /// The chord's tones from there on upwards.
    std::vector<int> Upwards(int lowest) const {
        // G from 48 upwards gives 50, 55, 59, 62 and so on: the lowest key need not be the root.
        // Three octaves of three tones make nine keys, just enough for the digits 1 to 9 in
        // Strike.
        std::vector<int> keys;
        for (int octave = 0; octave < 3; ++octave)
            for (int tone : tones) keys.push_back(From(lowest, tone) + 12 * octave);
        std::sort(keys.begin(), keys.end());
        return keys;
    }
};

struct Part {
    std::string instrument;
    // Names are not checked when read; one that nobody asks for has no effect.
    std::map<std::string, double> options{};
    int from = 48;  // the lowest key of what is played from the chords
    double Option(const char* name, double otherwise) const {
        auto found = options.find(name);
        return found == options.end() ? otherwise : found->second;
    }
};

class Song {
public:
    // Needs a line with at least one word. Order matters: a part must be declared before its bars
    // are written, and bars go to the section named last. A missing word throws through at().
    void Read(const std::string& line) {
        const std::vector<std::string> words = Words(line);
        const std::string& first = words.at(0);
        if (first == "tempo" || first == "swing" || first == "room") {
            settings[first] = std::stod(words.at(1));
        } else if (first == "form") {
            form.assign(words.begin() + 1, words.end());
        } else if (first == "part") {
            ReadPart(words);
        } else if (first == "section") {
            section = words.at(1);
        } else if (first == "chords" || parts.contains(first)) {
            std::vector<std::string> bars = Split(line.substr(line.find('|') + 1), '|');
            // A second line for the same part carries on where the first stopped. Blank stretches
            // between bar lines are dropped, so a silent bar has to be written with a dot.
            std::vector<std::string>& all = sections[section][first];
            for (const std::string& bar : bars)
                if (!Words(bar).empty()) all.push_back(bar);
        } else {
            throw std::runtime_error("there is no part called " + first);
        }
    }

    Sound Play() {
        double bar = 0;
        for (const std::string& name : form) {
            const auto found = sections.find(name);
            if (found == sections.end()) throw std::runtime_error("there is no section " + name);
            // The chords alone decide how long a section is; without any it takes no time and
            // nothing in it is played.
            const size_t bars = found->second["chords"].size();
            for (const auto& [part, written] : found->second)
                if (part != "chords") PlayPart(part, written, found->second["chords"], bar);
            bar += double(bars);
        }
        // Four beats to a bar: 8 bars at tempo 100 last 8 * 4 * 60 / 100 = 19.2 seconds.
        const double length = bar * 4 * 60 / settings["tempo"];

        Sound all;
        for (auto& [name, part] : parts) {
            if (notes[name].empty()) continue;
            const Sound played = Perform(notes[name], 2);
            // Instruments are recorded at all levels; a part's volume counts from one they share.
            const float volume = FromDecibels(LOUDNESS + part.Option("volume", 0) - played.Loudness());
            all.Add(played, 0, volume);
            // The room hears the part at its volume in the mix, times its own share; room 0 keeps
            // a part dry.
            wet.Add(played, 0, volume * float(part.Option("room", 1)));
        }
        all.Add(wet.Room(2), 0, float(settings["room"]));
        all.samples.resize(size_t((length + TAIL) * RATE));
        // The filter starts from rest, so it has to run before the fold. Afterwards, the loop
        // would begin in another state than it ends in, and the seam could be heard.
        all.HighPass(20);
        all.FoldInto(length);
        return all;
    }

private:
    void ReadPart(const std::vector<std::string>& words) {
        Part part{words.at(2)};
        if (!IsInstrument(part.instrument)) throw std::runtime_error(part.instrument + " is no instrument");
        // Words come in pairs of name and value, and a name left without a value is ignored. Only
        // from takes a note's name, the others take numbers.
        for (size_t i = 3; i + 1 < words.size(); i += 2) {
            if (words[i] == "from")
                part.from = KeyNamed(words[i + 1]);
            else
                part.options[words[i]] = std::stod(words[i + 1]);
        }
        parts[words[1]] = part;
    }

    /// The moment of a place counted in beats; off-beats come late when the song swings.
    double Moment(double beat) {
        // Swing 0.5 is straight. At 0.66, beat 2.5 moves to 2.66, which is 1.33 seconds at tempo
        // 120. Whole beats stay where they are, so bars keep their length.
        const double swing = settings["swing"], whole = std::floor(beat), within = beat - whole;
        const double swung = within < 0.5 ? within * 2 * swing : swing + (within - 0.5) * 2 * (1 - swing);
        return (whole + swung) * 60 / settings["tempo"];
    }

    void PlayPart(const std::string& name, const std::vector<std::string>& written,
                  const std::vector<std::string>& chords, double firstBar) {
        for (size_t i = 0; i < chords.size(); ++i) {
            // Too few written bars start over: two of them under four chord bars play 1, 2, 1, 2.
            // Those beyond the chords are not played.
            const std::vector<std::string> tokens = Words(written[i % written.size()]);
            const std::vector<std::string> harmony = Words(chords[i]);
            // The tokens share the four beats evenly: eight of them get half a beat each, three
            // get a triplet's 1.33.
            const double bar = firstBar + double(i), beats = 4.0 / double(tokens.size());
            for (size_t t = 0; t < tokens.size(); ++t) {
                // A dash was already counted by the note before it; one that follows no note is
                // silence.
                if (tokens[t] == "." || tokens[t] == "-") continue;
                size_t held = 1;
                while (t + held < tokens.size() && tokens[t + held] == "-") ++held;
                double length = double(held) * beats;
                // A note may be held into the next bars.
                for (size_t next = i + 1; t + held == tokens.size() && next < chords.size(); ++next) {
                    // The next bar may be cut differently, so its dashes are counted in its own
                    // measure. A bar of dashes alone passes the note on, but the section's end
                    // stops it.
                    const std::vector<std::string> later = Words(written[next % written.size()]);
                    size_t more = 0;
                    while (more < later.size() && later[more] == "-") ++more;
                    length += double(more) * 4 / double(later.size());
                    if (more < later.size()) break;
                }
                // Several chords share the bar evenly: with two chords and eight tokens, tokens 0
                // to 3 get the first. A held note keeps the chord it began with.
                const Chord chord(harmony[t * harmony.size() / tokens.size()]);
                Strike(name, tokens[t], chord, bar * 4 + double(t) * beats, length);
            }
        }
    }

    void Strike(const std::string& name, std::string token, const Chord& chord, double beat, double beats) {
        const Part& part = parts[name];
        double hard = part.Option("hard", 0.7);
        // Bars begin on even beats, so the first and third beat are the strongest, the second and
        // fourth a little weaker, and all between them the weakest.
        hard *= beat == std::floor(beat) ? (int(beat) % 2 == 0 ? 1 : 0.94) : 0.86;
        // Marks are taken from the end, ! before ?, so a token with both is written with ?! and
        // gets 1.2 * 0.7 = 0.84.
        if (token.back() == '!') {
            hard *= 1.2;
            token.pop_back();
        }
        if (token.back() == '?') {
            hard *= 0.7;
            token.pop_back();
        }

        std::vector<int> keys;
        const std::vector<int> upwards = chord.Upwards(part.from);
        // Plus signs stack keys. R follows the bass after a slash, while T and F take the chord's
        // second and third tone, so T in a sus4 is the fourth.
        for (const std::string& one : Split(token, '+')) {
            if (one == "x")
                keys.insert(keys.end(), upwards.begin(), upwards.begin() + std::min<long>(4, long(chord.tones.size())));
            else if (one == "R")
                keys.push_back(Chord::From(part.from, chord.bass));
            else if (one == "F")
                keys.push_back(Chord::From(part.from, chord.tones[2]));
            else if (one == "T")
                keys.push_back(Chord::From(part.from, chord.tones[1]));
            else if (one.size() == 1 && one[0] >= '1' && one[0] <= '9')
                keys.push_back(upwards.at(size_t(one[0] - '1')));
            else if (KeyNamed(one) >= 0)
                keys.push_back(KeyNamed(one));
            else
                throw std::runtime_error(one + " is nothing to play");
        }
        // Hands are not machines: a little early, a little late, a little softer.
        std::uniform_real_distribution<double> around(-1, 1);
        const double loose = part.Option("loose", 0.006), strum = part.Option("strum", 0);
        // Drawn once for the token, so its keys stay together and only strum spreads them. Nothing
        // may start before the song does.
        const double start = std::max(0.0, Moment(beat) + loose * around(random));
        // Measured between swung moments, so an off-beat note gets shorter as the swing grows.
        const double length = (Moment(beat + beats) - Moment(beat)) * part.Option("hold", 0.95);
        for (size_t i = 0; i < keys.size(); ++i)
            notes[name].push_back({part.instrument, keys[i], start + strum * double(i), length,
                                   float(hard * (1 + 0.05 * around(random))), float(part.Option("pan", 0))});
    }

    std::map<std::string, double> settings{{"tempo", 100}, {"swing", 0.5}, {"room", 0.2}};
    std::vector<std::string> form;
    std::map<std::string, Part> parts;
    std::map<std::string, std::map<std::string, std::vector<std::string>>> sections;
    std::string section;
    std::map<std::string, std::vector<Note>> notes;
    Sound wet;
    // The fixed seed gives a song the same small deviations each time it is baked.
    std::mt19937 random{7};
};

}  // namespace

void BakeSong(const std::filesystem::path& written, const std::filesystem::path& into) {
    std::ifstream file(written);
    if (!file) throw std::runtime_error("cannot read " + written.string());
    Song song;
    // Counts skipped lines too, so that errors point at the right one. Errors from Play come
    // without a number, as they belong to no single line.
    int number = 1;
    std::string line;
    try {
        for (; std::getline(file, line); ++number)
            if (!Words(line).empty() && line[0] != '#') song.Read(line);
    } catch (const std::exception& error) {
        throw std::runtime_error(fmt::format("{}:{}: {}", written.string(), number, error.what()));
    }
    Sound sound = song.Play();
    // Comes before Limit, because a gain after it would move the peaks away from the ceiling.
    sound.Amplify(FromDecibels(LOUDNESS - sound.Loudness()));
    sound.Limit(CEILING);
    sound.Write(into / (written.stem().string() + ".wav"));
}
