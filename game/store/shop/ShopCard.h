#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

struct ShopPanelRreshEventArgs;

/// A card on the shelves of a shop. It shows how things stand whenever it appears, and after every purchase.
class ShopCard : public engine::Component {
    FIELDS(ShopCard, engine::Component)
public:
    /// Whether the player can use it at all; whoever places the cards leaves the others out.
    virtual bool NeedShowItemView() const { return true; }
    virtual void Refresh() = 0;

    void OnEnable() override;
    void OnDisable() override;

    /// Shows those cards below an object that are of use, one popping in after the other.
    static void LayOut(const engine::Ref<engine::Object>& shelf);

private:
    void OnShopChanged(ShopPanelRreshEventArgs&);
};
