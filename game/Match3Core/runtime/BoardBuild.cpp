#include "engine/core/Log.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/IceCube.h"
#include "game/Match3Core/element/Swan.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/levels/CellCode.h"
#include "game/Match3Core/levels/PotentialMatchSelector.h"
#include "game/Match3Core/runtime/AreaMoveTool.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PieceTable.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

/// How a level's record becomes a board.

namespace {
constexpr int hole = -1;

/// Cells of one group have one colour, whichever it is.
bool IsColorGroup(int piece) { return piece >= ElementType::RandomColor_1 && piece <= ElementType::RandomColor_6; }

Direction DirectionTo(const Cell& from, const Cell& to) {
    return Board::GetDirection({from.col, from.row}, {to.col, to.row});
}
}  // namespace

void Board::Create() {
    if (data.areaList.empty()) return DebugUtils::LogError(DebugType::Other, "没有区域信息！");
    AreaPosDic = AreaMoveTool::InitAreaPos(*this);
    AreaMoveTool::SetAnchorPointByInit(*this, int(AreaPosDic.size()) - 1, false);  // the opening begins there
    SetArea(0);
    colorList = GetHaveElementAndCellTool::RandomCreateElementList();

    int played = 0;
    for (Cell& cell : cells_) {
        const int code = data.map[data.IndexOf(cell.row, cell.col)];
        cell.empty = code < 0;
        cell.isPort = code < hole;
        SetCellVisualActive(cell);
        played += code >= 0;
        for (Direction side : {Direction::Down, Direction::Up, Direction::Left, Direction::Right})
            if (Cell* next = cell.BesideOnBoard(side)) cell.surroundCell.push_back(next);
    }
    TargetTool::SetCellCountToTarget(played);
    for (const Path& path : data.pathList) LinkPath(path);
    PlaceWalls();
    PlacePieces();
    LinkRings();
    PlaceIceCubes();
    for (Cell& cell : cells_) cell.Init();
    QueueOutside();
    isBuilt = true;
    Match3Logic::Instance()->IsRefeshElementByInit(*this);
}

void Board::LinkPath(const Path& path) {
    Cell *head = nullptr, *last = nullptr;
    for (const Pos& at : path.v) {
        Cell& cell = At(at.y, at.x);
        if (!head && (cell.empty || !cell.isShown)) continue;  // pieces enter on a cell that is played
        cell.PreCell = last;
        cell.NextCell = nullptr;
        (last ? last->NextCell : head) = &cell;
        last = &cell;
    }
    if (!head) return;
    head->isHead = last->isTail = true;
    HeadCellCollect.push_back(head);
    if (last->empty) ChangePathTail(*last);

    for (const Pos& at : path.v) {
        Cell& cell = At(at.y, at.x);
        const Cell *next = cell.isTail ? nullptr : cell.NextCell, *previous = cell.PreCell;
        const bool goesOn = next && GetHaveElementAndCellTool::CellsIsNeighbor(cell, *next);
        const bool comesFrom = previous && GetHaveElementAndCellTool::CellsIsNeighbor(cell, *previous);
        cell.isPortalEnter = next && !goesOn;
        cell.isPortalExit = previous && !comesFrom && !cell.isPortalEnter;
        if (cell.isPortalEnter) DebugUtils::Log(DebugType::Other, "isPortalEnter {},{}", cell.row, cell.col);
        if (cell.isPortalEnter && !previous) DebugUtils::Log(DebugType::Other, "{}    {}", cell.row, cell.col);
        if (cell.isPortalExit) DebugUtils::Log(DebugType::Other, "isPortalExit {},{}", cell.row, cell.col);
        cell.pathDirection = goesOn ? DirectionTo(cell, *next) : comesFrom ? previous->pathDirection : Direction::Down;
        cell.previousDirection =
            comesFrom ? DirectionTo(cell, *previous) : BoardPathManager::GetOppositeDirection(cell.pathDirection);
    }
    if (path.v.size() == 1) head->previousDirection = Direction::Down;
}

void Board::PlaceWalls() {
    if (data.wallMap.empty()) return;
    constexpr Direction sides[] = {Direction::Up, Direction::Down, Direction::Left, Direction::Right};
    for (Cell& cell : cells_) {
        const std::string& walls = data.wallMap[data.IndexOf(cell.row, cell.col)];
        for (size_t i = 0; i < std::min<size_t>(4, walls.size()); ++i)
            if (walls[i] > '0' && walls[i] <= '9') cell.SetWall(sides[i], true);
    }
}

// --- pieces ---

void Board::PlacePieces() {
    // Each sees those before it, and gives way to them with its colour: groups keep theirs.
    enum Order { Groups, Fixed, Random };
    const auto orderOf = [](int code) {
        return IsColorGroup(CellCode::PieceIn(code, CellLayer::Middle)) ? Groups : code % 100 ? Fixed : Random;
    };
    for (Order order : {Groups, Fixed, Random})
        for (Cell& cell : cells_) {
            const int code = data.map[data.IndexOf(cell.row, cell.col)];
            if (code != hole && orderOf(code) == order) InitOneElement(cell, code);
        }
}

void Board::PlaceIceCubes() {
    if (data.IceCubeMap.empty()) return;
    for (Cell& cell : cells_)
        if (const int ice = data.IceCubeMap[data.IndexOf(cell.row, cell.col)]; ice > 0 && cell.element) {
            const Ref<IceCube> cube = engine::Make<IceCube>();
            cube->Init(ice);
            if (cube->level > 0) cell.element->AddFlag(cube);
        }
}

void Board::InitOneElement(Cell& cell, int code) {
    const auto make = [&](int type) {
        return type ? ElementGenerator::Create(*this, ElementType(type), cell.row, cell.col, false, false)
                    : Ref<Element>();
    };
    if (code < 0) {  // a port
        if (PieceTable::Get().Find(code)) cell.SetElement(make(code));
        return;
    }
    const auto in = [&](CellLayer layer) { return CellCode::PieceIn(code, layer); };
    cell.lastElement = make(in(CellLayer::Last) + in(CellLayer::First));
    cell.InsertBottomElement(make(in(CellLayer::Bottom)));
    cell.InsertTopElement(make(in(CellLayer::Top)));
    const int middle = in(CellLayer::Middle);
    const Ref<Element> piece = make(middle ? middle : int(GetHaveElementAndCellTool::GetRandomColorInBoard()));
    if (!piece) return;
    cell.SetElement(piece);
    if (!piece->IsStandard() || IsColorGroup(middle) || !IsInCurrentArea(cell.row, cell.col)) return;
    if (RemoveMatchTool::RemoveMatchCheck(*this, *piece, true).type != ElementType::None) Recolor(cell, colorList);
}

// --- belts and the ways of walkers ---

namespace {
/// Turns the picture of a track, which leads to the left and, where it bends, comes from below.
struct Track {
    Direction from, to;
    float angle;
    engine::Vec3 scale;
};
constexpr float quarter = 90;
const Track bends[] = {
    {Direction::Right, Direction::Up, -quarter, {1, 1, 1}},
    {Direction::Left, Direction::Up, -quarter, {1, -1, 1}},
    {Direction::Right, Direction::Down, -quarter, {-1, 1, 1}},
    {Direction::Left, Direction::Down, quarter, {1, 1, 1}},
    {Direction::Up, Direction::Left, 0, {1, 1, 1}},
    {Direction::Down, Direction::Left, 0, {1, -1, 1}},
    {Direction::Up, Direction::Right, 0, {-1, 1, 1}},
    {Direction::Down, Direction::Right, 0, {-1, -1, 1}},
};

void PlaceTrack(Cell& cell, ElementType straight, ElementType bend, Direction from, Direction to) {
    if (cell.empty || from == BoardPathManager::GetOppositeDirection(to)) return;  // no track turns on the spot
    const Ref<Element> track = cell.InsertBottomElement(from == to ? straight : bend);
    if (!track) return;
    if (from == to) {
        track->angle = to == Direction::Up      ? -quarter
                       : to == Direction::Down  ? quarter
                       : to == Direction::Right ? 2 * quarter
                                                : 0;
        return;
    }
    for (const Track& turn : bends)
        if (turn.from == from && turn.to == to) {
            track->angle = turn.angle;
            track->scale = turn.scale;
        }
}
}  // namespace

void Board::LinkRings() {
    const auto ringOf = [&](const Path& path) {
        std::vector<Cell*> ring;
        for (const Pos& at : path.v) ring.push_back(&At(at.y, at.x));
        return ring;
    };
    const auto link = [](const std::vector<Cell*>& ring, auto&& visit) {
        for (size_t i = 0; i < ring.size(); ++i)
            visit(*ring[i], *ring[(i + 1) % ring.size()], *ring[(i + ring.size() - 1) % ring.size()]);
    };
    for (const Path& path : data.transporterPathList) {
        if (path.v.empty()) continue;
        const auto& belt = transporterCellDic.emplace_back(ringOf(path));
        belt.front()->isTransHead = belt.back()->isTransTail = true;
        link(belt, [](Cell& cell, Cell& next, Cell& previous) {
            cell.TransNextCell = &next;
            cell.TransPreCell = &previous;
            // A belt that comes back from afar leaves the board, and enters it, straight ahead.
            const bool goesOn = GetHaveElementAndCellTool::CellsIsNeighbor(cell, next);
            const bool comesFrom = GetHaveElementAndCellTool::CellsIsNeighbor(previous, cell);
            cell.transPathDirection = goesOn || !comesFrom ? DirectionTo(cell, next) : DirectionTo(previous, cell);
            cell.transPrePathDirection = comesFrom ? DirectionTo(previous, cell) : cell.transPathDirection;
            PlaceTrack(cell, ElementType::TransporterBian, ElementType::TransporterJiao, cell.transPrePathDirection,
                       cell.transPathDirection);
        });
        for (size_t i = 1; i + 1 < belt.size(); ++i)
            if (const Direction own = belt[i]->transPathDirection, before = belt[i - 1]->transPathDirection;
                own != before)
                engine::Log::Debug("{}   {} {}", engine::NameOf(own), engine::NameOf(before), i);
    }
    for (const Path& path : data.catPathList) {
        const auto& way = catCellDic.emplace_back(ringOf(path));
        link(way, [&](Cell& cell, Cell& next, Cell& previous) {
            cell.CatNextCell = &next;
            cell.CatPreCell = &previous;
            cell.catPathDirection = &cell == way.back() ? DirectionTo(previous, cell) : DirectionTo(cell, next);
            cell.catPrePathDirection = &cell == way.front() ? cell.catPathDirection : DirectionTo(previous, cell);
            if (&cell == way.front())
                Swan::ShowSwanLakeStartPos(cell);
            else if (&cell == way.back())
                Swan::ShowSwanLakeEndPos(cell);
            else
                Swan::ShowSwanLake(cell);
        });
        way.front()->isCatHead = true;
        way.back()->isCatTail = way.size() > 1;
        FishCellDic.push_back(way.front()->InsertStandardElement(ElementType::Fish));
        if (way.size() > 1) way.back()->InsertStandardElement(ElementType::Cat);
    }
}

/// What lies outside the area and could fall will come into it later. Each jewel is one that a goal waits for: it comes
/// by itself.
void Board::QueueOutside() {
    for (const Cell& cell : cells_) {
        const Ref<Element>& piece = cell.element;
        if (!piece || cell.Blocked() || piece->IsNoInit() || cell.HaveJewel() || IsInCurrentArea(cell.row, cell.col))
            continue;
        const bool beside = cell.row >= levelRowStart && cell.row <= levelRowEnd;
        preDropElementTypes[beside ? cell.row : cell.col].push_back(piece->type);
    }
}

}  // namespace Match3Core
