#include "game/Match3Core/ui/BoosterOffers.h"

#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/economy/PlayerInventory.h"

namespace Match3Core {

const BoosterOffer* BoosterOffer::Find(DropType type) {
    static const BoosterOffer offers[] = {
        {DropType::AreaBomb, "BuyInGameDlg_Bomb", "GetRewardDlg_BombDetails", 0, BoosterType::BombBooster, {}, nullptr},
        {DropType::ColorBomb,
         "BuyInGameDlg_spotlight",
         "GetRewardDlg_CrownDetails",
         1,
         BoosterType::DiscoBooster,
         {},
         nullptr},
        {DropType::RandomRocket,
         "BuyInGameDlg_RandomRocket",
         "GetRewardDlg_RandomRocketDetails",
         1,
         BoosterType::VerticalRocketBooster,
         {},
         nullptr},
        {DropType::DoubleBee,
         "BuyInGameDlg_DoubleBees",
         "GetRewardDlg_DoubleBeesDetails",
         2,
         {},
         {},
         &UserData::doubleBeesNumber},
        {DropType::Spoon, "BuyInGameDlg_Spoon", "GetRewardDlg_SpoonDetails", 3, {}, PowerupType::Hammer, nullptr},
        {DropType::Hammer,
         "BuyInGameDlg_MagicMallet",
         "GetRewardDlg_MagicMalletDetails",
         4,
         {},
         {},
         &UserData::magicMalletNumber},
        {DropType::Glove, "BuyInGameDlg_Glove", "GetRewardDlg_GloveDetails", 5, {}, {}, &UserData::gloveNumber},
        {DropType::Shuffle, "BuyInGameDlg_Shuffle", "GetRewardDlg_ShuffleDetails", 5, {}, PowerupType::Dice, nullptr},
        {DropType::RowRocket,
         "BuyInGameDlg_RowRocket",
         "GetRewardDlg_RowRocketDetails",
         5,
         {},
         PowerupType::Serrated,
         nullptr},
        {DropType::ColRocket,
         "BuyInGameDlg_ColRocket",
         "GetRewardDlg_ColRocketDetails",
         5,
         {},
         PowerupType::Spring,
         nullptr},
    };
    for (const BoosterOffer& offer : offers)
        if (offer.type == type) return &offer;
    return nullptr;
}

void BoosterOffer::Give(int number) const {
    PlayerInventory& owned = *PlayerInventory::instance();
    if (booster) owned.Add(*booster, number);
    if (powerup) owned.Add(*powerup, number);
    if (count) UserDataManager::Instance()->GetService().*count += number;
}

}  // namespace Match3Core
