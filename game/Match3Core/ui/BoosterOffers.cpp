#include "game/Match3Core/ui/BoosterOffers.h"

#include <span>

#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/economy/PlayerInventory.h"

namespace Match3Core {

namespace {

std::span<const BoosterOffer> Offers() {
    using enum DropType;
    using B = BoosterType;
    using P = PowerupType;
    using U = UserData;
    // clang-format off
    static const BoosterOffer offers[] = {
        {AreaBomb, "BuyInGameDlg_Bomb", "GetRewardDlg_BombDetails", 0, 0, &U::bombNumber, B::BombBooster},
        {ColorBomb, "BuyInGameDlg_spotlight", "GetRewardDlg_CrownDetails", 1, 1, &U::rainBowBallNumber, B::DiscoBooster},
        {RandomRocket, "BuyInGameDlg_RandomRocket", "GetRewardDlg_RandomRocketDetails", 1, 9, &U::randomRocketNumber, B::VerticalRocketBooster},
        {DoubleBee, "BuyInGameDlg_DoubleBees", "GetRewardDlg_DoubleBeesDetails", 2, 2, &U::doubleBeesNumber},
        {Spoon, "BuyInGameDlg_Spoon", "GetRewardDlg_SpoonDetails", 3, 3, &U::malletNumber, {}, P::Hammer},
        {Hammer, "BuyInGameDlg_MagicMallet", "GetRewardDlg_MagicMalletDetails", 4, 4, &U::magicMalletNumber},
        {Glove, "BuyInGameDlg_Glove", "GetRewardDlg_GloveDetails", 5, 5, &U::gloveNumber},
        {Shuffle, "BuyInGameDlg_Shuffle", "GetRewardDlg_GloveDetails", 5, 6, &U::shuffleNumber, {}, P::Dice},
        {RowRocket, "BuyInGameDlg_RowRocket", "GetRewardDlg_RowRocketDetails", 5, 7, &U::rowRocketNumber, {}, P::Serrated},
        {ColRocket, "BuyInGameDlg_ColRocket", "GetRewardDlg_ColRocketDetails", 5, 8, &U::colRocketNumber, {}, P::Spring},
    };
    // clang-format on
    return offers;
}

/// The first one that has this in that member.
const BoosterOffer* FindBy(auto member, auto value) {
    const auto found = std::ranges::find(Offers(), value, member);
    return found == Offers().end() ? nullptr : &*found;
}

}  // namespace

const BoosterOffer* BoosterOffer::Find(DropType type) { return FindBy(&BoosterOffer::type, type); }
const BoosterOffer* BoosterOffer::Find(BoosterType type) { return FindBy(&BoosterOffer::booster, std::optional(type)); }
const BoosterOffer* BoosterOffer::Find(PowerupType type) { return FindBy(&BoosterOffer::powerup, std::optional(type)); }

int BoosterOffer::Price() const { return GeneralConfig::ItemBuyPrice[size_t(price)]; }

int BoosterOffer::Owned() const { return UserDataManager::Instance()->GetService().*count; }

void BoosterOffer::Give(int number) const {
    if (booster)
        PlayerInventory::instance()->Add(*booster, number);  // the record follows the inventory
    else if (powerup)
        PlayerInventory::instance()->Add(*powerup, number);
    else
        UserDataManager::Instance()->GetService().*count = std::max(0, Owned() + number);
}

engine::Ref<engine::Sprite> BoosterOffer::Picture() const {
    return engine::Assets::Get<engine::Sprite>(fmt::format("booster/{}", engine::NameOf(type)));
}

}  // namespace Match3Core
