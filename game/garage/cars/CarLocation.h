#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

/// The hall in which the cars stand. Its lights go out while a level or another scene covers the garage.
class CarLocation : public engine::Component {
    FIELDS(CarLocation, engine::Component, hideList)
    std::vector<engine::Ref<engine::Object>> hideList;

    static engine::Ref<CarLocation>& Instance();

    void HideLight() { Switch(false); }
    void ShowLight() { Switch(true); }

    void Awake() override;

private:
    void Switch(bool on) const;
};
