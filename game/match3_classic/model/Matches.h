#pragma once
#include <memory>
#include <vector>

#include "game/match3_classic/model/Slots.h"
#include "game/shared/match3/ChipType.h"
#include "game/shared/math/IntVector2.h"

namespace QzMatch3 {

class Match3Board;
class Slot;

/// A row, a column or a square of one colour.
struct Connection {
    enum class ConnectionType { Vertical, Horizontal, Square };
    ConnectionType type = ConnectionType::Horizontal;
    Slots slotsList;

    bool IsIntersecting(const Connection& other) const;
};

/// Matches that share slots. Their shape decides which powerup they make.
class Island {
public:
    std::vector<Connection*> connectionsList;
    bool isFromSwap = false;

    const Slots& allSlots() const { return slots_; }  // each once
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
    friend class FindMatches;
    using enum Connection::ConnectionType;
    size_t LongestOf(Connection::ConnectionType type) const;
    Slots slots_;
};

/// What a search has found; it is good until the next search of the same finder.
class Matches {
public:
    const std::vector<Island*>& islands() const { return islands_; }
    int MatchesCount() const { return int(islands_.size()); }
    Island* GetIsland(IntVector2 position) const;  // the one that covers that place, or null

private:
    friend class FindMatches;
    std::vector<Island*> map_;
    std::vector<Island*> islands_;
    IntVector2 size_;
};

/// Looks for ready matches on the board as it stands, and changes nothing.
class FindMatches {
public:
    explicit FindMatches(const Match3Board& board);
    ~FindMatches();
    const Matches& FindAllMatches();
    const Matches& matches() const { return matches_; }
    static bool CanParticipateInMatch(const Slot* slot);

private:
    using ConnectionType = Connection::ConnectionType;
    struct Cell {  // of the board as it is during a search
        Slot* slot = nullptr;
        ItemColor color{};  // of a piece that can match now
        bool canMatch = false;
        bool Matches(const Cell& other) const { return canMatch && other.canMatch && color == other.color; }
    };
    void Scan();
    void AddRun(ConnectionType type, int from, int step, int count);
    Connection& NewConnection(ConnectionType type);
    void JoinIslands();
    void AddToIsland(Island& island, Connection& connection);

    const Match3Board& board_;
    Matches matches_;
    std::vector<Cell> cells_;
    // Both are reused from search to search.
    std::vector<std::unique_ptr<Connection>> connections_;
    std::vector<std::unique_ptr<Island>> islands_;
    size_t usedConnections_ = 0, usedIslands_ = 0;
};

}  // namespace QzMatch3
