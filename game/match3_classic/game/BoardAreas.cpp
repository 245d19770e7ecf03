#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

Slots Match3Game::GetAllPlayingSlots() const {
    Slots slots;
    for (const auto& slot : board->slots)
        if (slot) slots.push_back(slot.get());
    return slots;
}

Slot* Match3Game::FirstSlotOnDirection(IntVector2 at, IntVector2 direction) const {
    for (; direction != IntVector2::zero && board->IsInBoard(at); at = at + direction)
        if (Slot* slot = GetSlot(at)) return slot;
    return nullptr;
}
Slot* Match3Game::LastSlotOnDirection(Slot* origin, IntVector2 direction) const {
    if (!origin || direction == IntVector2::zero) return origin;
    Slot* last = origin;
    for (IntVector2 at = origin->position + direction; board->IsInBoard(at); at = at + direction)
        if (Slot* slot = GetSlot(at)) last = slot;
    return last;
}
int Match3Game::SlotsDistanceToEndOfBoard(IntVector2 position, IntVector2 direction) const {
    if (direction.x) return direction.x > 0 ? board->size.x - 1 - position.x : position.x;
    if (direction.y) return direction.y > 0 ? board->size.y - 1 - position.y : position.y;
    return 0;
}
IntVector2 Match3Game::ClosestBoardPositionFromLocalPosition(engine::Vec2 position) const {
    const engine::Vec2 at = glm::floor(position + BoardCenter() + 0.5f);
    return {int(at.x), int(at.y)};
}
void Match3Game::AddLockToAllSlots(Lock& lock) const { lock.LockSlots(GetAllPlayingSlots()); }

namespace {
/// The slots of a rectangle that a test lets through, column by column.
template <class Test> Slots Collect(const Match3Board& board, IntVector2 from, IntVector2 to, Test test) {
    Slots slots;
    for (int x = std::max(from.x, 0); x <= std::min(to.x, board.size.x - 1); ++x)
        for (int y = std::max(from.y, 0); y <= std::min(to.y, board.size.y - 1); ++y)
            if (Slot* slot = board.GetSlot({x, y}); slot && test(x, y)) slots.push_back(slot);
    return slots;
}
constexpr auto all = [](int, int) { return true; };
}  // namespace

Slots Match3Game::GetArea(IntVector2 c, int r) const {
    return Collect(*board, c - IntVector2{r, r}, c + IntVector2{r, r}, all);
}
Slots Match3Game::GetCrossArea(IntVector2 c, int r) const {
    return Collect(*board, c - IntVector2{r, r}, c + IntVector2{r, r},
                   [&](int x, int y) { return std::abs(x - c.x) + std::abs(y - c.y) <= r; });
}
Slots Match3Game::GetCross(IntVector2 c, int r) const {
    Slots cross = GetArea(c, r);
    const auto outside = [&](int at, int center) { return std::abs(at - center) > r; };
    const Slots columns =
        Collect(*board, {c.x - r, 0}, {c.x + r, board->size.y}, [&](int, int y) { return outside(y, c.y); });
    const Slots rows =
        Collect(*board, {0, c.y - r}, {board->size.x, c.y + r}, [&](int x, int) { return outside(x, c.x); });
    cross.insert(cross.end(), columns.begin(), columns.end());
    cross.insert(cross.end(), rows.begin(), rows.end());
    return cross;
}
Slots Match3Game::GetHorizontalLine(IntVector2 c) const { return Collect(*board, {0, c.y}, {board->size.x, c.y}, all); }
Slots Match3Game::GetVerticalLine(IntVector2 c) const { return Collect(*board, {c.x, 0}, {c.x, board->size.y}, all); }

Slots Match3Game::GetAreaOfEffect(ChipType chipType, IntVector2 center) const {
    switch (chipType) {
        case ChipType::Bomb: return GetBombArea(center, 2);
        case ChipType::HorizontalRocket: return GetHorizontalLine(center);
        case ChipType::VerticalRocket: return GetVerticalLine(center);
        case ChipType::SeekingMissle: return GetSeekingMissleArea(center);
        default: return {};
    }
}

Slots Match3Game::SlotsInDiscoBallDestroy(ItemColor itemColor, bool replaceWithBombs) const {
    Slots slots;
    for (Slot* slot : board->sortedSlotsUpdateList)
        if (slot->CanParticipateInDiscoBombAffectedArea(itemColor, replaceWithBombs)) slots.push_back(slot);
    return slots;
}

ItemColor Match3Game::BestItemColorForDiscoBomb(bool replaceWithBombs) const {
    std::vector<std::pair<ItemColor, int>> counts;  // in the order in which they are met
    for (const auto& slot : board->slots) {
        if (!slot || !slot->chip() ||
            !slot->CanParticipateInDiscoBombAffectedArea(slot->chip()->itemColor, replaceWithBombs))
            continue;
        const ItemColor color = slot->chip()->itemColor;
        const auto known =
            std::find_if(counts.begin(), counts.end(), [&](const auto& count) { return count.first == color; });
        if (known == counts.end())
            counts.emplace_back(color, 1);
        else
            ++known->second;
    }
    const auto best = std::max_element(counts.begin(), counts.end(),
                                       [](const auto& a, const auto& b) { return a.second < b.second; });
    return best == counts.end() ? ItemColor::Red : best->first;
}

}  // namespace QzMatch3
