#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Object.h"

class PartHinge;

/// What designers say of a sub-part.
struct CarSubPartInfo {
    /// How something opens; angles in degrees.
    struct RotateSettings {
        FIELDS(RotateSettings, engine::Record, enabled, axis, initialAngle, outAngle, forwardDirection)
        bool enabled = false;
        engine::Vec3 axis{0, 1, 0};
        float initialAngle = 0, outAngle = 0;
        engine::Vec3 forwardDirection{0, 0, 1};  // its button is seen from this side
    };
    FIELDS(CarSubPartInfo, engine::Record, displayName, offset, cameraName, showAtStart, directControl, removing,
           showChangeAnimAfterIn, overrideChangeAnimOffset, changeAnimOffset, showNutTutorialHand, toSayBefore,
           toSayBeforeWork, hideToSayWhenWorking, rotateSettings, hinge)

    std::string displayName;       // none: its object's name
    engine::Vec3 offset{0, 0, 0};  // from its seat to where it floats before; nuts go in along it too
    std::string cameraName;
    bool showAtStart = false;    // floats there before it is dragged
    bool directControl = false;  // follows the finger
    bool removing = false;       // an old piece, which is taken off
    bool showChangeAnimAfterIn = false;
    bool overrideChangeAnimOffset = false;
    engine::Vec3 changeAnimOffset{0, 1, 0};
    bool showNutTutorialHand = false;
    std::vector<std::string> toSayBefore;      // the first is said before it is fitted, or its nuts come off
    std::vector<std::string> toSayBeforeWork;  // before it is taken off
    bool hideToSayWhenWorking = false;
    RotateSettings rotateSettings;  // of one that turns by itself
    engine::Ref<PartHinge> hinge;   // moves it; the one below it when not set
};
