#include "game/match3_classic/game/Match3Board.h"

namespace QzMatch3 {

Match3Board::Match3Board(IntVector2 size, LevelDefinition::ChipGenerationSettings generationSettings)
    : size(size),
      slots(size_t(size.x * size.y)),
      findMatches(*this),
      findMatchesOutside(*this),
      generationSettings(std::move(generationSettings)) {}

int Match3Board::DistanceOutsideBoard(IntVector2 position) const {
    const auto outside = [](int at, int length) { return at < 0 ? -at : at >= length ? at - length + 1 : 0; };
    return std::max(outside(position.x, size.x), outside(position.y, size.y));
}

void Match3Board::AddMatch() {
    if (matchesInBoard.currentMove == userMovesCount)
        ++matchesInBoard.matchesCount;
    else
        ResetMatchesInBoard();
}

const ChipSetting& Match3Board::PickByWeight(const std::vector<ChipSetting>& settings, ItemColor colorToIgnore) {
    const auto weight = [&](const ChipSetting& setting) {
        return setting.chipType == ChipType::Chip && setting.itemColor == colorToIgnore ? 0 : setting.weight;
    };
    float total = 0;
    for (const ChipSetting& setting : settings) total += weight(setting);
    if (total <= 0 && colorToIgnore != ItemColor::Unknown) return PickByWeight(settings, ItemColor::Unknown);
    float drawn = RandomRange(0.0f, total);
    for (const ChipSetting& setting : settings)
        if (weight(setting) > 0 && (drawn -= weight(setting)) <= 0) return setting;
    return settings.back();
}

ChipCreateParams Match3Board::RandomChip(ItemColor colorToIgnore) {
    if (generationSettings.isConfigured()) {
        const ChipSetting& setting = PickByWeight(generationSettings.chipSettings, colorToIgnore);
        return {setting.chipType, setting.itemColor};
    }
    if (availableColors.empty()) return {ChipType::Chip, ItemColor(RandomRange(0, 5))};
    const size_t count = availableColors.size();
    const auto ignored = std::find(availableColors.begin(), availableColors.end(), colorToIgnore);
    if (ignored == availableColors.end() || count == 1)
        return {ChipType::Chip, availableColors[size_t(RandomRange(0, int(count)))]};
    const size_t drawn = size_t(RandomRange(0, int(count) - 1));  // among the others
    return {ChipType::Chip, availableColors[drawn + (drawn >= size_t(ignored - availableColors.begin()))]};
}

ChipCreateParams Match3Board::RandomChip(const GeneratorSlotSettings* settings) {
    if (!settings || settings->chipSettings.empty() || settings->weight < float(RandomRange(0, 100))) return {};
    const ChipSetting& setting = PickByWeight(settings->chipSettings, ItemColor::Unknown);
    return {setting.chipType, setting.itemColor, settings->hasIce, settings->iceLevel};
}

}  // namespace QzMatch3
