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

template <class Row> const auto& KeyOf(const Row& row) {
    if constexpr (std::is_same_v<Row, LanguageData>) {
        return row.Key;
    } else {
        return row.Id;
    }
}

}  // namespace

template <class Row> MapTable<Row>::MapTable(ByteBuf buffer) {
    RowReader read{buffer};
    for (int32_t count = buffer.ReadInt(); count > 0; --count) VisitFields(read, list_.emplace_back());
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
    RowReader read{buffer};
    VisitFields(read, static_cast<GlobalDataItem&>(*this));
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
      TbIAPShop(load("tbiapshop")) {}

}  // namespace cfg
