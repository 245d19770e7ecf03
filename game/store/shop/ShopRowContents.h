#pragma once
#include "engine/ui/Label.h"
#include "game/persistence/tables/TableRows.h"

/// The part of a card that tells what a row holds: coins, the four things for use in a level ("zhudong"), the three
/// that start one ("kaiju"), and unlimited lives. Groups that the row has nothing for are hidden.
class ShopRowContents : public engine::Component {
    FIELDS(ShopRowContents, engine::Component, coinGroup, coinText, zhudongGroup, kaijuGroup, kaijuTimeGroup, kaijuTime,
           healthGroup, healthText, zhudong1Text, zhudong2Text, zhudong3Text, zhudong4Text, kaiju1Text, kaiju2Text,
           kaiju3Text)
    engine::Ref<engine::Object> coinGroup, zhudongGroup, kaijuGroup, kaijuTimeGroup, healthGroup;
    engine::Ref<engine::Label> coinText, kaijuTime, healthText;
    engine::Ref<engine::Label> zhudong1Text, zhudong2Text, zhudong3Text, zhudong4Text;
    engine::Ref<engine::Label> kaiju1Text, kaiju2Text, kaiju3Text;

    void Show(const cfg::ShopItem& row);
    void Show(const cfg::IAPShopItem& row);

private:
    void Show(int coins, int activeProps, int openingProps, int64_t openingTime, float energyHours);
};
