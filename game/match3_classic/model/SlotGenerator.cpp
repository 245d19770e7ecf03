#include <algorithm>

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/model/Slot.h"

namespace QzMatch3 {

/// The way that a new piece will fall.
struct Slot::WayDown {
    engine::RecycledList<Slot*> slots;
    int freeSlots = 0;  // less those that pieces in flight will take
    Chip* firstChipBelow = nullptr;

    Slot* Landing() const {
        return slots.empty() ? nullptr : slots[size_t(std::clamp(freeSlots - 1, 0, int(slots.size()) - 1))];
    }
};

Slot::WayDown Slot::WalkToTheBottom() {
    WayDown way;
    const size_t longest = size_t(game.board->size.x * game.board->size.y);  // paths may run in a circle
    for (Slot* slot = this; slot && !slot->isBlockForGravity() && way.slots.size() < longest;
         slot = slot->NextSlotToPushToWithoutSandflow()) {
        way.slots.push_back(slot);
        if (!way.firstChipBelow) way.firstChipBelow = slot->chip_;
        if (!slot->chip_)
            ++way.freeSlots;
        else if (!slot->chip_->Is(Flag::isSlotGravitySuspended))
            break;
    }
    return way;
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
        chip = game.CreateChipInSlot(*this, ChipType::Chip, generatorSetup->chips[size_t(createdChips)].itemColor);
    } else if (generatorSettings.generateOnlyBunnies) {
        chip = game.CreateCharacterInSlot(*this, ChipType::BunnyChip, 0);
    } else {
        ChipCreateParams choice = board.RandomChip(generatorSlotSettings);
        if (choice.chipType == ChipType::Unknown) choice = board.RandomChip(ColorToIgnore());
        switch (choice.chipType) {
            case ChipType::Bomb:
            case ChipType::HorizontalRocket:
            case ChipType::VerticalRocket:
            case ChipType::DiscoBall: chip = game.CreatePowerupInSlot(*this, choice.chipType); break;
            case ChipType::BunnyChip: chip = game.CreateCharacterInSlot(*this, choice.chipType, 0); break;
            default:
                if (game.IsPreventAutomatedMachesIfPossible()) choice.itemColor = ColorWithoutReadyMatch();
                if (selectedColors_.size() == 10) selectedColors_.erase(selectedColors_.begin());
                selectedColors_.push_back(choice.itemColor);
                chip = game.CreateChipInSlot(
                    *this, choice.chipType == ChipType::MonsterChip ? ChipType::MonsterChip : ChipType::Chip,
                    choice.itemColor);
        }
        if (choice.hasIce) game.AddIceToSlot(*this, choice.iceLevel);
    }
    chip->OnCreatedBySlot(*this);
    ++createdChips;
}

/// A colour that makes no match where the new piece lands, as far as that can be told.
ItemColor Slot::ColorWithoutReadyMatch() {
    Match3Board& board = *game.board;
    const WayDown way = WalkToTheBottom();
    const Slot* landing = way.Landing();
    std::vector<ItemColor> colors = board.availableColors;
    const auto colorAt = [&](IntVector2 at) -> std::optional<ItemColor> {
        const Chip* chip = FirstReacheableChip(game.GetSlot(at));
        return chip ? std::optional(chip->itemColor) : std::nullopt;
    };
    for (const IntVector2 side : landing ? landing->gravity.orthoDirections : gravity.orthoDirections) {
        const auto next = colorAt(position + side);
        if (!next) continue;
        if (game.strictAsPossibleToprevent() || next == colorAt(position + side * 2) ||
            next == colorAt(position - side))
            std::erase(colors, *next);
    }
    if (way.firstChipBelow) std::erase(colors, way.firstChipBelow->itemColor);
    ++board.generatedChipsCount;
    if (colors.empty()) return board.RandomColor();
    return colors[size_t(board.RandomRange(0, int(colors.size())))];
}

bool Slot::TryGenerateFallingChip() {
    if (generatedFallingElements >= generatorSettings.maxFallingElementsToGenerate) return false;
    if (!game.extraFallingChips.ShouldGenerateExtraFallingChip(*this) || WalkToTheBottom().Landing() != this)
        return false;
    const engine::Ref<Chip> chip = game.CreateFallingElement(*this, ChipType::FallingGingerbreadMan);
    chip->chipTag = generatorSettings.chipTag;
    chip->OnCreatedBySlot(*this);
    ++generatedFallingElements;
    game.extraFallingChips.OnExtraFallingChipGenerated(*this);
    return true;
}

}  // namespace QzMatch3
