/*
 * Fills a shop card from a row of either of two tables. The public overloads bring the units of
 * their table to a common form, with the opening time in clock units and the energy in hours, and
 * the private one sets the groups and texts.
 */
#include "game/store/shop/ShopRowContents.h"

#include "game/shared/format/DateUtility.h"
#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(ShopRowContents)

void ShopRowContents::Show(const cfg::ShopItem& row) {
    Show(row.CoinNum, row.ActivePropsCount, row.OpeningPropsCount, row.OpeningPropsTime * Clock::minute,
         float(row.EnergyTime));
}

void ShopRowContents::Show(const cfg::IAPShopItem& row) {
    // Rounds to whole minutes before scaling, so 0.5 hours becomes 30 minutes.
    const int64_t openingTime = std::lround(row.OpeningPropsTime * 60) * Clock::minute;  // this table counts hours
    Show(row.CoinNum, row.ActivePropsCount, row.OpeningPropsCount, openingTime, row.EnergyTime);
}

void ShopRowContents::Show(int coins, int activeProps, int openingProps, int64_t openingTime, float energyHours) {
    QzUtil::SetActive(coinGroup, coins > 0);
    QzUtil::ChangeText(coinText, coins);

    QzUtil::SetActive(zhudongGroup, activeProps > 0);
    for (const auto& label : {zhudong1Text, zhudong2Text, zhudong3Text, zhudong4Text})
        label->text = fmt::format("x{0}", activeProps);

    // A count wins over a time: 3 pieces with 30 minutes show "x3", and only a count below 1 with
    // a time left shows the clock.
    const bool isTimed = openingProps < 1 && openingTime > 0;
    QzUtil::SetActive(kaijuGroup, openingProps > 0 || isTimed);
    QzUtil::SetActive(kaijuTimeGroup, isTimed);
    QzUtil::ChangeText(kaijuTime, DateUtility::GetLeftTimeString2(openingTime));
    // Text and angle are set in both cases, so a card that showed a timed row stands upright again
    // for a counted one.
    for (const auto& label : {kaiju1Text, kaiju2Text, kaiju3Text}) {
        label->text = isTimed ? "8" : fmt::format("x{0}", openingProps);
        label->GetObject().SetLocalAngles({0, 0, isTimed ? 90 : 0});  // lying, the 8 says "without end"
    }

    QzUtil::SetActive(healthGroup, energyHours > 0);
    QzUtil::ChangeText(healthText, fmt::format("{0}H", energyHours));
}
