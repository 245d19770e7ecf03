#pragma once
#include "engine/ui/Label.h"

/// Asks the player to confirm a purchase, on devices that have no store to do so.
class PurchaseScreen : public engine::Component {
    FIELDS(PurchaseScreen, engine::Component, parent, product, Pay, Refuse)
    engine::Ref<engine::Object> parent;
    engine::Ref<engine::Label> product;  // its name and price

    void Awake() override;
    void Update() override;
    void Pay();
    void Refuse();
};
