/*
 * Answers where things are on a board: which slots lie in a shape or along a line, which cell a
 * point falls in, and which slots a disco ball would take for a colour. The shapes are clipped to
 * the board and leave out cells without a slot, so their lists hold no null. The point lookups do
 * not clip and may answer a cell outside the board. Counting colours and collecting slots of a
 * colour use the same test of the slot, so the best colour and the slots it takes agree.
 */
#include "engine/render/Camera.h"
#include "engine/ui/Interface.h"
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

Slots Match3Game::GetAllPlayingSlots() const {
    Slots slots;
    for (const auto& slot : board->slots)
        if (slot) slots.push_back(slot.get());
    return slots;
}

// The starting cell counts too, so a slot at it is the answer. A zero direction answers null, as
// the walk would otherwise stay on an empty cell for good.
Slot* Match3Game::FirstSlotOnDirection(IntVector2 at, IntVector2 direction) const {
    for (; direction != IntVector2::zero && board->IsInBoard(at); at = at + direction)
        if (Slot* slot = GetSlot(at)) return slot;
    return nullptr;
}
// Holes are stepped over and do not end the walk. With nothing further on, the answer is origin
// itself.
Slot* Match3Game::LastSlotOnDirection(Slot* origin, IntVector2 direction) const {
    if (!origin || direction == IntVector2::zero) return origin;
    Slot* last = origin;
    for (IntVector2 at = origin->position + direction; board->IsInBoard(at); at = at + direction)
        if (Slot* slot = GetSlot(at)) last = slot;
    return last;
}
// Counts the cells beyond position, without its own: on a board 9 wide, x = 2 has 6 to the right
// and 2 to the left. If both parts of direction are set, x decides.
int Match3Game::SlotsDistanceToEndOfBoard(IntVector2 position, IntVector2 direction) const {
    if (direction.x) return direction.x > 0 ? board->size.x - 1 - position.x : position.x;
    if (direction.y) return direction.y > 0 ? board->size.y - 1 - position.y : position.y;
    return 0;
}

namespace {
IntVector2 Cell(engine::Vec2 whole) {
    // Turning a float into an int that cannot hold it is undefined. Huge values, and NaN, which
    // fails the comparison, become the lowest int instead, a cell that is on no board.
    const auto part = [](float value) { return std::abs(value) < 1e9f ? int(value) : std::numeric_limits<int>::min(); };
    return {part(whole.x), part(whole.y)};
}
}  // namespace

// Rounds down, not towards zero: 2.7 cells from the corner is cell 2, and -0.2 is cell -1, which
// is off the board, where a plain cast would give 0.
IntVector2 Match3Game::BoardPositionFromLocalPosition(engine::Vec2 position) const {
    return Cell(glm::floor((position - bottomLeft()) / slotPhysicalSize));
}
// Half a cell is added before rounding down, so 2.4 cells become 2 and 2.5 become 3.
IntVector2 Match3Game::ClosestBoardPositionFromLocalPosition(engine::Vec2 position) const {
    return BoardPositionFromLocalPosition(position + slotPhysicalSize * 0.5f);
}
// Halves go to the even cell in the default rounding mode: 2.5 becomes 2 and 3.5 becomes 4, unlike
// in ClosestBoardPositionFromLocalPosition.
IntVector2 Match3Game::BoardPositionFromLocalPositionRound(engine::Vec2 position) const {
    const engine::Vec2 cells = (position - bottomLeft()) / slotPhysicalSize;
    return Cell({std::nearbyint(cells.x), std::nearbyint(cells.y)});
}
engine::Vec2 Match3Game::WorldToBoardPosition(engine::Vec3 worldPoint) const {
    return boardContainer ? boardContainer->ToLocal(worldPoint) : worldPoint;
}
engine::Vec3 Match3Game::LocalToWorldPosition(engine::Vec2 localPoint) const {
    return {boardContainer ? engine::Vec2(boardContainer->ToWorld({localPoint, 0})) : localPoint, 0};
}
// Goes from the window through the camera to the board's plane and then into the board's space.
// Without a widget or a camera it answers a fixed point instead.
engine::Vec2 Match3Game::LocalPositionOf(const engine::Ref<engine::Object>& widget) const {
    if (!widget || !mainCamera) return {0, float(board->size.y)};
    return WorldToBoardPosition(mainCamera->ToPlane(engine::Interface::WindowPosition(*widget)));
}

void Match3Game::AddLockToAllSlots(Lock& lock) const { lock.LockSlots(GetAllPlayingSlots()); }
void Match3Game::RemoveLockFromAllSlots(Lock& lock) const { lock.UnlockAll(); }
void Match3Game::ClearSlotLocks() const {
    for (Slot* slot : board->sortedSlotsUpdateList) slot->ClearLocks();
}

namespace {
/// The slots of a rectangle that a test lets through, column by column.
template <class Test> Slots Collect(const Match3Board& board, IntVector2 from, IntVector2 to, Test test) {
    Slots slots;
    // Both ends belong to the rectangle and are cut to the board, so callers may pass corners that
    // lie outside it.
    for (int x = std::max(from.x, 0); x <= std::min(to.x, board.size.x - 1); ++x)
        for (int y = std::max(from.y, 0); y <= std::min(to.y, board.size.y - 1); ++y)
            if (Slot* slot = board.GetSlot({x, y}); slot && test(x, y)) slots.push_back(slot);
    return slots;
}
constexpr auto all = [](int, int) { return true; };
}  // namespace

// A square with sides of 2r + 1 cells: r = 2 gives up to 25 slots.
Slots Match3Game::GetArea(IntVector2 c, int r) const {
    return Collect(*board, c - IntVector2{r, r}, c + IntVector2{r, r}, all);
}
// A diamond, as the steps along x and y are added up: r = 1 gives up to 5 slots and r = 2 up to
// 13.
Slots Match3Game::GetCrossArea(IntVector2 c, int r) const {
    return Collect(*board, c - IntVector2{r, r}, c + IntVector2{r, r},
                   [&](int x, int y) { return std::abs(x - c.x) + std::abs(y - c.y) <= r; });
}
// The square around c, with the columns and rows that run through it to the edges. These take only
// cells beyond the square, so no slot comes twice. For r = 1 in the middle of a full 9 by 9 board
// that is 9 + 18 + 18 = 45 slots.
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
// Starts with the slot at from and goes on past holes to the edge. The direction must not be zero,
// or the walk would not leave the board.
Slots Match3Game::GetRocketPath(IntVector2 from, IntVector2 direction) const {
    Slots path;
    for (IntVector2 at = from; board->IsInBoard(at); at = at + direction)
        if (Slot* slot = GetSlot(at)) path.push_back(slot);
    return path;
}
Slots Match3Game::GetLine(IntVector2 center, IntVector2 direction) const {
    // The way back holds the center and is turned round; the way ahead starts one cell further, so
    // the center comes once. From x = 2 on a row of 5: 2, 1, 0 becomes 0, 1, 2, followed by 3, 4.
    Slots line = GetRocketPath(center, -direction);
    std::ranges::reverse(line);
    const Slots ahead = GetRocketPath(center + direction, direction);
    line.insert(line.end(), ahead.begin(), ahead.end());
    return line;
}

Slots Match3Game::GetAreaOfEffect(ChipType chipType, IntVector2 center) const {
    switch (chipType) {
        case ChipType::Bomb: return GetBombArea(center, 2);
        case ChipType::HorizontalRocket: return GetHorizontalLine(center);
        case ChipType::VerticalRocket: return GetVerticalLine(center);
        case ChipType::SeekingMissle: return GetSeekingMissleArea(center);
        // A disco ball ends up here too: its slots depend on a colour, which this method is not
        // given.
        default: return {};
    }
}

// --- colours ---

namespace {
// Takes the list by value and thins out that copy, so the board's own update list stays whole.
Slots OfColor(Slots slots, ItemColor itemColor, bool replaceWithBombs) {
    std::erase_if(slots, [&](const Slot* slot) {
        return !slot->CanParticipateInDiscoBombAffectedArea(itemColor, replaceWithBombs);
    });
    return slots;
}

/// Counts the colours that a disco ball could take.
struct MaximumColorHelper {
    struct Color {
        ItemColor color = ItemColor::Red;
        int count = 0;
    };
    std::vector<Color> colorList;  // in the order in which they were met

    void AddColor(ItemColor color) {
        const auto known = std::ranges::find(colorList, color, &Color::color);
        // A new colour enters with a count of 0, and the increment then applies to it as to a
        // known one.
        ++(known == colorList.end() ? colorList.emplace_back(color) : *known).count;
    }
    void AddSlot(const Slot* slot, bool replaceWithBombs) {
        const Chip* chip = slot ? slot->chip() : nullptr;
        if (chip && slot->CanParticipateInDiscoBombAffectedArea(chip->itemColor, replaceWithBombs))
            AddColor(chip->itemColor);
    }
    // Of equal counts the first in the list wins: with blue met before red and four of each, it is
    // blue. An empty list answers red with a count of 0.
    Color MaxColor() const { return colorList.empty() ? Color() : std::ranges::max(colorList, {}, &Color::count); }
};
}  // namespace

Slots Match3Game::SlotsInDiscoBallDestroy(ItemColor itemColor, bool replaceWithBombs) const {
    return OfColor(GetAllPlayingSlots(), itemColor, replaceWithBombs);
}
// The same slots as SlotsInDiscoBallDestroy would pick, but in the order in which they are
// stepped.
Slots Match3Game::SlotsThatCanParticipateInDiscoBallAffectedArea(ItemColor itemColor, bool replaceWithBombs) const {
    return OfColor(board->sortedSlotsUpdateList, itemColor, replaceWithBombs);
}

ItemColor Match3Game::BestItemColorForDiscoBomb(bool replaceWithBombs) const {
    MaximumColorHelper maxColorHelper;
    for (const auto& slot : board->slots) maxColorHelper.AddSlot(slot.get(), replaceWithBombs);
    return maxColorHelper.MaxColor().color;
}

}  // namespace QzMatch3
