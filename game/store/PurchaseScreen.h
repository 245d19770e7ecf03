#pragma once
#include "engine/ui/Label.h"

/// Asks the player to confirm a purchase, on devices that have no store to do so.
class PurchaseScreen : public engine::Component {
    FIELDS(PurchaseScreen, engine::Component, parent, product, price, Pay, Refuse, AskPlayer)
    engine::Ref<engine::Object> parent;
    engine::Ref<engine::Label> product, price;

    void Awake() override;
    void Update() override;
    void Pay();
    void Refuse();
    /// Without a window the store decides by itself, until a script wants to.
    void AskPlayer();
};
