/*
 * Answers questions about a level's cells, rectangles, portals and piece counts, and reshapes some
 * of them. The cells lie row by row in one vector, and EnsureSizeAndInit gives it the length that
 * GetSlot relies on and each cell its position. Buried elements and monsters share the same
 * rectangle helpers, and the tests for suspended cells ask the level whether a monster covers
 * them.
 */
#include "game/match3_classic/model/LevelDefinition.h"

namespace QzMatch3 {

namespace {
// Takes its ends in either order and includes both. The rectangles need this, as their opposite
// corner has the smaller y.
bool IsBetween(int at, int one, int other) { return at >= std::min(one, other) && at <= std::max(one, other); }
bool IsInRectangle(IntVector2 at, IntVector2 corner, IntVector2 opposite) {
    return IsBetween(at.x, corner.x, opposite.x) && IsBetween(at.y, corner.y, opposite.y);
}
/// A rectangle grows to the right and down. A file may put it where no number reaches.
IntVector2 OppositeCorner(IntVector2 corner, IntVector2 extent) {
    // The sum is made in 64 bits, because a corner near the limit of int would overflow, and is
    // then cut back to the range of int.
    const auto within = [](int64_t at) { return int(std::clamp<int64_t>(at, INT_MIN, INT_MAX)); };
    // Down means a smaller y: corner (2, 5) with extent 3 by 2 gives (4, 4), which covers x 2 to 4
    // and y 4 to 5.
    return {within(int64_t(corner.x) + extent.x - 1), within(int64_t(corner.y) - extent.y + 1)};
}
}  // namespace

bool LevelDefinition::SlotDefinition::isMoveSuspended(const LevelDefinition& level) const {
    return IsMonsterInSlot(level) || hasBox() || hasChain() || hasNet() ||
           (iceLevel > 0 && chipType != ChipType::EmptyChipSlot) || hasBubbles || hasSnowCover();
}
// Chains, nets and ice are absent here on purpose of the rule: they hold a chip in place, as
// isMoveSuspended tells, but it can still be part of a match.
bool LevelDefinition::SlotDefinition::isFormingMatchesSuspended(const LevelDefinition& level) const {
    return IsMonsterInSlot(level) || hasBox() || hasBubbles || hasSnowCover() ||
           (chipType != ChipType::Chip && chipType != ChipType::RandomChip && chipType != ChipType::MonsterChip);
}

IntVector2 LevelDefinition::BurriedElement::oppositeCornerPosition() const {
    return OppositeCorner(position, orientation == Orientation::Vertical ? size : size.orthogonal());
}
bool LevelDefinition::BurriedElement::ContainsPosition(IntVector2 at) const {
    return IsInRectangle(at, position, oppositeCornerPosition());
}
IntVector2 LevelDefinition::MonsterElement::oppositeCornerPosition() const { return OppositeCorner(position, size); }
bool LevelDefinition::MonsterElement::ContainsPosition(IntVector2 at) const {
    return IsInRectangle(at, position, oppositeCornerPosition());
}

void LevelDefinition::TutorialMatch::OffsetAllSlots(IntVector2 offset) {
    slotToSwipe = slotToSwipe + offset;
    exchangeSlot = exchangeSlot + offset;
    for (IntVector2& slot : matchingSlots) slot = slot + offset;
}
bool LevelDefinition::TutorialMatch::Contains(IntVector2 position) const {
    return position == slotToSwipe || position == exchangeSlot ||
           std::find(matchingSlots.begin(), matchingSlots.end(), position) != matchingSlots.end();
}

LevelDefinition LevelDefinition::Clone() const {
    LevelDefinition clone = *this;
    clone.lockLevelForEditing = false;
    clone.description = clone.notes = clone.tags = "";
    clone.versionIndex = 0;
    return clone;
}

LevelDefinition::SlotDefinition* LevelDefinition::GetSlot(IntVector2 position) {
    // The test of x is needed even where the index would fit: with a width of 12, (12, 0) would
    // give index 12, which is the cell (0, 1).
    if (position.x < 0 || position.y < 0 || position.x >= size.width || position.y >= size.height) return nullptr;
    return &slots[size_t(position.x + size.width * position.y)];
}

void LevelDefinition::EnsureSizeAndInit() {
    // The list only grows; cells beyond the size are kept but not numbered. Positions come from
    // the index alone, so with a width of 12 index 14 becomes (2, 1).
    slots.resize(std::max(slots.size(), size_t(size.width * size.height)));
    for (int i = 0; i < size.width * size.height; ++i) slots[size_t(i)].position = {i % size.width, i / size.width};
}

// An index of -1, the default in GeneratorSettings, gives null, as does one past the end.
const GeneratorSlotSettings* LevelDefinition::GetGeneratorSlotSettings(int index) const {
    return index >= 0 && index < int(generatorSlotSettings.size()) ? &generatorSlotSettings[size_t(index)] : nullptr;
}

int LevelDefinition::CountChips(ChipType chipType) const {
    // Buried elements are counted by the cells they cover, so one of 2 by 3 counts as 6.
    if (chipType == ChipType::BurriedElement) return burriedElements.CountAllElements();
    int count = 0;
    for (const SlotDefinition& slot : slots) {
        count += slot.chipType == chipType;
        // For carpet, the playing cells that do not have it yet are what counts.
        count += chipType == ChipType::Carpet && slot.slotType == SlotType::PlayingSpace && !slot.hasCarpet;
    }
    if (chipType == ChipType::FallingGingerbreadMan) count += int(extraFallingElements.fallingElementsList.size());
    return count;
}

// This is the highest entrance number plus one, not the number of portals: entrances 0 and 3 give
// 4. Without entrances the default of -1 gives 0.
int LevelDefinition::portalIndexCount() const {
    int count = 0;
    for (const SlotDefinition& slot : slots) count = std::max(count, slot.portalEntranceIndex + 1);
    return count;
}

std::vector<LevelDefinition::Portal> LevelDefinition::GetAllPortals() const {
    std::vector<Portal> portals;
    // The reference is used at once, since the next emplace_back may move the portals.
    const auto find = [&](auto is) -> Portal& {
        const auto found = std::find_if(portals.begin(), portals.end(), is);
        return found == portals.end() ? portals.emplace_back() : *found;
    };
    for (const SlotDefinition& slot : slots) {
        // Each half looks for a portal whose other half has the same number. If exit 2 comes
        // first, it opens a new entry, and entrance 2 completes it later. A half that finds no
        // partner stays in the list, and isValid() is false for it.
        if (slot.isPortalExit())
            find([&](const Portal& p) { return p.HasEntranceIndex(slot.portalExitIndex); }).exitSlot = &slot;
        if (slot.isPortalEntrance())
            find([&](const Portal& p) { return p.HasExitIndex(slot.portalEntranceIndex); }).entranceSlot = &slot;
    }
    return portals;
}

/// What lies beside the board is left out: nobody could dig it out.
void LevelDefinition::ExchangeBurriedElementsForSmallOnes() {
    std::vector<BurriedElement> small;
    // Going through the board's cells bounds the work however large an element is. A cell under
    // two elements gets two small ones.
    for (const BurriedElement& element : burriedElements.elements)
        for (int x = 0; x < size.width; ++x)
            for (int y = 0; y < size.height; ++y)
                if (element.ContainsPosition({x, y})) small.push_back({{x, y}, {1, 1}, Orientation::Vertical});
    // The new list replaces the old one only here, because the loops still read the old elements.
    burriedElements.elements = std::move(small);
}

}  // namespace QzMatch3
