// No layout has one: who shows something to a few players asks ABTestConfig.
#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

/// Shows or hides objects for the players of an experiment.
class TestObjectActivator : public engine::Component {
    FIELDS(TestObjectActivator, engine::Component, propertyName, defaultValue, objectsToEnable)

    std::string propertyName;
    bool defaultValue = false;
    std::vector<engine::Ref<engine::Object>> objectsToEnable;

    void OnEnable() override;
};
