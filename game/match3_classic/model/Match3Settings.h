#pragma once
#include "engine/core/Application.h"
#include "engine/core/Fields.h"
#include "game/match3_classic/model/ChipDisplaySettings.h"

namespace QzMatch3 {

/// The tuning of the classic board, config/QzMatch3.Match3Settings.json; an experiment may name another file. This
/// class has what concerns everybody. Every other class keeps its own record of settings and reads it from a member of
/// the same file:
///
///     struct Settings { FIELDS(Settings, engine::Record, duration) float duration = 0.3f; };
///     inline static SettingsPart<Settings> settings{"explosionSettings"};   // settings->duration
class Match3Settings : public engine::Asset {
public:
    struct CameraShakeSettings {
        FIELDS(CameraShakeSettings, engine::Record, magnitude, roughness, fadeInTime, fadeOutTime, posInfluence,
               rotInfluence)
        float magnitude = 1, roughness = 0, fadeInTime = 0, fadeOutTime = 0;
        engine::Vec3 posInfluence{0}, rotInfluence{0};
    };
    struct GeneralSettings {
        FIELDS(GeneralSettings, engine::Record, chipScaleMult, pickupScaleMult, bombScaleMult, trapScaleMult,
               shakeScale, preventAutomatchesIfPossible, strictAsPossibleToPrevent, waitTillBoardStopsForMatches,
               waitIfRocketHitsPowerup, scoreSpeed, lerpSpeed, shakeSettings)
        float chipScaleMult = 1, pickupScaleMult = 1, bombScaleMult = 1;  // sizes of pieces
        float trapScaleMult = 0.9f;                                       // and of those that a blocker holds
        float shakeScale = 0;                                             // of every shake of the camera
        bool preventAutomatchesIfPossible = false;  // on every level, not only where the level asks for it
        bool strictAsPossibleToPrevent = false;
        bool waitTillBoardStopsForMatches = false;
        bool waitIfRocketHitsPowerup = false;  // a powerup that is hit waits before it goes off
        float scoreSpeed = 40, lerpSpeed = 2;  // of the score that is shown
        CameraShakeSettings shakeSettings;
    };
    /// How a colour looks in a scheme.
    struct ChipChange {
        FIELDS(ChipChange, engine::Record, itemColor, change, hue, saturation, brightness, textureReplace, scale,
               boxHue, boxSaturation, boxBrightness)
        ItemColor itemColor = ItemColor::Red;
        bool change = false;
        float hue = 0, saturation = 1, brightness = 1;
        std::string textureReplace;
        float scale = 1;
        float boxHue = 0, boxSaturation = 1, boxBrightness = 1;
    };
    struct ChipColorSettings {
        FIELDS(ChipColorSettings, engine::Record, name, chipChanges, hasBoxes)
        std::string name;
        std::vector<ChipChange> chipChanges;
        bool hasBoxes = false;
        const ChipChange* GetChipChange(ItemColor color) const;
    };
    struct MonsterColorSettings {
        FIELDS(MonsterColorSettings, engine::Record, itemColor, material)
        ItemColor itemColor = ItemColor::Red;
        std::string material;
    };

    FIELDS(Match3Settings, engine::Record, selectedColorSettings, colorSettings, monsterColorSettings, chipDisplays,
           maxPotentialMatchesAtStart, boosterPlaceDelay, exitScrollSpeed, generalSettings)
    int selectedColorSettings = 0;
    std::vector<ChipColorSettings> colorSettings;
    std::vector<MonsterColorSettings> monsterColorSettings;
    std::vector<ChipDisplaySettings> chipDisplays;
    int maxPotentialMatchesAtStart = 8;
    float boosterPlaceDelay = 0.25f;
    float exitScrollSpeed = 0.5f;
    GeneralSettings generalSettings;

    const ChipColorSettings* GetColorSettings() const;
    const ChipChange* GetChipChange(ItemColor color) const;
    const MonsterColorSettings* GeMonsterColorSettings(ItemColor color) const;
    const ChipDisplaySettings* GetChipDisplaySettings(ChipType chipType, ItemColor color) const;

    /// The record that counts now; with the built-in values when there is no file. It changes with the experiment.
    static Match3Settings& instance();
    static std::string FilenameToLoad();
    static engine::Ref<Match3Settings> Load(std::string_view name);

private:
    template <class> friend class SettingsPart;
    static const engine::Data& Part(const char* name);
    static int Generation();  // another one with every file that is loaded
    engine::Data all_;
};

/// A class's own settings, read from the settings file when first needed.
template <class T> class SettingsPart {
public:
    constexpr SettingsPart(const char* name) : name_(name) {}
    T* operator->() { return &**this; }
    T& operator*() {
        Read& read = *read_;
        if (const int now = Match3Settings::Generation(); read.generation != now) {
            read = {now, {}};
            if (const engine::Data& part = Match3Settings::Part(name_); part.IsMap())
                engine::ReadRecord(read.value, part, name_);
        }
        return read.value;
    }

private:
    struct Read {
        int generation = 0;
        T value{};
    };
    const char* name_;
    engine::PerRun<Read> read_;
};

}  // namespace QzMatch3
