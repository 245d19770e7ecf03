#include "game/match3_classic/model/Match3Settings.h"

#include "game/persistence/config/Optimize.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

namespace {
template <class List, class Is> auto* FirstOf(const List& list, Is is) {
    const auto found = std::find_if(list.begin(), list.end(), is);
    return found == list.end() ? nullptr : &*found;
}

struct Loaded {
    std::string name;
    engine::Ref<Match3Settings> record;
    int generation = 0;
};
engine::PerRun<Loaded> loaded;
}  // namespace

std::string Match3Settings::FilenameToLoad() {
    const std::string name = QzTest::settingsDBName();
    return QzUtil::HasText(name) ? name : "QzMatch3.Match3Settings";
}

Match3Settings& Match3Settings::instance() {
    std::string name = FilenameToLoad();
    if (!loaded->record || loaded->name != name) {
        engine::Log::Info("Loading singleton from {}", name);
        loaded->record = engine::Assets::Get<Match3Settings>(name);
        if (!loaded->record) loaded->record = engine::Make<Match3Settings>();
        loaded->name = std::move(name);
        ++loaded->generation;
    }
    return *loaded->record;
}

engine::Ref<Match3Settings> Match3Settings::Load(std::string_view name) {
    const auto file = engine::Assets::ReadFile("config/" + std::string(name) + ".json");
    if (!file) return {};
    std::string error;
    engine::Ref<Match3Settings> settings = engine::Make<Match3Settings>();
    settings->all_ = engine::Data::Parse(*file, &error);
    if (!error.empty()) engine::Log::Error("{}: {}", name, error);
    engine::Reading reading{.where = std::string(name)};
    Fields().Read(settings.Get(), settings->all_, reading);
    return settings;
}

const engine::Data& Match3Settings::Part(const char* name) { return loaded->record->all_[name]; }
int Match3Settings::Generation() {
    if (!loaded->record) instance();
    return loaded->generation;
}

const Match3Settings::ChipColorSettings* Match3Settings::GetColorSettings() const {
    return selectedColorSettings >= 0 && selectedColorSettings < int(colorSettings.size())
               ? &colorSettings[size_t(selectedColorSettings)]
               : nullptr;
}
const Match3Settings::ChipChange* Match3Settings::ChipColorSettings::GetChipChange(ItemColor color) const {
    return FirstOf(chipChanges, [&](const ChipChange& change) { return change.itemColor == color; });
}
const Match3Settings::ChipChange* Match3Settings::GetChipChange(ItemColor color) const {
    const ChipColorSettings* scheme = GetColorSettings();
    return scheme ? scheme->GetChipChange(color) : nullptr;
}
const Match3Settings::MonsterColorSettings* Match3Settings::GeMonsterColorSettings(ItemColor color) const {
    return FirstOf(monsterColorSettings,
                   [&](const MonsterColorSettings& monster) { return monster.itemColor == color; });
}
const ChipDisplaySettings* Match3Settings::GetChipDisplaySettings(ChipType chipType, ItemColor color) const {
    const bool hasColor = chipType == ChipType::Chip || chipType == ChipType::MonsterChip;
    return FirstOf(chipDisplays, [&](const ChipDisplaySettings& row) {
        return row.chipType == chipType && (!hasColor || row.itemColor == color);
    });
}

}  // namespace QzMatch3
