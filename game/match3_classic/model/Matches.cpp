#include "game/match3_classic/model/Matches.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

bool Connection::IsIntersecting(const Connection& other) const {
    return std::ranges::find_first_of(slotsList, other.slotsList) != slotsList.end();
}

bool Island::ContainsPosition(IntVector2 position) const {
    return std::any_of(slots_.begin(), slots_.end(), [&](const Slot* slot) { return slot->position == position; });
}

size_t Island::LongestOf(Connection::ConnectionType type) const {
    size_t longest = 0;
    for (const Connection* connection : connectionsList)
        if (connection->type == type) longest = std::max(longest, connection->slotsList.size());
    return longest;
}

const Connection* Island::squareConnection() const {
    const auto found = std::ranges::find(connectionsList, Square, &Connection::type);
    return found == connectionsList.end() ? nullptr : *found;
}

ChipType Island::powerupToCreate() const {
    if (isDiscoBall()) return ChipType::DiscoBall;
    if (isBomb()) return ChipType::Bomb;
    if (isRocket()) return isHorizontalRocket() ? ChipType::HorizontalRocket : ChipType::VerticalRocket;
    return isSeakingMissle() ? ChipType::SeekingMissle : ChipType::Unknown;
}

Island* Matches::GetIsland(IntVector2 position) const {
    const size_t index = size_t(position.x + size_.x * position.y);
    return index < map_.size() ? map_[index] : nullptr;
}

FindMatches::FindMatches(const Match3Board& board) : board_(board), cells_(size_t(board.size.x * board.size.y)) {
    matches_.size_ = board.size;
    matches_.map_.resize(cells_.size());
}
FindMatches::~FindMatches() = default;

bool FindMatches::CanParticipateInMatch(const Slot* slot) {
    return slot && slot->chip() && slot->chip()->canFormColorMatches() && !slot->isSlotMatchingSuspended();
}

const Matches& FindMatches::FindAllMatches() {
    usedConnections_ = usedIslands_ = 0;
    matches_.islands_.clear();
    std::fill(matches_.map_.begin(), matches_.map_.end(), nullptr);
    for (size_t i = 0; i < cells_.size(); ++i) {
        Slot* slot = board_.slots[i].get();
        const bool canMatch = CanParticipateInMatch(slot);
        cells_[i] = {slot, canMatch ? slot->chip()->itemColor : ItemColor(), canMatch};
    }
    Scan();
    if (usedConnections_) JoinIslands();
    return matches_;
}

void FindMatches::Scan() {
    const auto [width, height] = std::pair(board_.size.x, board_.size.y);
    const auto line = [&](ConnectionType type, int from, int step, int length) {
        for (int start = 0, end; start < length; start = end) {
            for (end = start + 1;
                 end < length && cells_[size_t(from + step * start)].Matches(cells_[size_t(from + step * end)]);)
                ++end;
            if (end - start > 2) AddRun(type, from + step * start, step, end - start);
        }
    };
    for (int y = 0; y < height; ++y) line(ConnectionType::Horizontal, y * width, 1, width);
    for (int x = 0; x < width; ++x) line(ConnectionType::Vertical, x, width, height);
    for (int x = 0; x + 1 < width; ++x)
        for (int y = 0; y + 1 < height; ++y) {
            const size_t at = size_t(x + y * width), above = at + size_t(width);
            const Cell& cell = cells_[at];
            if (!cell.Matches(cells_[at + 1]) || !cell.Matches(cells_[above]) || !cell.Matches(cells_[above + 1]))
                continue;
            NewConnection(ConnectionType::Square)
                .slotsList.assign({cell.slot, cells_[at + 1].slot, cells_[above].slot, cells_[above + 1].slot});
        }
}

Connection& FindMatches::NewConnection(ConnectionType type) {
    if (usedConnections_ == connections_.size()) connections_.push_back(std::make_unique<Connection>());
    Connection& connection = *connections_[usedConnections_++];
    connection.type = type;
    connection.slotsList.clear();
    return connection;
}
void FindMatches::AddRun(ConnectionType type, int from, int step, int count) {
    Connection& run = NewConnection(type);
    for (int i = 0; i < count; ++i) run.slotsList.push_back(cells_[size_t(from + step * i)].slot);
}

void FindMatches::JoinIslands() {
    auto& map = matches_.map_;
    const auto place = [&](const Slot* slot) -> Island*& { return map[size_t(board_.Index(slot->position))]; };
    for (size_t i = 0; i < usedConnections_; ++i) {
        Connection& connection = *connections_[i];
        Island* island = nullptr;
        for (const Slot* slot : connection.slotsList) {
            Island* other = place(slot);
            if (!other || other == island) continue;
            if (!island) {
                island = other;
                continue;
            }
            std::erase(matches_.islands_, other);
            for (Connection* joined : other->connectionsList) AddToIsland(*island, *joined);
            std::replace(map.begin(), map.end(), other, island);
        }
        if (!island) {
            if (usedIslands_ == islands_.size()) islands_.push_back(std::make_unique<Island>());
            island = islands_[usedIslands_++].get();
            *island = {};
            matches_.islands_.push_back(island);
        }
        AddToIsland(*island, connection);
    }
    for (Island* island : matches_.islands_)
        for (const Connection* connection : island->connectionsList)
            for (Slot* slot : connection->slotsList) {
                place(slot) = island;
                if (std::find(island->slots_.begin(), island->slots_.end(), slot) == island->slots_.end())
                    island->slots_.push_back(slot);
            }
}

/// Squares that overlap count once.
void FindMatches::AddToIsland(Island& island, Connection& connection) {
    const Connection* square = connection.type == ConnectionType::Square ? island.squareConnection() : nullptr;
    if (square && square->IsIntersecting(connection)) return;
    island.connectionsList.push_back(&connection);
    for (const Slot* slot : connection.slotsList) matches_.map_[size_t(board_.Index(slot->position))] = &island;
}

}  // namespace QzMatch3
