#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

/// The rows of the configuration tables. The files hold the fields in the order of RowFields.h.
namespace cfg {

class ByteBuf;
struct Tables;

constexpr int32_t TypeIdOf(std::string_view name) {
    uint32_t hash = 0;
    for (const char c : name) hash = hash * 31 + uint32_t(c);
    return int32_t(hash);
}

/// What every row can do. No field refers to another table's rows, so none has anything to resolve.
#define ROW_OPERATIONS(Row)                           \
    static constexpr int32_t __ID__ = TypeIdOf(#Row); \
    static Row Deserialize##Row(ByteBuf& buffer);     \
    int32_t GetTypeId() const { return __ID__; }      \
    void ResolveRef(const Tables&) const {}           \
    std::string ToString() const;

enum class EQuality : int32_t { WHITE = 1, BLUE, PURPLE, RED };
enum class AccessFlag : int32_t { WRITE = 1, READ = 2, READ_WRITE = 3, TRUNCATE = 4, NEW = 8 };

struct GlobalDataItem {
    ROW_OPERATIONS(GlobalDataItem)
    int32_t X1 = 0, X2 = 0, X3 = 0;
    std::vector<int32_t> X4;
};

struct DemoItem {
    ROW_OPERATIONS(DemoItem)
    int32_t Id = 0;
    EQuality X1{};
    AccessFlag X2{}, X3{};
};

struct UIPanel {
    ROW_OPERATIONS(UIPanel)
    int32_t Id = 0;
    std::string PanelName;
    int32_t UIGroupId = 0;
};

/// A text, or a picture with text in it, in one language.
struct LanguageUnit {
    ROW_OPERATIONS(LanguageUnit)
    std::string Content;
    std::string FontPath;
    float FontSize = 0;
    std::string ImagePath;
};

struct LanguageData {
    ROW_OPERATIONS(LanguageData)
    std::string Key;
    std::map<std::string, LanguageUnit, std::less<>> UnitDic;  // by the name of the language
};

/// Quests come in groups; the id is the group times 1000 plus the place in it, from 1.
struct Quest {
    ROW_OPERATIONS(Quest)
    int32_t Id = 0;
    std::string TargetType;  // the kind of piece to collect
    std::string SubType;     // its colour, for plain pieces
    int32_t TotalProgress = 0;
    int32_t RewardId = 0;
    std::string IconPath;
    std::string Desc;
};

struct Reward {
    ROW_OPERATIONS(Reward)
    int32_t Id = 0;
    std::string RewardType;
    std::string PowerupType;
    std::string BoosterType;
    int32_t Amount = 0;
    int32_t Minutes = 0;    // of a reward that runs for a time; then there is no amount
    int32_t PackageId = 0;  // of a reward that stands for several others
    std::string IconPath;
};

struct PackageReward {
    ROW_OPERATIONS(PackageReward)
    int32_t Id = 0;
    std::vector<int32_t> RewardList;
};

/// What the computer players of the leaderboard score on a day of the week; Sunday is 0.
struct RankData {
    ROW_OPERATIONS(RankData)
    int32_t Id = 0;
    int32_t DayOfWeek = 0;
    int32_t Min = 0;
    int32_t Max = 0;
};

struct RankReward {
    ROW_OPERATIONS(RankReward)
    int32_t Id = 0;
    int32_t Rank = 0;
    int32_t RewardId = 0;
};

struct NameData {
    ROW_OPERATIONS(NameData)
    int32_t Id = 0;
    std::string Name;
};

/// What a free box may hold, with its chance in percent.
struct BoxData {
    ROW_OPERATIONS(BoxData)
    int32_t Id = 0;
    int32_t RewardId = 0;
    int32_t Rate = 0;
};

/// The coins of the first, second… free claim of a day.
struct CoinData {
    ROW_OPERATIONS(CoinData)
    int32_t Id = 0;
    int32_t Amount = 0;
};

struct BattlePassTier {
    ROW_OPERATIONS(BattlePassTier)
    int32_t Id = 0;
    int32_t KeyNumPerTier = 0;
    int32_t FreeRewardId = 0;
    int32_t PremiumRewardId = 0;
    std::string FreeIconPath;
    std::string PremiumIconPath;
};

/// What the shop sells. Everything but the reward only describes it on its card.
struct ShopItem {
    ROW_OPERATIONS(ShopItem)
    int32_t Id = 0;
    int32_t RewardId = 0;
    std::string GoogleId;
    std::string Tittle;
    std::string ButtonText;
    int32_t CoinNum = 0;
    int32_t ActivePropsCount = 0;
    int32_t OpeningPropsTime = 0;
    int32_t OpeningPropsCount = 0;
    int32_t EnergyTime = 0;
    std::string OffText;
};

struct WeeklyBonusItem {
    ROW_OPERATIONS(WeeklyBonusItem)
    int32_t Id = 0;
    int32_t RewardId = 0;
    std::string IconPath;
};

struct MonthBonusItem {
    ROW_OPERATIONS(MonthBonusItem)
    int32_t Id = 0;
    int32_t RewardId = 0;
    std::string IconPath;
};

struct IAPShopItem {
    ROW_OPERATIONS(IAPShopItem)
    int32_t Id = 0;
    int32_t RewardId = 0;
    std::string GoogleId;
    std::string Tittle;
    std::string ButtonText;
    int32_t CoinNum = 0;
    int32_t ActivePropsCount = 0;
    float OpeningPropsTime = 0;
    int32_t OpeningPropsCount = 0;
    float EnergyTime = 0;
    int32_t EnergyCount = 0;
    std::string OffText;
    std::string IconPath;
};

}  // namespace cfg
