/*
 * Chooses the ice graphics by the chip in the same slot and the ice level, and decides whether the
 * chip's own view stays visible. Follow looks up the chip on each call, but the graphics are
 * chosen anew only when its type, its colour or the level has changed. When the ice goes, the
 * chip's view is shown again.
 */
#include "game/match3_classic/views/pieces/IceBehaviour.h"

#include "game/match3_classic/model/Chip.h"
#include "game/match3_classic/model/Slot.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(IceBehaviour)

bool IceBehaviour::GraphicsDefinition::Contains(ChipType kind, ItemColor color) const {
    // The colour is compared for plain chips only; other kinds match by type alone.
    return isForAnyChip || std::ranges::any_of(types, [&](const Type& type) {
               return type.chipType == kind && (kind != ChipType::Chip || type.itemColor == color);
           });
}

void IceBehaviour::GraphicsDefinition::Hide() const {
    QzUtil::Hide(container);
    QzUtil::Hide(levels);
}

void IceBehaviour::Init(const Chip* chip, int level) {
    shownType = chip ? chip->chipType : ChipType::Unknown;
    shownColor = chip ? chip->itemColor : ItemColor::Unknown;
    shownLevel = level;
    for (const GraphicsDefinition& definition : graphics) definition.Hide();
    // The first match wins, so a definition for any chip hides those that come after it in the
    // list.
    const auto fitting =
        std::ranges::find_if(graphics, [&](const auto& one) { return one.Contains(shownType, shownColor); });
    if (level < 1) {
        isChipShown_ = false;
    } else if (fitting != graphics.end()) {
        const auto& levels = fitting->levels;
        // Levels count from 1, and those beyond the list use its last entry: with three entries,
        // level 5 takes index 2.
        if (!levels.empty()) QzUtil::Show(levels[std::min(size_t(level), levels.size()) - 1]);
        isChipShown_ = fitting->isChipActive;
    }
}

void IceBehaviour::TryInitIfDifferent(const Chip* chip, int level) {
    const bool isSame = shownLevel == level && shownType == (chip ? chip->chipType : ChipType::Unknown) &&
                        shownColor == (chip ? chip->itemColor : ItemColor::Unknown);
    if (!isSame) Init(chip, level);
    // Asked anew each time, for the chip may get its view later than the ice.
    chipView_ = chip ? chip->GetComponentBehaviour<PieceView>() : nullptr;
    QzUtil::SetActive(chipView_, isChipShown_);
}

void IceBehaviour::DoOnDestroy() {
    for (const GraphicsDefinition& definition : graphics) definition.Hide();
    // The ice may have hidden this view, and nothing else here would bring it back.
    QzUtil::Show(chipView_);
}

void IceBehaviour::Follow(const PieceLook& look, const SlotComponent* piece) {
    TryInitIfDifferent(piece && piece->slot ? piece->slot->chip() : nullptr, look.level);
}

}  // namespace QzMatch3
