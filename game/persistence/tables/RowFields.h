/*
 * Lists the fields of each table row once, as a VisitFields overload that hands a visitor the name
 * and a reference to each field in turn. Reader and writer share these lists, so moving, adding or
 * dropping a line changes the file format, and existing tables must be built again.
 */
#pragma once
// The order in which the table files hold the fields of their rows, for the game that reads them and the build that
// writes them.
#include <concepts>

#include "game/persistence/tables/TableRows.h"

namespace cfg {

// R may be const or not, so one list serves a visitor that fills a row and one that only reads it.
// The constraint keeps each overload to its own class.
#define ROW(Class)                                           \
    template <class Visitor, class R>                        \
        requires std::same_as<std::remove_const_t<R>, Class> \
    void VisitFields(Visitor& visit, R& row)
// The visitor also gets the member's name as text, so renaming a member changes what it sees.
#define FIELD(name) visit(#name, row.name)

ROW(GlobalDataItem) {
    FIELD(X1);
    FIELD(X2);
    FIELD(X3);
    FIELD(X4);
}
// X1 to X3 are enums, so a visitor must accept these besides numbers and text.
ROW(DemoItem) {
    FIELD(Id);
    FIELD(X1);
    FIELD(X2);
    FIELD(X3);
}
ROW(UIPanel) {
    FIELD(Id);
    FIELD(PanelName);
    FIELD(UIGroupId);
}
ROW(LanguageUnit) {
    FIELD(Content);
    FIELD(FontPath);
    FIELD(FontSize);
    FIELD(ImagePath);
}
// UnitDic maps text to LanguageUnit rows, so a visitor has to go into the map and visit those rows
// in their own order.
ROW(LanguageData) {
    FIELD(Key);
    FIELD(UnitDic);
}
ROW(Quest) {
    FIELD(Id);
    FIELD(TargetType);
    FIELD(SubType);
    FIELD(TotalProgress);
    FIELD(RewardId);
    FIELD(IconPath);
    FIELD(Desc);
}
ROW(Reward) {
    FIELD(Id);
    FIELD(RewardType);
    FIELD(PowerupType);
    FIELD(BoosterType);
    FIELD(Amount);
    FIELD(Minutes);
    FIELD(PackageId);
    FIELD(IconPath);
}
ROW(PackageReward) {
    FIELD(Id);
    FIELD(RewardList);
}
ROW(RankData) {
    FIELD(Id);
    FIELD(DayOfWeek);
    FIELD(Min);
    FIELD(Max);
}
ROW(RankReward) {
    FIELD(Id);
    FIELD(Rank);
    FIELD(RewardId);
}
ROW(NameData) {
    FIELD(Id);
    FIELD(Name);
}
ROW(BoxData) {
    FIELD(Id);
    FIELD(RewardId);
    FIELD(Rate);
}
ROW(CoinData) {
    FIELD(Id);
    FIELD(Amount);
}
ROW(BattlePassTier) {
    FIELD(Id);
    FIELD(KeyNumPerTier);
    FIELD(FreeRewardId);
    FIELD(PremiumRewardId);
    FIELD(FreeIconPath);
    FIELD(PremiumIconPath);
}
ROW(ShopItem) {
    FIELD(Id);
    FIELD(RewardId);
    FIELD(GoogleId);
    FIELD(Tittle);
    FIELD(ButtonText);
    FIELD(CoinNum);
    FIELD(ActivePropsCount);
    FIELD(OpeningPropsTime);
    FIELD(OpeningPropsCount);
    FIELD(EnergyTime);
    FIELD(OffText);
}
ROW(WeeklyBonusItem) {
    FIELD(Id);
    FIELD(RewardId);
    FIELD(IconPath);
}
ROW(MonthBonusItem) {
    FIELD(Id);
    FIELD(RewardId);
    FIELD(IconPath);
}
// Not interchangeable with ShopItem: OpeningPropsTime and EnergyTime are floats here, and
// EnergyCount and IconPath are added.
ROW(IAPShopItem) {
    FIELD(Id);
    FIELD(RewardId);
    FIELD(GoogleId);
    FIELD(Tittle);
    FIELD(ButtonText);
    FIELD(CoinNum);
    FIELD(ActivePropsCount);
    FIELD(OpeningPropsTime);
    FIELD(OpeningPropsCount);
    FIELD(EnergyTime);
    FIELD(EnergyCount);
    FIELD(OffText);
    FIELD(IconPath);
}

#undef ROW
#undef FIELD

}  // namespace cfg
