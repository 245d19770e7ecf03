#include <algorithm>

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/game/SlotPieces.h"
#include "game/match3_classic/model/Slot.h"

namespace QzMatch3 {

namespace {
constexpr size_t maxSelectedColorCount = 10;
constexpr int maxForcedColors = 4;

/// Those before it fill the free places further down. Null while it is still to be made.
const Chip* ChipThatWillRestIn(Slot* slot) {
    if (!slot) return nullptr;
    Slot* next = slot->isBlockForGravity() ? nullptr : slot->NextSlotToPushToWithoutSandflow();
    const StatsToBottom below = next ? Slot::GetStatsToBottom(*next) : StatsToBottom();
    const Chip* chip = Slot::FirstReacheableChip(slot);
    for (int free = below.totalDepth - below.movingChips; chip && free > 0; --free) {
        const Slots& above = chip->slot->incomingGravitySlots;
        chip = above.empty() ? nullptr : Slot::FirstReacheableChip(above.front());
    }
    return chip;
}
}  // namespace

Slot* StatsToBottom::GetPathSlot(int index) const {
    return pathSlots.empty() ? nullptr : pathSlots[size_t(std::clamp(index, 0, int(pathSlots.size()) - 1))];
}

StatsToBottom Slot::GetStatsToBottom(Slot& firstSlot) {
    StatsToBottom stats;
    const size_t longest = firstSlot.game.board->slots.size();  // paths may run in a circle
    for (Slot* slot = &firstSlot; slot && !slot->isBlockForGravity() && stats.pathSlots.size() < longest;
         slot = slot->NextSlotToPushToWithoutSandflow()) {
        stats.pathSlots.push_back(slot);
        stats.TryAddChip(slot->chip_);
        if (slot->chip_ && !slot->chip_->isInMotion()) break;
        ++stats.totalDepth;
        if (slot->chip_) ++stats.movingChips;
    }
    return stats;
}

ItemColor Slot::ColorToIgnore() const {
    const size_t count = selectedColors_.size();
    return count >= 2 && selectedColors_[count - 1] == selectedColors_[count - 2] ? selectedColors_.back()
                                                                                  : ItemColor::Unknown;
}

void Slot::GenerateChip() {
    if (isChipGeneratorSuspended() || isSlotGravitySuspended()) return;
    Match3Board& board = *game.board;
    engine::Ref<Chip> chip;
    if (TryGenerateFallingChip()) {
        ++createdChips;
        return;
    }
    if (generatorSetup && createdChips < int(generatorSetup->chips.size())) {
        chip =
            SlotPieces::CreateChipInSlot(*this, ChipType::Chip, generatorSetup->chips[size_t(createdChips)].itemColor);
    } else if (generatorSettings.generateOnlyBunnies) {
        chip = SlotPieces::CreateCharacterInSlot(*this, ChipType::BunnyChip, 0);
    } else {
        ChipCreateParams choice = board.RandomChip(generatorSlotSettings);
        if (choice.chipType == ChipType::Unknown) choice = board.RandomChip(ColorToIgnore());
        switch (choice.chipType) {
            case ChipType::Bomb:
            case ChipType::HorizontalRocket:
            case ChipType::VerticalRocket:
            case ChipType::DiscoBall: chip = SlotPieces::CreatePowerupInSlot(*this, choice.chipType); break;
            case ChipType::BunnyChip: chip = SlotPieces::CreateCharacterInSlot(*this, choice.chipType, 0); break;
            default:
                if (game.IsPreventAutomatedMachesIfPossible()) choice.itemColor = ColorWithoutReadyMatch();
                if (selectedColors_.size() == maxSelectedColorCount) selectedColors_.erase(selectedColors_.begin());
                selectedColors_.push_back(choice.itemColor);
                chip = SlotPieces::CreateChipInSlot(
                    *this, choice.chipType == ChipType::MonsterChip ? ChipType::MonsterChip : ChipType::Chip,
                    choice.itemColor);
        }
        if (choice.hasIce) SlotPieces::AddIceToSlot(*this, choice.iceLevel);
    }
    chip->OnCreatedBySlot(*this);
    ++createdChips;
}

/// A colour that makes no match where the new piece lands, as far as that can be told. The pieces beside that place
/// count, not those beside the generator: these are often still falling, or none at all at the upper edge.
ItemColor Slot::ColorWithoutReadyMatch() {
    Match3Board& board = *game.board;
    const StatsToBottom stats = GetStatsToBottom(*this);
    const Slot& landing = stats.landingSlot() ? *stats.landingSlot() : *this;
    std::vector<ItemColor> colors = board.availableColors;
    const auto colorAt = [&](IntVector2 step) -> std::optional<ItemColor> {
        const Chip* chip = ChipThatWillRestIn(game.GetSlot(landing.position + step));
        return chip ? std::optional(chip->itemColor) : std::nullopt;
    };
    for (const IntVector2 side : landing.gravity.orthoDirections) {
        const auto next = colorAt(side);
        if (next && (game.strictAsPossibleToprevent() || next == colorAt(side * 2) || next == colorAt(-side)))
            std::erase(colors, *next);
    }
    if (stats.firstChipBelow) std::erase(colors, stats.firstChipBelow->itemColor);
    ++board.generatedChipsCount;

    // Colours that are forced repeat themselves, and where pieces slide aside, so do their matches: without an end.
    forcedColors_ = colors.size() == 1 ? (forcedColors_ + 1) % (maxForcedColors + 1) : 0;
    const bool isForcedTooLong = colors.size() == 1 && forcedColors_ == 0;
    const ItemColor any = board.RandomColor();
    return colors.empty() || isForcedTooLong ? any : colors[size_t(board.RandomRange(0, int(colors.size())))];
}

bool Slot::TryGenerateFallingChip() {
    if (generatedFallingElements >= generatorSettings.maxFallingElementsToGenerate) return false;
    if (!game.extraFallingChips.ShouldGenerateExtraFallingChip(*this) || GetStatsToBottom(*this).landingSlot() != this)
        return false;
    const engine::Ref<Chip> chip = SlotPieces::CreateFallingElement(*this, ChipType::FallingGingerbreadMan);
    chip->chipTag = generatorSettings.chipTag;
    chip->OnCreatedBySlot(*this);
    ++generatedFallingElements;
    game.extraFallingChips.OnExtraFallingChipGenerated(*this);
    return true;
}

}  // namespace QzMatch3
