#pragma once
#include "game/garage/model/CarModelInfo.h"

class PartHinge;

/// A place on the car where the look of a group is chosen, with the hinges that open and close for it.
class CarModelCustomization : public engine::Component {
    FIELDS(CarModelCustomization, engine::Component, alwaysShow, variantGroup, sprite, handles, alwaysShowHandle,
           openHingesWhileChoosing, closeHingesWhenChoosing, closeHingesWhileChoosing)
public:
    bool alwaysShow = false;                           // its button is there before any part offers it
    CarModelInfo::VariantGroup variantGroup;           // none: what the VariantGroupSetup beside it installs
    engine::Ref<engine::Sprite> sprite;                // of its button
    std::vector<engine::Ref<engine::Object>> handles;  // where the button sits: the first; here when none is given
    bool alwaysShowHandle = false;                     // seen from behind too
    std::vector<engine::Ref<PartHinge>> openHingesWhileChoosing, closeHingesWhenChoosing;  // when choosing begins
    std::vector<engine::Ref<PartHinge>> closeHingesWhileChoosing;                          // when it ends

    const engine::Object& handle() const { return handles.empty() ? GetObject() : *handles[0]; }
    void OnVariationPanelOpen();
    void OnVariationPanelClose();
};
