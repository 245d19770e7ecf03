#include "game/match3_classic/model/LevelDefinition.h"

namespace QzMatch3 {

namespace {
bool IsBetween(int at, int one, int other) { return at >= std::min(one, other) && at <= std::max(one, other); }
bool IsInRectangle(IntVector2 at, IntVector2 corner, IntVector2 opposite) {
    return IsBetween(at.x, corner.x, opposite.x) && IsBetween(at.y, corner.y, opposite.y);
}
}  // namespace

bool LevelDefinition::SlotDefinition::isMoveSuspended(const LevelDefinition& level) const {
    return IsMonsterInSlot(level) || hasBox() || hasChain() || hasNet() ||
           (iceLevel > 0 && chipType != ChipType::EmptyChipSlot) || hasBubbles || hasSnowCover();
}
bool LevelDefinition::SlotDefinition::isFormingMatchesSuspended(const LevelDefinition& level) const {
    return IsMonsterInSlot(level) || hasBox() || hasBubbles || hasSnowCover() ||
           (chipType != ChipType::Chip && chipType != ChipType::RandomChip && chipType != ChipType::MonsterChip);
}

IntVector2 LevelDefinition::BurriedElement::oppositeCornerPosition() const {
    const IntVector2 extent = orientation == Orientation::Vertical ? size : size.orthogonal();
    return {position.x + extent.x - 1, position.y - extent.y + 1};
}
bool LevelDefinition::BurriedElement::ContainsPosition(IntVector2 at) const {
    return IsInRectangle(at, position, oppositeCornerPosition());
}
IntVector2 LevelDefinition::MonsterElement::oppositeCornerPosition() const {
    return {position.x + size.x - 1, position.y - size.y + 1};
}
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
    if (position.x < 0 || position.y < 0 || position.x >= size.width || position.y >= size.height) return nullptr;
    return &slots[size_t(position.x + size.width * position.y)];
}

void LevelDefinition::EnsureSizeAndInit() {
    slots.resize(std::max(slots.size(), size_t(size.width * size.height)));
    for (int i = 0; i < size.width * size.height; ++i) slots[size_t(i)].position = {i % size.width, i / size.width};
}

const GeneratorSlotSettings* LevelDefinition::GetGeneratorSlotSettings(int index) const {
    return index >= 0 && index < int(generatorSlotSettings.size()) ? &generatorSlotSettings[size_t(index)] : nullptr;
}

int LevelDefinition::CountChips(ChipType chipType) const {
    if (chipType == ChipType::BurriedElement) return burriedElements.CountAllElements();
    int count = 0;
    for (const SlotDefinition& slot : slots) {
        count += slot.chipType == chipType;
        count += chipType == ChipType::Carpet && slot.slotType == SlotType::PlayingSpace && !slot.hasCarpet;
    }
    if (chipType == ChipType::FallingGingerbreadMan) count += int(extraFallingElements.fallingElementsList.size());
    return count;
}

int LevelDefinition::portalIndexCount() const {
    int count = 0;
    for (const SlotDefinition& slot : slots) count = std::max(count, slot.portalEntranceIndex + 1);
    return count;
}

std::vector<LevelDefinition::Portal> LevelDefinition::GetAllPortals() const {
    std::vector<Portal> portals;
    const auto find = [&](auto is) -> Portal& {
        const auto found = std::find_if(portals.begin(), portals.end(), is);
        return found == portals.end() ? portals.emplace_back() : *found;
    };
    for (const SlotDefinition& slot : slots) {
        if (slot.isPortalExit())
            find([&](const Portal& p) { return p.HasEntranceIndex(slot.portalExitIndex); }).exitSlot = &slot;
        if (slot.isPortalEntrance())
            find([&](const Portal& p) { return p.HasExitIndex(slot.portalEntranceIndex); }).entranceSlot = &slot;
    }
    return portals;
}

void LevelDefinition::ExchangeBurriedElementsForSmallOnes() {
    std::vector<BurriedElement> small;
    for (const BurriedElement& element : burriedElements.elements) {
        const IntVector2 corner = element.oppositeCornerPosition();
        for (int x = std::min(element.position.x, corner.x); x <= std::max(element.position.x, corner.x); ++x)
            for (int y = std::min(element.position.y, corner.y); y <= std::max(element.position.y, corner.y); ++y)
                small.push_back({{x, y}, {1, 1}, Orientation::Vertical});
    }
    burriedElements.elements = std::move(small);
}

}  // namespace QzMatch3
