#pragma once
#include "engine/core/Fields.h"
#include "engine/render/Sprite.h"

class CarModel;
class PartHinge;

/// A place on the car where the look of a group is chosen, with the hinges that open and close for it.
class CarModelCustomization : public engine::Component {
    FIELDS(CarModelCustomization, engine::Component, groupName, sprite, handles, alwaysShowHandle,
           openHingesWhileChoosing, closeHingesWhenChoosing, closeHingesWhileChoosing)
public:
    std::string groupName;
    engine::Ref<engine::Sprite> sprite;                // of its button
    std::vector<engine::Ref<engine::Object>> handles;  // where the button sits: the first; here when none is given
    bool alwaysShowHandle = false;
    std::vector<engine::Ref<PartHinge>> openHingesWhileChoosing, closeHingesWhenChoosing;  // when choosing begins
    std::vector<engine::Ref<PartHinge>> closeHingesWhileChoosing;                          // when it ends

    void OnVariationPanelOpen();
    void OnVariationPanelClose();

    void Awake() override {
        if (handles.empty()) handles.push_back(&GetObject());
    }
};
