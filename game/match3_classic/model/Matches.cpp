/*
 * Searches the board for lines and squares of one colour and groups those that share slots into
 * islands, whose shape decides the powerup. A search first notes which slots can match, then
 * collects connections through one working connection, and only then merges them into islands. A
 * map from position to island tells which islands a new connection touches. Connections and
 * islands are recycled through pools, so a search hands back all objects of the one before it.
 */
#include "game/match3_classic/model/Matches.h"

#include <algorithm>

#include "game/match3_classic/game/Match3Board.h"
#include "game/match3_classic/model/Chip.h"

namespace QzMatch3 {

namespace {
// The deque keeps its elements in place when it grows at the end, so pointers already in the lists
// stay valid. A spare one still has its old content, which the caller must clear or overwrite.
template <class T> T& Take(std::vector<T*>& pool, std::deque<T>& all) {
    if (pool.empty()) return all.emplace_back();
    T& spare = *pool.back();
    pool.pop_back();
    return spare;
}
template <class T> void GiveBack(std::vector<T*>& used, std::vector<T*>& pool) {
    pool.insert(pool.end(), used.begin(), used.end());
    used.clear();
}
}  // namespace

// --- a line or a square ---

ItemColor Connection::itemColor() const {
    // The first slot must have a chip; the finder only adds slots that passed
    // CanParticipateInMatch.
    return slotsList.empty() ? ItemColor::Unknown : slotsList.front()->chip()->itemColor;
}
bool Connection::IsChipAcceptable(const Chip* chip) const {
    // An empty connection takes a chip of any colour, and that chip then sets the colour for the
    // rest.
    return chip && chip->canFormColorMatches() && (slotsList.empty() || chip->itemColor == itemColor());
}
bool Connection::ContainsPosition(IntVector2 position) const {
    return std::ranges::count(slotsList, position, &Slot::position) > 0;
}
bool Connection::IsIntersecting(const Connection& other) const {
    return std::ranges::find_first_of(slotsList, other.slotsList) != slotsList.end();
}

// --- an island ---

void Island::Add(const Connection& connection) {
    // A square that overlaps the island's first square is dropped whole: slots that only it covers
    // do not join the island.
    const Connection* square = connection.type == Square ? squareConnection() : nullptr;
    if (square && square->IsIntersecting(connection)) return;
    connectionsList.push_back(&connection);
    // A row and a column that cross share a slot, which must be listed once.
    for (Slot* slot : connection.slotsList)
        if (std::ranges::count(slotsList_, slot) == 0) slotsList_.push_back(slot);
}

void Island::Clear() {
    connectionsList.clear();
    slotsList_.clear();
    isFromSwap = false;
}

bool Island::ContainsPosition(IntVector2 position) const {
    return std::ranges::any_of(connectionsList, [&](const Connection* one) { return one->ContainsPosition(position); });
}

size_t Island::LongestOf(Connection::ConnectionType type) const {
    // Without a connection of that type the length stays 0, so the shape tests fail.
    size_t longest = 0;
    for (const Connection* connection : connectionsList)
        if (connection->type == type) longest = std::max(longest, connection->slotsList.size());
    return longest;
}

const Connection* Island::squareConnection() const {
    const auto found = std::ranges::find(connectionsList, Square, &Connection::type);
    return found == connectionsList.end() ? nullptr : *found;
}

// The order matters because the tests overlap. A line of five also passes as a rocket, and a
// column of four crossing a row of three is both bomb and rocket, and becomes a bomb. A lone
// column of four gives a horizontal rocket.
ChipType Island::powerupToCreate() const {
    if (isDiscoBall()) return ChipType::DiscoBall;
    if (isBomb()) return ChipType::Bomb;
    if (isRocket()) return isHorizontalRocket() ? ChipType::HorizontalRocket : ChipType::VerticalRocket;
    return isSeakingMissle() ? ChipType::SeekingMissle : ChipType::Unknown;
}

// --- what was found ---

Island* Matches::GetIsland(IntVector2 position) const {
    // A negative index turns into a huge size_t, so one comparison covers both ends of the map.
    return IndexOf(position) < islandsMap_.size() ? islandsMap_[IndexOf(position)] : nullptr;
}
void Matches::SetIsland(IntVector2 position, Island* island) {
    if (IndexOf(position) < islandsMap_.size()) islandsMap_[IndexOf(position)] = island;
}

void Matches::Clear() {
    std::ranges::fill(islandsMap_, nullptr);
    GiveBack(connectionsList_, connectionPool_);
    GiveBack(islands_, islandPool_);
}

Connection& Matches::NextConnectionFromPool() { return Take(connectionPool_, allConnections_); }
// A copy is needed because the finder goes on to reuse the connection it passes in.
void Matches::AddCopyOfConnection(const Connection& connection) {
    connectionsList_.emplace_back(&NextConnectionFromPool())->CopyFrom(connection);
}

Island& Matches::NextIslandFromPool() {
    Island& island = Take(islandPool_, allIslands_);
    // Islands go back to the pool uncleared, with pointers to connections that may since have been
    // reused.
    island.Clear();
    return island;
}
void Matches::RemoveIsland(Island& island) {
    std::erase(islands_, &island);
    islandPool_.push_back(&island);
}

void Matches::UpdateIslandOnMap(Island& island) {
    for (const Slot* slot : island.allSlots()) SetIsland(slot->position, &island);
}
void Matches::RemoveIslandOnMap(const Island& island) {
    // Places that already point at another island are left alone.
    for (const Slot* slot : island.allSlots())
        if (GetIsland(slot->position) == &island) SetIsland(slot->position, nullptr);
}

// --- the search ---

FindMatches::FindMatches(const Match3Board& board) : board_(board), matches_(board.size) {}

bool FindMatches::CanParticipateInMatch(const Slot* slot) {
    return slot && slot->chip() && slot->chip()->canFormColorMatches() && !slot->isSlotMatchingSuspended();
}
Slot* FindMatches::MatchableAt(IntVector2 position) const { return matchable_[size_t(board_.Index(position))]; }

/// Rows, columns, squares: this order fixes that of the islands and of their slots.
const Matches& FindMatches::FindAllMatches() {
    matches_.Clear();
    matchable_.clear();
    // Unsuitable slots are stored as null, not skipped, so that the board's index also fits this
    // list.
    for (const auto& slot : board_.slots)
        matchable_.push_back(CanParticipateInMatch(slot.get()) ? slot.get() : nullptr);

    const IntVector2 size = board_.size;
    for (int y = 0; y < size.y; ++y) FindInLine(ConnectionType::Horizontal, {0, y}, IntVector2::right, size.x);
    for (int x = 0; x < size.x; ++x) FindInLine(ConnectionType::Vertical, {x, 0}, IntVector2::up, size.y);
    // Corners stop one short of the edge, since MatchableAt does not check its range: on a board 5
    // wide, x runs from 0 to 3.
    for (int x = 0; x + 1 < size.x; ++x)
        for (int y = 0; y + 1 < size.y; ++y) FindSquare({x, y});
    for (const Connection* connection : matches_.connectionsList()) AddToIslands(*connection);
    return matches_;
}

void FindMatches::FindInLine(ConnectionType type, IntVector2 from, IntVector2 step, int length) {
    currentConnection_.type = type;
    for (int i = 0; i < length; ++i) AddSlotToLineConnectionIfPossible(from + step * i, i + 1 == length);
}

// A slot that does not fit ends the run and starts the next one. In red, red, red, blue the blue
// closes a run of three, which is kept, and opens its own; being last, it closes that too, and a
// run of one is discarded. Closing at the end keeps a run from leaking into the next line.
void FindMatches::AddSlotToLineConnectionIfPossible(IntVector2 position, bool isLast) {
    Slot* slot = MatchableAt(position);
    if (!slot || !currentConnection_.IsChipAcceptable(slot->chip())) CloseConnection();
    if (slot) currentConnection_.slotsList.push_back(slot);
    if (isLast) CloseConnection();
}

void FindMatches::FindSquare(IntVector2 corner) {
    currentConnection_.type = ConnectionType::Square;
    for (const IntVector2 offset : {IntVector2{0, 0}, {1, 0}, {0, 1}, {1, 1}}) {
        Slot* slot = MatchableAt(corner + offset);
        // Stopping early leaves fewer than four slots, and CloseConnection then drops the square.
        if (!slot || !currentConnection_.IsChipAcceptable(slot->chip())) break;
        currentConnection_.slotsList.push_back(slot);
    }
    CloseConnection();
}

void FindMatches::CloseConnection() {
    if (currentConnection_.isUsable()) matches_.AddCopyOfConnection(currentConnection_);
    currentConnection_.Clear();
}

/// The first island that it touches takes it, and all others that it touches.
void FindMatches::AddToIslands(const Connection& connection) {
    connectedIslands_.clear();
    for (const Slot* slot : connection.slotsList) {
        Island* island = matches_.GetIsland(slot->position);
        if (island && std::ranges::count(connectedIslands_, island) == 0) connectedIslands_.push_back(island);
    }
    if (connectedIslands_.empty()) matches_.AddIsland(*connectedIslands_.emplace_back(&matches_.NextIslandFromPool()));

    Island& receiver = *connectedIslands_.front();
    for (Island* other : connectedIslands_) {
        if (other == &receiver) continue;
        for (const Connection* joined : other->connectionsList) receiver.Add(*joined);
        // The other island's slots are still needed here, so the map is cleaned before the island
        // goes to the pool.
        matches_.RemoveIslandOnMap(*other);
        matches_.RemoveIsland(*other);
    }
    receiver.Add(connection);
    // This comes last, so that the slots taken over and those of the new connection all point at
    // the receiver.
    matches_.UpdateIslandOnMap(receiver);
}

}  // namespace QzMatch3
