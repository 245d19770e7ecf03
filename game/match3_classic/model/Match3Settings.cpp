/*
 * Loads the board's tuning from a JSON file and keeps the record that counts now. Load reads the
 * plain members at once but stores the listed records raw, since only the class that uses one
 * knows its type; SettingsRecord::As reads it on first use. SettingsPart reaches the record
 * through InThisFrame, which leaves it to instance to load another file when the name changes. The
 * lookups at the end return null when nothing fits.
 */
#include "game/match3_classic/model/Match3Settings.h"

#include "engine/core/Time.h"
#include "game/persistence/config/Optimize.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

namespace {
// The first match wins if there are duplicates. The pointer leads into the list itself, so it is
// good only while the record that owns the list lives unchanged.
template <class List, class Is> auto* FirstOf(const List& list, Is is) {
    const auto found = std::find_if(list.begin(), list.end(), is);
    return found == list.end() ? nullptr : &*found;
}

constexpr const char* usualFile = "QzMatch3.Match3Settings";

struct Current {
    // The name that was asked for, even if another file had to stand in.
    std::string loadedSingletonName;
    engine::Ref<Match3Settings> record;
    int64_t frame = 0;  // in which the experiment was asked last
};
engine::PerRun<Current> loaded;

// Takes the key in the file from the member's own name, so renaming a member, or correcting its
// spelling, makes existing files miss it.
#define RECORD(Class, name) {#name, &Class::name},
// A new SettingsRecord has to be listed here as well, or Load treats its key as a plain member.
// Each RECORD ends in a comma, so the two lists join without one between them.
constexpr std::pair<std::string_view, SettingsRecord Match3Settings::*> records[] = {
    ENGINE_EACH(RECORD, Match3Settings, gravitySettings, pipeSettings, lightSlotSettings, chipWobbleSettings,
                chipJumpSettings, powerupJumpSettings, horizontalRocketJumpSettings, verticalRocketJumpSettings,
                bombJumpSettings, discoBallJumpSettings, seekingMissleJumpSettings, basketBlockerSettings,
                conveyorBeltSettings, burriedElementPieceSettings, magicHatSettings, magicHatSettingsBomb,
                growingElementPotSettings, playerInputSettings, swipeAffectorSettings, seekingMissleAffectorSettings,
                powerLineAffectorSettings, powerCrossAffectorSettings, combineChipAffectorSettings,
                discoBallAffectorSettings, playerInputMoveFromLineSettings, explosionAffectorSettings,
                playerInputCrossAffectorSettings, swapChipsActionSettings, swapToMatchActionSettings,
                showSwapNotPossibleActionSettings, showPotentialMatchesSettings, destroyActionSettings,
                destroyActionSettingsRocket, destroyActionGrowSettings)
        ENGINE_EACH(RECORD, Match3Settings, destroyBoxActionSettings, destroyChipActionExplosionSettings,
                    destroyFromGravityAction, destroyIslandBlinkSettings, destroyAfterSettings,
                    createPowerupActionSettings, placePowerupActionSettings, explosionSettings, crossExplosionSettings,
                    flyRocketPieceSettings, flyCrossRocketActionSettings, discoBallDestroyActionSettings,
                    seekingMissileSettings, seekingMissileComboSettings, collectGoalSettings,
                    collectBurriedEelementSettings, collectPointsActionSettings, animateGrowingElementOnChipSettings,
                    animateCarryPieceSettings, winScreenInAnimation, winScreenBoardOutAnimation, winScreenSettings,
                    tutorialHandSettings, tutorialSwipeSettings, tutorialTouchSettings, dragButtonSettings,
                    confirmPurchasePanelConfirmPurchasePanelSettings, moneyPickupAnimationSettings, starConsumeSettings,
                    multiLevelAnimationSettings)};
#undef RECORD
}  // namespace

std::string Match3Settings::FilenameToLoad() {
    const std::string name = QzTest::settingsDBName();
    return QzUtil::HasText(name) ? name : usualFile;
}

bool Match3Settings::NeedsToLoadSingleton() {
    // True on the first call, as there is no record yet, and later whenever the experiment names
    // another file.
    return !loaded->record || loaded->loadedSingletonName != FilenameToLoad();
}

Match3Settings& Match3Settings::instance() {
    if (NeedsToLoadSingleton()) {
        // Stored before loading and kept even if that file gives nothing; otherwise each call
        // would try the missing file again.
        const std::string& name = loaded->loadedSingletonName = FilenameToLoad();
        engine::Log::Info("Loading singleton from {}", name);
        loaded->record = engine::Assets::Get<Match3Settings>(name);
        // Without any tuning nothing would fall.
        if (!loaded->record) loaded->record = engine::Assets::Get<Match3Settings>(usualFile);
        // With no file at all the built-in values serve, so the dereference below has a record.
        if (!loaded->record) loaded->record = engine::Make<Match3Settings>();
    }
    return *loaded->record;
}
// In frame 120 the first call compares the names and later ones return at once; frame 121 asks
// again. A name that changes in mid-frame therefore shows here only in the next frame, unless
// instance is called directly in between.
Match3Settings& Match3Settings::InThisFrame() {
    Current& now = *loaded;
    const int64_t frame = engine::Time::Frame();
    if (now.record && now.frame == frame) return *now.record;
    now.frame = frame;
    return instance();
}

engine::Ref<Match3Settings> Match3Settings::Load(std::string_view name) {
    const auto file = engine::Assets::ReadFile("config/" + std::string(name) + ".json");
    // An empty result tells a missing file from one that merely holds no values.
    if (!file) return {};
    std::string error;
    const engine::Data all = engine::Data::Parse(*file, &error);
    // Reported only: loading goes on with whatever the parser returned.
    if (!error.empty()) engine::Log::Error("{}: {}", name, error);
    engine::Ref<Match3Settings> settings = engine::Make<Match3Settings>();
    // Collects the members that aren't listed, so that the strict reading below never meets the
    // raw records.
    engine::Data plain = engine::Data::EmptyMap();
    for (const auto& [member, data] : all.AsMap()) {
        const auto* listed = std::ranges::find_if(records, [&](const auto& one) { return one.first == member; });
        if (listed == std::end(records)) {
            plain.Set(member, data);
            continue;
        }
        // The unary * binds before .*, so this picks the listed member out of the record that
        // settings refers to.
        SettingsRecord& record = *settings.*listed->second;
        // Only stored, so a wrong field inside a record is reported when its class first uses it,
        // not at loading. The text in where then names both file and member.
        record.data = data;
        record.where = fmt::format("{}, {}", name, member);
    }
    // Strictly, so that a record which is misspelt there, or not listed here, is reported.
    engine::Reading reading{.where = std::string(name), .strict = true};
    Fields().Read(settings.Get(), plain, reading);
    return settings;
}

const Match3Settings::ChipColorSettings* Match3Settings::GetColorSettings() const {
    // Any index outside the list means no scheme: with three schemes 0 to 2 are valid, and -1 or 3
    // gives null.
    return selectedColorSettings >= 0 && selectedColorSettings < int(colorSettings.size())
               ? &colorSettings[size_t(selectedColorSettings)]
               : nullptr;
}
const Match3Settings::ChipChange* Match3Settings::ChipColorSettings::GetChipChange(ItemColor color) const {
    return FirstOf(chipChanges, [&](const ChipChange& change) { return change.itemColor == color; });
}
const Match3Settings::ChipChange* Match3Settings::GetChipChange(ItemColor color) const {
    const ChipColorSettings* scheme = GetColorSettings();
    // Null has two meanings here: no scheme is selected, or the scheme leaves this colour out.
    return scheme ? scheme->GetChipChange(color) : nullptr;
}
const Match3Settings::MonsterColorSettings* Match3Settings::GeMonsterColorSettings(ItemColor color) const {
    return FirstOf(monsterColorSettings,
                   [&](const MonsterColorSettings& monster) { return monster.itemColor == color; });
}
const ChipDisplaySettings* Match3Settings::GetChipDisplaySettings(ChipType chipType, ItemColor color) const {
    // Only these two kinds are looked up by colour. For others the colour is ignored: asking for a
    // blue MagicHat finds the first MagicHat row, whatever colour it carries.
    const bool hasColor = chipType == ChipType::Chip || chipType == ChipType::MonsterChip;
    return FirstOf(chipDisplays, [&](const ChipDisplaySettings& row) {
        return row.chipType == chipType && (!hasColor || row.itemColor == color);
    });
}

}  // namespace QzMatch3
