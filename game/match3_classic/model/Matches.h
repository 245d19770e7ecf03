#pragma once
#include <deque>
#include <vector>

#include "game/match3_classic/model/Slots.h"
#include "game/shared/match3/ChipType.h"
#include "game/shared/math/IntVector2.h"

namespace QzMatch3 {

class Chip;
class Match3Board;
class Slot;

/// A row, a column or a square of one colour.
struct Connection {
    enum class ConnectionType { Vertical, Horizontal, Square };
    ConnectionType type = ConnectionType::Horizontal;
    Slots slotsList;

    ItemColor itemColor() const;  // Unknown while it is empty
    /// It is long enough to be a match.
    bool isUsable() const { return slotsList.size() >= (type == ConnectionType::Square ? 4 : 3); }
    bool IsChipAcceptable(const Chip* chip) const;
    bool ContainsPosition(IntVector2 position) const;
    bool IsIntersecting(const Connection& other) const;

    void Clear() { slotsList.clear(); }
    void CopyFrom(const Connection& other) { *this = other; }
};

/// Matches that share slots. Their shape decides which powerup they make.
class Island {
public:
    std::vector<const Connection*> connectionsList;
    bool isFromSwap = false;

    /// Squares that overlap count once.
    void Add(const Connection& connection);
    void Clear();

    const Slots& allSlots() const { return slotsList_; }  // each once
    bool ContainsPosition(IntVector2 position) const;

    const Connection* squareConnection() const;  // the first, or null
    bool isDiscoBall() const { return std::max(LongestOf(Vertical), LongestOf(Horizontal)) > 4; }
    bool isBomb() const { return LongestOf(Vertical) > 2 && LongestOf(Horizontal) > 2; }
    bool isRocket() const { return std::max(LongestOf(Vertical), LongestOf(Horizontal)) > 3; }
    bool isHorizontalRocket() const { return LongestOf(Vertical) > 3; }  // it flies across the line that made it
    bool isSeakingMissle() const { return squareConnection(); }
    /// The first of these that holds; Unknown for none.
    ChipType powerupToCreate() const;
    bool isCreatingPowerup() const { return powerupToCreate() != ChipType::Unknown; }

private:
    using enum Connection::ConnectionType;
    size_t LongestOf(Connection::ConnectionType type) const;
    Slots slotsList_;
};

/// What a search has found. It is good until the next search of the same finder, which uses the same objects again.
class Matches {
public:
    explicit Matches(IntVector2 size) : size_(size), islandsMap_(size_t(size.x * size.y)) {}
    Matches(const Matches&) = delete;

    const std::vector<Connection*>& connectionsList() const { return connectionsList_; }  // as they were found
    const std::vector<Island*>& islands() const { return islands_; }
    int MatchesCount() const { return int(islands_.size()); }
    Island* GetIsland(IntVector2 position) const;  // the one that covers that place, or null

    // --- for its finder ---
    void Clear();
    void AddCopyOfConnection(const Connection& connection);
    Island& NextIslandFromPool();
    void AddIsland(Island& island) { islands_.push_back(&island); }
    void RemoveIsland(Island& island);
    void UpdateIslandOnMap(Island& island);
    void RemoveIslandOnMap(const Island& island);

private:
    Connection& NextConnectionFromPool();
    size_t IndexOf(IntVector2 position) const { return size_t(position.x + size_.x * position.y); }
    void SetIsland(IntVector2 position, Island* island);

    const IntVector2 size_;
    std::vector<Island*> islandsMap_;
    std::vector<Connection*> connectionsList_, connectionPool_;
    std::vector<Island*> islands_, islandPool_;
    std::deque<Connection> allConnections_;  // in use or in the pool
    std::deque<Island> allIslands_;
};

/// Looks for ready matches on the board as it stands, and changes nothing.
class FindMatches {
public:
    explicit FindMatches(const Match3Board& board);
    const Matches& FindAllMatches();
    const Matches& matches() const { return matches_; }
    static bool CanParticipateInMatch(const Slot* slot);

private:
    using ConnectionType = Connection::ConnectionType;
    Slot* MatchableAt(IntVector2 position) const;
    void FindInLine(ConnectionType type, IntVector2 from, IntVector2 step, int length);
    void AddSlotToLineConnectionIfPossible(IntVector2 position, bool isLast);
    void FindSquare(IntVector2 corner);
    void CloseConnection();
    void AddToIslands(const Connection& connection);

    const Match3Board& board_;
    Matches matches_;
    std::vector<Slot*> matchable_;  // as the board's slots, or null: each is asked once in a search
    Connection currentConnection_;
    std::vector<Island*> connectedIslands_;
};

}  // namespace QzMatch3
