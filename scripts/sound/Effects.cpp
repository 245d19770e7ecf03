#include "Effects.h"

#include <fmt/format.h>

#include <cmath>
#include <fstream>
#include <map>
#include <sstream>
#include <stdexcept>

#include "Orchestra.h"
#include "Shapes.h"

namespace {

// All effects are equally loud, so that none has to be looked for and none hurts.
constexpr double LOUDNESS = -19;
constexpr float CEILING = 0.7f;

/// A line like `air 400>2500 for 0.5 rise`: what sounds, at which pitches, and how.
struct Layer {
    std::string source;
    std::vector<std::string> notes;
    std::map<std::string, double> options;
    Shape shape = Shape::Fall;

    double Option(const char* name, double otherwise) const {
        auto found = options.find(name);
        return found == options.end() ? otherwise : found->second;
    }
};

Layer Read(const std::string& line) {
    static const std::map<std::string, Shape> shapes{
        {"fall", Shape::Fall}, {"rise", Shape::Rise}, {"bump", Shape::Bump}};
    Layer layer;
    std::istringstream words(line);
    words >> layer.source;
    for (std::string word; words >> word;) {
        if (auto shape = shapes.find(word); shape != shapes.end()) {
            layer.shape = shape->second;
        } else if (std::isalpha(word[0]) && KeyNamed(word.substr(0, word.find_first_of(">+"))) < 0 &&
                   layer.source != "sound") {
            if (!(words >> layer.options[word])) throw std::runtime_error("a number belongs after " + word);
        } else if (layer.source == "sound" && !layer.notes.empty()) {
            if (!(words >> layer.options[word])) throw std::runtime_error("a number belongs after " + word);
        } else {
            layer.notes.push_back(word);
        }
    }
    if (layer.notes.empty()) throw std::runtime_error(layer.source + " needs a pitch");
    return layer;
}

/// 440, a4, or a way between such: 300>a4>200.
Pitches ReadPitches(const std::string& text) {
    Pitches pitches;
    std::istringstream points(text);
    for (std::string point; std::getline(points, point, '>');) {
        const int key = KeyNamed(point);
        pitches.push_back(key < 0 ? std::stod(point) : 440 * std::pow(2.0, (key - 69) / 12.0));
    }
    return pitches;
}

class Workshop {
public:
    explicit Workshop(std::filesystem::path into) : into(std::move(into)) {}

    void Begin(const std::string& title) {
        Finish();
        const size_t colon = title.find(':');
        if (colon == std::string::npos) throw std::runtime_error("a colon belongs after the name of an effect");
        name = title.substr(0, colon);
        head = Read("effect 1 " + title.substr(colon + 1));
        std::seed_seq seed(name.begin(), name.end());
        random.seed(seed);
    }

    void Add(const std::string& line) {
        const Layer layer = Read(line);
        const int times = int(layer.Option("times", 1));
        const double over = layer.Option("over", 0.1 * times), loose = layer.Option("loose", 0),
                     spread = layer.Option("spread", 0);
        std::uniform_real_distribution<double> around(-0.5, 0.5);
        for (int i = 0; i < times; ++i) {
            const double at = layer.Option("at", 0) + (i + (i ? loose * around(random) : 0)) * over / times;
            const double fade = layer.Option("fade", 0) * i / std::max(1, times - 1);
            const double bend = std::pow(2.0, spread * around(random) / 6 + layer.Option("step", 0) * i / 12);
            sound.Add(Make(layer, bend), at, FromDecibels(layer.Option("volume", 0) - fade));
        }
    }

    void Finish() {
        if (name.empty()) return;
        if (const double wet = head.Option("room", 0.12); wet > 0) {
            const Sound room = sound.Room(0.6);
            sound.Add(room, 0, float(wet));
        }
        if (const double loop = head.Option("loop", 0); loop > 0)
            sound.FoldInto(loop);
        else
            sound.Trim();
        sound.Amplify(FromDecibels(LOUDNESS + head.Option("level", 0) - sound.LoudestMoment()));
        sound.Limit(CEILING);
        sound.Write(into / (name + ".wav"));
        done[name] = std::move(sound);
        sound = {};
        name.clear();
    }

private:
    Sound Make(const Layer& layer, double bend) {
        const double seconds = layer.Option("for", 0.3);
        if (layer.source == "sound") {
            const auto found = done.find(layer.notes[0]);
            if (found == done.end()) throw std::runtime_error("no sound above is called " + layer.notes[0]);
            return found->second.Transposed(layer.Option("higher", 0) + 12 * std::log2(bend));
        }
        if (IsInstrument(layer.source)) return Play(layer, seconds, bend);
        Pitches pitches = ReadPitches(layer.notes[0]);
        for (double& pitch : pitches) pitch *= bend;
        if (layer.source == "tone") return Tone(pitches, seconds, layer.shape, layer.Option("bright", 0.3));
        if (layer.source == "air") return Air(pitches, seconds, layer.shape, layer.Option("width", 0.7), random);
        if (IsMaterial(layer.source)) return Knock(layer.source, pitches[0], seconds, random);
        throw std::runtime_error("nothing here sounds like " + layer.source);
    }

    Sound Play(const Layer& layer, double seconds, double bend) {
        std::vector<Note> notes;
        double at = 0;
        for (const std::string& together : layer.notes) {
            std::istringstream keys(together);
            for (std::string key; std::getline(keys, key, '+');) {
                if (KeyNamed(key) < 0) throw std::runtime_error(key + " is no note");
                const int bent = KeyNamed(key) + int(std::lround(12 * std::log2(bend)));
                notes.push_back({layer.source, bent, at, seconds, float(layer.Option("hard", 0.75)),
                                 float(layer.Option("pan", 0))});
            }
            at += layer.Option("every", 0.07);
        }
        return Perform(std::move(notes), std::min(1.2, 0.3 + seconds));
    }

    std::filesystem::path into;
    std::string name;
    Layer head;
    Sound sound;
    std::map<std::string, Sound> done;
    std::mt19937 random;
};

}  // namespace

void BakeEffects(const std::filesystem::path& list, const std::filesystem::path& into) {
    std::ifstream file(list);
    if (!file) throw std::runtime_error("cannot read " + list.string());
    Workshop workshop(into);
    int number = 1;
    std::string line;
    try {
        for (; std::getline(file, line); ++number) {
            line = line.substr(0, line.find("  #"));
            if (line.find_first_not_of(' ') == std::string::npos || line[0] == '#') continue;
            line[0] == ' ' ? workshop.Add(line) : workshop.Begin(line);
        }
        workshop.Finish();
    } catch (const std::exception& error) {
        throw std::runtime_error(fmt::format("{}:{}: {}", list.string(), number, error.what()));
    }
}
