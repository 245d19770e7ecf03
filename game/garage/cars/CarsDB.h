#pragma once
#include "engine/core/Ease.h"
#include "engine/core/Fields.h"
#include "engine/core/Routine.h"
#include "engine/core/World.h"
#include "engine/render/Sprite.h"
#include "game/garage/cars/CharacterName.h"
#include "game/garage/cars/RoomsBackend.h"

class CarScene;
class CarsDB;

ENUM(CarGrade, int, A, S, SSS)

/// The price list of a car's parts, in stars.
struct CarPartModelConfig {
    struct CarPartModel {
        FIELDS(CarPartModel, engine::Record, partId, partName, partPrice)
        int partId = 0;
        std::string partName;  // for who edits the list
        int partPrice = 0;
    };
    FIELDS(CarPartModelConfig, engine::Record, parts)
    std::vector<CarPartModel> parts;
};

/// Ratings from 0 to 100.
struct CarEvaluation {
    FIELDS(CarEvaluation, engine::Record, acceleration, topSpeed, weight, appearance, stability, swerve)
    float acceleration = 0, topSpeed = 0, weight = 0, appearance = 0, stability = 0, swerve = 0;
};

// How all cars move; times in seconds.

struct CarExplosionSettings {
    FIELDS(CarExplosionSettings, engine::Record, minValueWhenSwitch, distanceFromCenter, durationToReturn,
           unexplodeTimeCurve, sliderCurve)
    float minValueWhenSwitch = 0.1f;  // the part of a stage after which the slider springs on
    float distanceFromCenter = 3;
    float durationToReturn = 0.5f;
    engine::Curve unexplodeTimeCurve, sliderCurve;
};

struct SubpartInSettings {
    FIELDS(SubpartInSettings, engine::Record, inDuration, fromScale, toScale, scaleCurve, moveDuration, moveCurve,
           openDuration)
    float inDuration = 1, fromScale = 0, toScale = 1;
    engine::Curve scaleCurve;
    float moveDuration = 0;
    engine::Curve moveCurve;
    float openDuration = 1;
};

struct SubpartBlinkSettings {
    FIELDS(SubpartBlinkSettings, engine::Record, inDuration, fromScale, toScale, scaleCurve, moveDuration,
           fromScaleChange, changeOffset, moveCurve)
    float inDuration = 1, fromScale = 0, toScale = 1;
    engine::Curve scaleCurve;
    float moveDuration = 0;
    float fromScaleChange = 0.99f, changeOffset = 0.1f;
    engine::Curve moveCurve;
};

/// The cars that the player restores, in their order, and the scene of the one on show.
class CarsDB : public AssetSingleton<CarsDB> {
public:
    /// A car stays at its place in memory: callers keep and compare pointers.
    struct Car {
        FIELDS(Car, engine::Record, name, sceneName, displayName, description, carGrade, cardSprite, character,
               smallCharacterSprite, dialogCharacterSprite, carParts, carEvaluation)

        std::string name;       // of its room in the progress store, and of the car model in its scene
        std::string sceneName;  // data/scenes/<sceneName>.layout
        std::string displayName, description;
        CarGrade carGrade = CarGrade::A;
        engine::Ref<engine::Sprite> cardSprite, smallCharacterSprite, dialogCharacterSprite;
        CharacterName character = CharacterName::Mechanic;
        CarPartModelConfig carParts;
        CarEvaluation carEvaluation;

        // --- while its scene is there ---
        engine::Ref<engine::Scene> scene;
        engine::Ref<CarScene> sceneBehaviour;  // none as well when loading failed
        bool isSceneLoaded() const { return bool(sceneBehaviour); }

        /// A part that the list lacks is free.
        int GetRealPrice(int partId) const;
        RoomsBackend::RoomAccessor roomAccessor() const { return RoomsBackend::instance()->GetRoom(name); }
        bool isPassed() const { return roomAccessor().isPassed(); }
        /// The first car is, and every one whose predecessor is finished.
        bool isOpen() const;
        bool isLocked() const { return !isOpen(); }
    };
    FIELDS(CarsDB, engine::Record, carsList, explosionSettings, subpartInSettings, subpartBlinkSettings)
    std::vector<Car> carsList;
    CarExplosionSettings explosionSettings;
    SubpartInSettings subpartInSettings;
    SubpartBlinkSettings subpartBlinkSettings;

    /// The car being restored.
    Car* Active();
    int IndexOf(const Car* car) const;  // -1 for one that is not in the list
    /// None after the last one; the first for one that is not in the list.
    Car* NextCar(const Car* car);
    /// The first one that is not finished.
    Car* FixingCar();
    Car* GetRandomCar();
    /// Whether the car of that name is finished.
    bool UnlockedCar(std::string_view carName) const;

    /// Once per player: finished cars stand at the beginning of the list, and all others begin anew.
    void CarSequenceCheck();
    void ClearFixProgress(int carIndex);

    /// Loads the scene of a car in place of the one that is there; `car->scene->progress` tells how far it is.
    engine::Routine Load(Car* car);
    void UnloadScenes();
};
