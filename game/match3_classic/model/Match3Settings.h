#pragma once
#include "engine/core/Application.h"
#include "engine/core/Fields.h"
#include "game/match3_classic/model/ChipDisplaySettings.h"

namespace QzMatch3 {

ENUM(BombRangeType, int, Full, Circle, Diamond, Candy)
ENUM(SeekingRangeType, int, Normal, Candy)

/// A record of settings whose type only its class knows, so that listing it here includes no header.
class SettingsRecord {
public:
    /// The built-in values with the file's laid over them, read when first needed.
    template <class T> T& As() {
        if (!value_) {
            auto value = std::make_shared<T>();
            if (data.IsMap()) {
                engine::Reading reading{.where = where, .strict = true};
                engine::Mapping<T>::Read(*value, data, reading);
            }
            value_ = std::move(value);
            type_ = &typeid(T);
        }
        if (*type_ != typeid(T)) throw std::logic_error(where + " was read as two different records.");
        return *static_cast<T*>(value_.get());
    }

    engine::Data data;  // as the file has it
    std::string where;

private:
    std::shared_ptr<void> value_;
    const std::type_info* type_ = nullptr;
};

/// The tuning of the classic board, config/QzMatch3.Match3Settings.json; an experiment may name another file. Every
/// class that can be tuned has a record here, and reaches it through a SettingsPart:
///
///     struct Settings { FIELDS(Settings, engine::Record, duration) float duration = 0.3f; };
///     SettingsPart<Settings> settings{&Match3Settings::explosionSettings};   // settings->duration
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

        static constexpr BombRangeType bombRangeType = BombRangeType::Diamond;
        static constexpr SeekingRangeType seekingRangeType = SeekingRangeType::Normal;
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

    FIELDS(Match3Settings, engine::Record, selectedColorSettings, colorSettings, monsterColorSettings, chipChanges,
           chipDisplays, maxPotentialMatchesAtStart, boosterPlaceDelay, exitScrollSpeed, generalSettings)
    int selectedColorSettings = 0;
    std::vector<ChipColorSettings> colorSettings;
    std::vector<MonsterColorSettings> monsterColorSettings;
    std::vector<ChipChange> chipChanges;  // files may hold them; those of the scheme count
    std::vector<ChipDisplaySettings> chipDisplays;
    int maxPotentialMatchesAtStart = 8;
    float boosterPlaceDelay = 0.25f;
    float exitScrollSpeed = 0.5f;
    GeneralSettings generalSettings;

    // --- falling, light and idle motion ---
    SettingsRecord gravitySettings;     // GravitySettings
    SettingsRecord pipeSettings;        // PipeSettings
    SettingsRecord lightSlotSettings;   // LightSlotComponent
    SettingsRecord chipWobbleSettings;  // WobbleAnimation
    SettingsRecord chipJumpSettings, powerupJumpSettings, horizontalRocketJumpSettings, verticalRocketJumpSettings,
        bombJumpSettings, discoBallJumpSettings, seekingMissleJumpSettings;  // ChipJumpBehaviour
    // --- mechanics ---
    SettingsRecord basketBlockerSettings;                   // BasketBlocker
    SettingsRecord conveyorBeltSettings;                    // ConveyorBeltBoardComponent
    SettingsRecord burriedElementPieceSettings;             // BurriedElementPiece
    SettingsRecord magicHatSettings, magicHatSettingsBomb;  // MagicHat; both hats read the second
    SettingsRecord growingElementPotSettings;               // GrowingElementPot
    // --- the finger and its previews ---
    SettingsRecord playerInputSettings;            // PlayerInput
    SettingsRecord swipeAffectorSettings;          // SwipeAffector
    SettingsRecord seekingMissleAffectorSettings;  // SeekingMissleAffector
    SettingsRecord powerLineAffectorSettings;      // PowerLineAffector
    SettingsRecord powerCrossAffectorSettings;     // PowerCrossAffector
    SettingsRecord combineChipAffectorSettings;    // CombineChipAffectors
    SettingsRecord discoBallAffectorSettings;      // DiscoBallAffector
    SettingsRecord playerInputMoveFromLineSettings, explosionAffectorSettings,
        playerInputCrossAffectorSettings;  // files may hold them; no effect
    // --- swaps ---
    SettingsRecord swapChipsActionSettings;            // SwapChipsAction
    SettingsRecord swapToMatchActionSettings;          // SwapToMatchAction
    SettingsRecord showSwapNotPossibleActionSettings;  // ShowSwapNotPossibleAction
    SettingsRecord showPotentialMatchesSettings;       // ShowPotentialMatchAction
    // --- destruction ---
    SettingsRecord destroyActionSettings, destroyActionSettingsRocket;  // DestroyChipAction
    SettingsRecord destroyActionGrowSettings;                           // DestroyChipActionGrow
    SettingsRecord destroyBoxActionSettings;                            // DestroyBoxAction
    SettingsRecord destroyChipActionExplosionSettings;                  // DestroyChipActionExplosion
    SettingsRecord destroyFromGravityAction;                            // DestroyFromGravityAction
    SettingsRecord destroyIslandBlinkSettings, destroyAfterSettings;    // DestroyMatchingIslandBlinkAction
    // --- powerups ---
    SettingsRecord createPowerupActionSettings;     // CreatePowerupAction
    SettingsRecord placePowerupActionSettings;      // PlacePowerupAction
    SettingsRecord explosionSettings;               // ExplosionAction
    SettingsRecord crossExplosionSettings;          // CrossExplosionAction
    SettingsRecord flyRocketPieceSettings;          // FlyRocketPieceAction
    SettingsRecord flyCrossRocketActionSettings;    // FlyCrossRocketAction
    SettingsRecord discoBallDestroyActionSettings;  // DiscoBallDestroyAction
    SettingsRecord seekingMissileSettings;          // SeekingMissileAction
    SettingsRecord seekingMissileComboSettings;     // ComboSeekingMissileAction
    // --- flights ---
    SettingsRecord collectGoalSettings;                  // CollectGoalAction
    SettingsRecord collectBurriedEelementSettings;       // CollectBurriedElementAction
    SettingsRecord collectPointsActionSettings;          // CollectPointsAction
    SettingsRecord animateGrowingElementOnChipSettings;  // AnimateGrowingElementOnChip
    SettingsRecord animateCarryPieceSettings;            // AnimateCarryPiece
    // --- around the board ---
    SettingsRecord winScreenInAnimation;                                                // WinScreenBoardInAnimation
    SettingsRecord winScreenBoardOutAnimation;                                          // WinScreenBoardOutAnimation
    SettingsRecord winScreenSettings;                                                   // WinScreen
    SettingsRecord moneyPickupAnimationSettings;                                        // MoneyPickupAnimation
    SettingsRecord starConsumeSettings;                                                 // StarConsumeAnimation
    SettingsRecord multiLevelAnimationSettings;                                         // GameScreen
    SettingsRecord tutorialHandSettings, tutorialSwipeSettings, tutorialTouchSettings;  // TutorialHandController
    SettingsRecord dragButtonSettings;                                // DragButtonSettings, of the garage
    SettingsRecord confirmPurchasePanelConfirmPurchasePanelSettings;  // files may hold it; no effect

    const ChipColorSettings* GetColorSettings() const;
    const ChipChange* GetChipChange(ItemColor color) const;
    const MonsterColorSettings* GeMonsterColorSettings(ItemColor color) const;
    const ChipDisplaySettings* GetChipDisplaySettings(ChipType chipType, ItemColor color) const;

    /// The record that counts now; with the built-in values when there is no file. It changes with the experiment.
    static Match3Settings& instance();
    static Match3Settings& InThisFrame();  // asks the experiment only once in each: the rules read it all the time
    static std::string FilenameToLoad();
    static bool NeedsToLoadSingleton();
    static engine::Ref<Match3Settings> Load(std::string_view name);
};

/// A class's own settings, in the record that counts now.
template <class T> class SettingsPart {
public:
    constexpr SettingsPart(SettingsRecord Match3Settings::* record) : record_(record) {}
    T* operator->() const { return &**this; }
    T& operator*() const { return (Match3Settings::InThisFrame().*record_).template As<T>(); }

private:
    SettingsRecord Match3Settings::* record_;
};

}  // namespace QzMatch3
