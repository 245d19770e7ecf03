#pragma once
#include <functional>
#include <stdexcept>
#include <string_view>

#include "game/persistence/tables/ByteBuf.h"
#include "game/persistence/tables/TableRows.h"

namespace cfg {

/// A table whose rows are found by their first field.
template <class Row> class MapTable {
public:
    using Key = std::conditional_t<std::is_same_v<Row, LanguageData>, std::string, int32_t>;
    using Map = std::map<Key, const Row*, std::less<>>;

    explicit MapTable(ByteBuf buffer);
    MapTable(const MapTable&) = delete;
    MapTable& operator=(const MapTable&) = delete;

    const std::vector<Row>& DataList() const { return list_; }  // in the order of the file

    /// Null for an unknown key.
    template <class K> const Row* GetOrDefault(const K& key) const {
        const auto found = map_.find(key);
        return found == map_.end() ? nullptr : found->second;
    }
    /// Throws for an unknown key.
    template <class K> const Row& Get(const K& key) const {
        if (const Row* row = GetOrDefault(key)) return *row;
        throw std::out_of_range("The table has no such key.");
    }
    template <class K> const Row& operator[](const K& key) const { return Get(key); }

    void ResolveRef(const Tables& tables) const {
        for (const Row& row : list_) row.ResolveRef(tables);
    }

    // --- the game itself calls none of these ---
    const Map& DataMap() const { return map_; }

private:
    std::vector<Row> list_;
    Map map_;
};

using TbDemo = MapTable<DemoItem>;
using TbUIPanel = MapTable<UIPanel>;
using TbLanguage = MapTable<LanguageData>;
using TbQuest = MapTable<Quest>;
using TbReward = MapTable<Reward>;
using TbPackageReward = MapTable<PackageReward>;
using TbRank = MapTable<RankData>;
using TbRankReward = MapTable<RankReward>;
using TbName = MapTable<NameData>;
using TbBox = MapTable<BoxData>;
using TbCoin = MapTable<CoinData>;
using TbBattlePass = MapTable<BattlePassTier>;
using TbShop = MapTable<ShopItem>;
using TbWeeklyBonus = MapTable<WeeklyBonusItem>;
using TbMonthBonus = MapTable<MonthBonusItem>;
using TbIAPShop = MapTable<IAPShopItem>;

/// The table that has exactly one row.
struct TbGlobalData : GlobalDataItem {
    explicit TbGlobalData(ByteBuf buffer);
};

/// All configuration tables, read at once. Nothing changes them afterwards, so what they hold may be kept by reference.
struct Tables {
    using Loader = std::function<ByteBuf(std::string_view file)>;

    explicit Tables(const Loader& load);

    cfg::TbGlobalData TbGlobalData;
    cfg::TbDemo TbDemo;
    cfg::TbUIPanel TbUIPanel;
    cfg::TbLanguage TbLanguage;
    cfg::TbQuest TbQuest;
    cfg::TbReward TbReward;
    cfg::TbPackageReward TbPackageReward;
    cfg::TbRank TbRank;
    cfg::TbRankReward TbRankReward;
    cfg::TbName TbName;
    cfg::TbBox TbBox;
    cfg::TbCoin TbCoin;
    cfg::TbBattlePass TbBattlePass;
    cfg::TbShop TbShop;
    cfg::TbWeeklyBonus TbWeeklyBonus;
    cfg::TbMonthBonus TbMonthBonus;
    cfg::TbIAPShop TbIAPShop;

private:
    void ResolveRef() const;
};

}  // namespace cfg
