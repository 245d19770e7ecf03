#include "game/store/shop/ShopRowContents.h"

#include "game/shared/format/DateUtility.h"
#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(ShopRowContents)

namespace {

void WriteOnTiles(const Object& group, const std::string& text, float angle = 0) {
    for (const Ref<Label>& label : group.GetAllInChildren<Label>(true)) {
        label->text = text;
        label->GetObject().SetLocalAngles({0, 0, angle});
    }
}

}  // namespace

void ShopRowContents::Show(const cfg::ShopItem& row) {
    Show(row.CoinNum, row.ActivePropsCount, row.OpeningPropsCount, row.OpeningPropsTime * Clock::minute,
         float(row.EnergyTime));
}

void ShopRowContents::Show(const cfg::IAPShopItem& row) {
    const int64_t openingTime = std::lround(row.OpeningPropsTime * 60) * Clock::minute;  // this table counts hours
    Show(row.CoinNum, row.ActivePropsCount, row.OpeningPropsCount, openingTime, row.EnergyTime);
}

void ShopRowContents::Show(int coins, int activeProps, int openingProps, int64_t openingTime, float energyHours) {
    QzUtil::SetActive(coinGroup, coins > 0);
    QzUtil::ChangeText(coinText, coins);

    QzUtil::SetActive(zhudongGroup, activeProps > 0);
    WriteOnTiles(*zhudongGroup, fmt::format("x{0}", activeProps));

    const bool isTimed = openingProps < 1 && openingTime > 0;
    QzUtil::SetActive(kaijuGroup, openingProps > 0 || isTimed);
    QzUtil::SetActive(kaijuTimeGroup, isTimed);
    QzUtil::ChangeText(kaijuTime, DateUtility::GetLeftTimeString2(openingTime));
    if (isTimed)
        WriteOnTiles(*kaijuGroup, "8", 90);  // lying, it says "without end"
    else
        WriteOnTiles(*kaijuGroup, fmt::format("x{0}", openingProps));

    QzUtil::SetActive(healthGroup, energyHours > 0);
    QzUtil::ChangeText(healthText, fmt::format("{0}H", energyHours));
}
