#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;
using engine::Routine;
using engine::Vec3;

namespace {
constexpr float stepTime = 0.36f;

/// A piece on its way to the next cell of its belt; over a gap it slides out on one side and in on the other.
struct Rider {
    Ref<Element> piece;
    Cell *from, *to;
    bool isCover;

    void Place(float part) const {
        const Board& board = from->board;
        const auto at = [&](const Cell& cell) { return board.GetPosition(cell.row, cell.col); };
        if (from->TransNextCell == to) return piece->Place(glm::mix(at(*from), at(*to), part));
        const bool leaves = part < 0.5f;
        const Vec3 a = leaves ? at(*from) : at(*to->TransPreCell), b = leaves ? at(*from->TransNextCell) : at(*to);
        piece->Place(glm::mix(a, b, leaves ? part * 2 : part * 2 - 1), !leaves && part < 0.55f);
        piece->window = leaves ? from : to;
    }
};

std::vector<Rider> RidersOf(const std::vector<Cell*>& belt) {
    std::vector<Rider> riders;
    for (Cell* from : belt) {
        if (from->empty) continue;
        Cell* to = from->TransNextCell;
        while (to->empty && to != from) to = to->TransNextCell;
        for (bool isCover : {false, true})
            if (const Ref<Element>& piece = isCover ? from->topElement : from->element)
                riders.push_back({piece, from, to, isCover});
    }
    return riders;
}

Routine Ride(Board& board, std::vector<Rider> riders) {
    Hold hold(board.movingCount, "belt");
    PlaySound("CarpetMove");
    for (const Rider& rider : riders) rider.piece->SetMoving(true);
    for (float time = UpdateManager::step; time < stepTime; time += UpdateManager::step) {
        for (const Rider& rider : riders)
            if (rider.piece) rider.Place(time / stepTime);
        board.beltPlace = time / stepTime;
        co_await engine::NextFrame();
    }
    board.beltPlace = 0;
    // All leave before any arrives.
    for (const Rider& rider : riders) rider.from->Leave(rider.isCover);
    for (const Rider& rider : riders) {
        if (!rider.piece) continue;
        rider.Place(1);
        rider.piece->window = nullptr;
        rider.piece->row = rider.to->row;
        rider.piece->col = rider.to->col;
        rider.piece->SetMoving(false);
        if (rider.isCover)
            rider.to->topElement = rider.piece;
        else
            rider.to->SetElement(rider.piece);
    }
    for (const Rider& rider : riders)
        if (rider.piece && !rider.isCover && !rider.to->Blocked() &&
            RemoveMatchTool::RemoveMatch(board, rider.piece) == ElementType::None)
            DropAndMoveTool::CheckDrop(board, *rider.to);
    for (const Rider& rider : riders)
        if (!rider.from->element) DropAndMoveTool::CheckUpDrop(board, *rider.from);
}
}  // namespace

void Match3Logic::StartTransporter(Board& board) {
    std::vector<Rider> riders;
    for (const auto& belt : board.transporterCellDic)
        for (Rider& rider : RidersOf(belt)) riders.push_back(std::move(rider));
    updates.Start(Ride(board, std::move(riders)));
}

}  // namespace Match3Core
