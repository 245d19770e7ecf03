#include "game/persistence/tables/Tables.h"

#include "game/persistence/tables/RowFields.h"

namespace cfg {
namespace {

struct RowReader {
    ByteBuf& buffer;

    void operator()(const char*, int32_t& value) { value = buffer.ReadInt(); }
    void operator()(const char*, float& value) { value = buffer.ReadFloat(); }
    void operator()(const char*, std::string& value) { value = buffer.ReadString(); }
    template <class Enum>
        requires std::is_enum_v<Enum>
    void operator()(const char*, Enum& value) {
        value = static_cast<Enum>(buffer.ReadInt());
    }
    void operator()(const char*, std::vector<int32_t>& values) {
        values.resize(buffer.ReadCount());
        for (int32_t& value : values) value = buffer.ReadInt();
    }
    void operator()(const char*, std::map<std::string, LanguageUnit, std::less<>>& units) {
        for (size_t count = buffer.ReadCount(); count > 0; --count) {
            const auto [entry, isNew] = units.try_emplace(buffer.ReadString());
            if (!isNew) throw SerializationError("A text has the same language twice.");
            VisitFields(*this, entry->second);
        }
    }
};

template <class Row> Row Read(ByteBuf& buffer) {
    Row row;
    RowReader read{buffer};
    VisitFields(read, row);
    return row;
}

/// The text of a row, for developers.
struct RowPrinter {
    bool lowersNames;
    std::string text = "{ ";

    template <class T> void operator()(std::string name, const T& value) {
        if (lowersNames && !name.starts_with("UI")) name[0] = char(std::tolower(name[0]));
        text += name + ":" + Text(value) + ",";
    }
    template <class T> static std::string Text(const T& value) {
        if constexpr (std::is_enum_v<T>)
            return std::to_string(int32_t(value));
        else
            return fmt::format("{}", value);
    }
    static std::string Text(const std::vector<int32_t>& values) { return fmt::format("[{}]", fmt::join(values, ",")); }
    static std::string Text(const std::map<std::string, LanguageUnit, std::less<>>& units) {
        std::string all = "{";
        for (const auto& [language, unit] : units) all += language + ":" + unit.ToString() + ",";
        return all + "}";
    }
};

template <class Row> std::string Print(const Row& row) {
    RowPrinter print{std::is_same_v<Row, BattlePassTier> || std::is_same_v<Row, DemoItem> ||
                     std::is_same_v<Row, GlobalDataItem> || std::is_same_v<Row, UIPanel>};
    VisitFields(print, row);
    return print.text + "}";
}

template <class Row> const auto& KeyOf(const Row& row) {
    if constexpr (std::is_same_v<Row, LanguageData>) {
        return row.Key;
    } else {
        return row.Id;
    }
}

}  // namespace

#define DEFINE_ROW(Row)                                                      \
    Row Row::Deserialize##Row(ByteBuf& buffer) { return Read<Row>(buffer); } \
    std::string Row::ToString() const { return Print(*this); }

DEFINE_ROW(GlobalDataItem)
DEFINE_ROW(DemoItem)
DEFINE_ROW(UIPanel)
DEFINE_ROW(LanguageUnit)
DEFINE_ROW(LanguageData)
DEFINE_ROW(Quest)
DEFINE_ROW(Reward)
DEFINE_ROW(PackageReward)
DEFINE_ROW(RankData)
DEFINE_ROW(RankReward)
DEFINE_ROW(NameData)
DEFINE_ROW(BoxData)
DEFINE_ROW(CoinData)
DEFINE_ROW(BattlePassTier)
DEFINE_ROW(ShopItem)
DEFINE_ROW(WeeklyBonusItem)
DEFINE_ROW(MonthBonusItem)
DEFINE_ROW(IAPShopItem)

template <class Row> MapTable<Row>::MapTable(ByteBuf buffer) {
    for (int32_t count = buffer.ReadInt(); count > 0; --count) list_.push_back(Read<Row>(buffer));
    for (const Row& row : list_) {
        if (!map_.emplace(KeyOf(row), &row).second) {
            throw SerializationError(fmt::format("Two rows have the key {}.", KeyOf(row)));
        }
    }
}
// These are also read by themselves, outside this file.
template MapTable<CoinData>::MapTable(ByteBuf);
template MapTable<LanguageData>::MapTable(ByteBuf);
template MapTable<PackageReward>::MapTable(ByteBuf);

TbGlobalData::TbGlobalData(ByteBuf buffer) {
    if (buffer.ReadInt() != 1) throw SerializationError("table mode=one, but size != 1");
    static_cast<GlobalDataItem&>(*this) = DeserializeGlobalDataItem(buffer);
}

// The files are asked for in this order, each after the one before was read.
Tables::Tables(const Loader& load)
    : TbGlobalData(load("tbglobaldata")),
      TbDemo(load("tbdemo")),
      TbUIPanel(load("tbuipanel")),
      TbLanguage(load("tblanguage")),
      TbQuest(load("tbquest")),
      TbReward(load("tbreward")),
      TbPackageReward(load("tbpackagereward")),
      TbRank(load("tbrank")),
      TbRankReward(load("tbrankreward")),
      TbName(load("tbname")),
      TbBox(load("tbbox")),
      TbCoin(load("tbcoin")),
      TbBattlePass(load("tbbattlepass")),
      TbShop(load("tbshop")),
      TbWeeklyBonus(load("tbweeklybonus")),
      TbMonthBonus(load("tbmonthbonus")),
      TbIAPShop(load("tbiapshop")) {
    ResolveRef();
}

void Tables::ResolveRef() const {
    const auto resolve = [this](const auto&... tables) { (tables.ResolveRef(*this), ...); };
    resolve(TbGlobalData, TbDemo, TbUIPanel, TbLanguage, TbQuest, TbReward, TbPackageReward, TbRank, TbRankReward,
            TbName, TbBox, TbCoin, TbBattlePass, TbShop, TbWeeklyBonus, TbMonthBonus, TbIAPShop);
}

}  // namespace cfg
